#pragma once
// Turns one template from text into a model with every field set and every reference bound. A cell has a binder of its own.
// binder.cpp reads objects, components and values; references.cpp finds what names mean.
#include "engine/templates/template_data.h"

namespace engine {

class Binder {
 public:
  Binder(const ObjectDraft& root, TemplateData& out, Problems& problems, Problems& missing, const Binder* outer = nullptr,
         int outerObject = -1);

 private:
  struct Cell {
    const ObjectDraft* draft;
    TemplateData* data;
    int parent;
  };
  struct Site {  // a field that is being filled
    int part;
    FieldPath path;
    Place place;
    std::string label;  // "Image.fit"
  };
  struct Found {
    int object = -1;
    bool isAmbiguous = false;
  };

  // ---- The tree.
  void addObject(const ObjectDraft& draft, int parent, Node* parentNode);
  template <class T> void read(const Given& given, T& value, const char* wanted) {
    if (!readText(typeOf<T>(), &value, given.value)) wrong(given, wanted);
  }
  void wrong(const Given& given, const std::string& what);
  void readAttributes(const ObjectDraft& draft, int index);
  // "~" is as long as what is in it; that must not be as long as the object in turn.
  void checkContent(int index);
  // `at` may count from the entity above, whose size is known only now.
  void placeObject(int index);

  // ---- Components.
  void addParts(int index);
  void fillPart(int index);
  static bool hasReferences(const Type& type, int deep = 0);
  void fillRecord(const Type& type, void* at, const RecordDraft& record, const Site& site);
  void fill(const Type& type, void* at, std::string_view text, const Site& site);
  void say(const Site& site, std::string_view text, const std::string& what);

  // ---- References.
  template <class Fits> Found nearest(int from, bool withItself, const Fits& fits) const {
    std::vector<int> level, next;
    if (withItself) level.push_back(from);
    else level = children_[std::size_t(from)];
    while (!level.empty()) {
      Found found;
      next.clear();
      for (int one : level) {
        if (fits(one)) {
          if (found.object >= 0) found.isAmbiguous = true;
          else found.object = one;
        }
        next.insert(next.end(), children_[std::size_t(one)].begin(), children_[std::size_t(one)].end());
      }
      if (found.object >= 0) return found;
      level.swap(next);
    }
    return {};
  }
  // -1 when nothing on the object is of the kind; else the part. Any object fits a reference to a node: -2.
  int partOn(int object, const Type& kind, int except = -1) const;
  void link(const Type& type, void* at, const Site& site, int object, int part);
  void lack(const Type& type, const Site& site);  // nothing to refer to: whoever uses it is told
  Found named(int from, std::string_view name, const Type& kind) const;
  static std::string kindOf(const Type& type);
  void refer(const Type& type, void* at, std::string_view text, const Site& site);

  struct FoundCell {
    TemplateData* data = nullptr;
    bool isAmbiguous = false;
  };
  FoundCell findCell(int from, std::string_view name) const;
  void pattern(const Type& type, void* at, std::string_view text, const Site& site);
  void action(const Type& type, void* at, std::string_view text, const Site& site);
  bool hasUnknownAbove(int object) const;  // that class is told already; the operation may be its own

  // What the file leaves out binds by the name of its field, then by its kind.
  void bindRest(const Type& type, const RecordDraft* record, const Site& site);
  void bindByItself(const Type& type, void* at, std::string_view name, const Site& site);

  void checkPart(int index);

  TemplateData& out_;
  Problems &problems_, &missing_;
  const Binder* outer_;  // of a cell: the template around it, and the object in which it stands
  int outerObject_;
  std::vector<const ObjectDraft*> drafts_;
  std::vector<Node*> nodes_;
  std::vector<std::vector<int>> children_, partsOf_;
  std::vector<Component*> components_;
  std::vector<const RecordDraft*> records_;
  std::vector<Cell> cells_;
};

}  // namespace engine
