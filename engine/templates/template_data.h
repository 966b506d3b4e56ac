#pragma once
// The second half of the loader: a template ready to be copied. A model of it is built once, with every field set and every
// reference bound; a copy takes the fields over and gets its own references.
#include "engine/templates/draft.h"
#include "engine/templates/template.h"
#include "engine/tree/box.h"

namespace engine {

// The way from a component to a field in it, through records and items of lists.
struct FieldPath {
  struct Step {
    std::uint32_t offset;
    const Type* container;  // List, Fixed, Map or Optional
    std::uint32_t item;
  };
  std::vector<Step> steps;
  std::uint32_t offset = 0;  // behind the last step
  void* from(void* component) const;
  FieldPath plus(std::size_t more) const;
  FieldPath into(const Type& container, std::size_t item) const;
};

struct TemplateData {
  struct Object {
    std::string name, tag;
    int parent = -1;
    Layer layer = Layer::Default;
    Vec2 position, scale{1, 1};
    float rotation = 0;
    std::optional<float> depth;
    bool sortsByY = false, active = true, onScreen = false;
    Box box;
  };
  struct Copied {  // a field that the template sets
    std::uint32_t offset;
    void (*assign)(void* to, const void* from);
  };
  struct Part {  // a component
    int object;
    const ClassInfo* info;
    bool on = true;
    void* model;  // where the fields of the model's component lie
    std::vector<Copied> fields;
  };
  struct Link {  // a reference within the template
    int part;
    FieldPath path;
    const Type* type;    // Ref or Action
    int object, target;  // target: the part, or -1 for the object itself; object -1: it should be there, and is not
  };

  std::string path;
  std::vector<Object> objects;  // parents before children
  std::vector<Part> parts;      // in order of their objects
  std::vector<Link> links;
  std::vector<Given> attributes;  // of the root
  std::vector<std::unique_ptr<TemplateData>> cells;
  std::unique_ptr<Node> model;
  Problems problems;
  Problems missing;  // objects, cells and operations that are not there: what only others build upon may lack them
};

// Fills a template; what is wrong goes to its problems and is left out.
void bindTemplate(const TemplateDraft& draft, TemplateData& out);

// Puts nodes together without running their hooks.
class TemplateBuilder {
 public:
  static std::unique_ptr<Node> node(const TemplateData::Object& like);
  static Node& add(Node& parent, std::unique_ptr<Node> child);
  static Component& add(Node& node, std::unique_ptr<Component> component, bool on = true);
  static std::unique_ptr<Node> copy(const TemplateData& data);
  static void lack(void* ref) { *static_cast<AnyRef*>(ref) = {}, static_cast<AnyRef*>(ref)->issue_ = AnyRef::lacking; }
  static Node& place(std::unique_ptr<Node> made, Node& parent, const Vec2* worldPosition, bool active);
};

}  // namespace engine
