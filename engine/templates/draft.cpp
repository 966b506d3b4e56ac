/*
 * Reads templates from XML into drafts: trees of objects whose components and fields are still
 * text, with base templates already merged in. draftOf is the way in. It answers from the drafts
 * kept in drafts(), else lets a FileReader parse the text, else makes up a draft for a plain
 * effect. While reading, FileReader calls draftOf again for each template that an object builds
 * on, so the paths being read form a stack, which shows a template that contains itself. What a
 * file adds is laid over the copied base by change, setShort, component and merge.
 */
#include "engine/templates/draft.h"
#include "engine/basics/files.h"
#include "engine/figures/effect.h"
#include <algorithm>
#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <unordered_map>
#include <unordered_set>

namespace engine {

// ---- What is known by now. Lives as long as the program: templates never change while it runs.
namespace {
struct Drafts {
  std::unordered_map<std::string, std::unique_ptr<TemplateDraft>> read;
  std::map<std::string, std::string> defined;  // XML that tests and tools gave
  // A Place keeps a pointer to an entry. Entries of an unordered_set do not move when it grows,
  // and forgetDrafts leaves them alone, so places outlive the drafts.
  std::unordered_set<std::string> fileNames;   // messages point here
  std::vector<std::string> reading;            // to find a template that contains itself
};
Drafts& drafts() {
  static Drafts& all = *new Drafts;
  return all;
}

// Templates of these folders stand in the world; all others are parts of screens.
constexpr std::string_view worldFolders[] = {"base",   "brains", "castle", "drops", "effects", "enemies",
                                             "heroes", "maps",   "scenes", "shots", "skills",  "statuses"};
// What an object itself has; everything else is a field of one of its components.
constexpr std::string_view objectAttributes[] = {"rect", "at",    "active", "cell", "safe",  "shrink", "scale",
                                                 "turn", "depth", "layer",  "tag",  "order", "screens"};
// Fields that several components of one object may have; the short form means the first of them.
constexpr std::string_view drawingFields[] = {"sprite", "colour", "alpha", "effect"};

bool isOneOf(auto& all, std::string_view name) { return std::find(std::begin(all), std::end(all), name) != std::end(all); }
// Finds preview.text as well as Icon.preview.text; attributes() skips both.
bool isPreview(std::string_view name) { return name.starts_with("preview.") || name.find(".preview.") != name.npos; }
std::string inQuotes(std::string_view text) { return "\"" + std::string(text) + "\""; }

void set(std::vector<Given>& all, const Given& given) {
  for (auto& old : all)
    if (old.name == given.name) {
      old = given;
      return;
    }
  all.push_back(given);
}
// Visits all descendants of that name, an outer one before those inside it, but not the object
// itself.
void eachPart(ObjectDraft& object, std::string_view name, const std::function<void(ObjectDraft&)>& visit) {
  for (auto& child : object.children) {
    if (child.name == name) visit(child);
    eachPart(child, name, visit);
  }
}
std::vector<ObjectDraft*> partsOf(ObjectDraft& object, std::string_view name) {
  std::vector<ObjectDraft*> found;
  eachPart(object, name, [&](ObjectDraft& part) { found.push_back(&part); });
  return found;
}
const Type* typeOfClass(std::string_view name) {
  const ClassInfo* info = findClass(name);
  return info ? &info->type() : nullptr;
}

// ---- One file.
class FileReader {
 public:
  FileReader(const std::string& path, std::string text, TemplateDraft& out) : text_(std::move(text)), out_(out) {
    file_ = &*drafts().fileNames.insert("data/templates/" + path + ".xml").first;
    // Line ends are noted before parsing, because load_buffer_inplace writes into text_.
    for (std::size_t i = 0; i < text_.size(); i++)
      if (text_[i] == '\n') lines_.push_back(i);
    pugi::xml_document document;
    auto result = document.load_buffer_inplace(text_.data(), text_.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) {
      std::string why = Place{file_, lineAt(std::size_t(result.offset))}.text() + ": " + result.description();
      reportDamage(why);
      fail(why);
    }
    auto root = document.document_element();
    // For "enemies/bat" the name is "bat" and the folder below is "enemies". Without a slash, npos
    // + 1 wraps to 0 and the name is the whole path.
    std::string_view fileName = std::string_view(path).substr(path.rfind('/') + 1);
    if (root.attribute("name").value() != fileName)
      say(root, "the root is named " + inQuotes(root.attribute("name").value()) + ", not as its file");
    std::string_view folder = std::string_view(path).substr(0, path.find('/'));
    // The folder decides between world and screen: "enemies" is in worldFolders, so its objects
    // are not on screen. A base template can overrule this in object().
    if (std::string_view(root.name()) == "Object") out_.root = object(root, !isOneOf(worldFolders, folder));
    else {  // a component alone, such as a brain
      out_.root.name = fileName;
      out_.root.place = place(root);
      out_.root.components.push_back(record(root));
      std::erase_if(out_.root.components[0].fields, [](Given& g) { return g.name == "name"; });
    }
  }

 private:
  int lineAt(std::size_t offset) const {
    return int(std::lower_bound(lines_.begin(), lines_.end(), offset) - lines_.begin()) + 1;
  }
  Place place(pugi::xml_node node) const {
    return {file_, lineAt(std::size_t(std::max<std::ptrdiff_t>(node.offset_debug(), 0)))};
  }
  // Parsed in place, names point into text_, so the distance from its start is the offset in the
  // file. text_ must therefore stay as it is while the document is in use.
  Place place(pugi::xml_attribute a) const { return {file_, lineAt(std::size_t(a.name() - text_.data()))}; }
  template <class At> void say(At at, const std::string& what) { out_.problems.add(place(at), what); }

  std::vector<Given> attributes(pugi::xml_node element) {
    std::vector<Given> found;
    for (auto a : element.attributes()) {
      if (isPreview(a.name())) continue;
      if (findGiven(found, a.name())) say(a, inQuotes(a.name()) + " stands there twice");
      else found.push_back({a.name(), a.value(), place(a)});
    }
    return found;
  }
  bool isElement(pugi::xml_node node) {
    if (node.type() == pugi::node_element) return true;
    // White space between elements does not come here, as parse_default drops it.
    if (node.type() == pugi::node_pcdata || node.type() == pugi::node_cdata) say(node.parent(), "text between elements");
    return false;
  }
  RecordDraft record(pugi::xml_node element) {
    RecordDraft made{element.name(), place(element), attributes(element), {}};
    for (auto child : element.children())
      if (isElement(child)) made.records.push_back(record(child));
    return made;
  }

  ObjectDraft object(pugi::xml_node element, bool onScreen) {
    ObjectDraft made;
    auto base = element.attribute("template") ? element.attribute("template") : element.attribute("extends");
    if (base) {
      try {
        // If this fails, the error becomes a problem of this file and the object goes on without a
        // base.
        const TemplateDraft& used = draftOf(base.value());
        out_.problems.add(used.problems);
        made = used.root;
        onScreen = made.onScreen;
        // Being a cell is not inherited; the element that uses the template must say so itself.
        std::erase_if(made.attributes, [](Given& g) { return g.name == "cell"; });
      } catch (const Error& error) { say(base, error.what()); }
    }
    made.onScreen = onScreen;
    made.name = element.attribute("name").value();
    made.place = place(element);
    if (made.name.empty()) say(element, "an object without a name");
    change(made, element);
    return made;
  }

  // What an <Object> or <Part> says on top of what is there.
  void change(ObjectDraft& object, pugi::xml_node element) {
    // Comes before the child elements, so a component left out here can be given afresh below.
    if (auto without = element.attribute("without"))
      for (auto gone : words(without.value()))
        if (std::erase_if(object.components, [&](RecordDraft& c) { return c.name == gone; }) == 0)
          say(without, inQuotes(object.name) + " has no " + std::string(gone) + " to leave out");
    std::vector<Given> late;  // fields of this object's own components, which may stand below; parts that come below
    for (auto& given : attributes(element)) {
      if (given.name == "name" || given.name == "template" || given.name == "extends" || given.name == "without") continue;
      auto dot = given.name.find('.');
      // These are set before the child elements are read. If the part Icon is there already,
      // Icon.tag is set now, and a Part element below can still change it.
      bool isThere = isOneOf(objectAttributes, given.name) ||
                     (dot != given.name.npos && !partsOf(object, std::string_view(given.name).substr(0, dot)).empty());
      if (isThere) setShort(object, given);
      else late.push_back(given);
    }
    for (auto child : element.children()) {
      if (!isElement(child)) continue;
      std::string_view tag = child.name();
      if (tag == "Object") object.children.push_back(this->object(child, object.onScreen));
      else if (tag == "Part") {
        auto parts = partsOf(object, child.attribute("name").value());
        if (parts.empty()) say(child, inQuotes(object.name) + " has no part " + inQuotes(child.attribute("name").value()));
        for (auto* part : parts) change(*part, child);
      } else component(object, record(child));
    }
    // Being last, the short form wins: with seconds="2" on the object and a DespawnAfter inside it
    // with seconds="3", the result is 2.
    for (auto& given : late) setShort(object, given);
  }

  void setShort(ObjectDraft& object, const Given& given) {
    // Goes down one name at a time: Icon.Label.tag becomes Label.tag on all parts named Icon, then
    // tag on each Label below them.
    if (auto dot = given.name.find('.'); dot != given.name.npos) {
      std::string part = given.name.substr(0, dot);
      auto parts = partsOf(object, part);
      if (parts.empty()) out_.problems.add(given.place, inQuotes(object.name) + " has no part " + inQuotes(part));
      for (auto* one : parts) setShort(*one, {given.name.substr(dot + 1), given.value, given.place});
      return;
    }
    if (given.name == "name") {
      object.name = given.value;
      return;
    }
    if (isOneOf(objectAttributes, given.name)) return set(object.attributes, given);
    RecordDraft* found = nullptr;
    bool isAnyUnknown = false;  // told where it stands; the field may have been for it
    for (auto& c : object.components) {
      const Type* type = typeOfClass(c.name);
      isAnyUnknown |= !type;
      if (!type) continue;
      if (!type->field(given.name)) continue;
      // A second component with the field makes the short form ambiguous, and nothing is set. For
      // drawingFields the search goes on, but `found` stays with the first.
      if (found && !isOneOf(drawingFields, given.name))
        return out_.problems.add(given.place,
                                 inQuotes(object.name) + " has several components with a field " + inQuotes(given.name));
      if (!found) found = &c;
    }
    if (found) set(found->fields, given);
    else if (!isAnyUnknown)
      out_.problems.add(given.place, "no component of " + inQuotes(object.name) + " has a field " + inQuotes(given.name));
  }

  // A component given again changes the one of its class, of a base of it (which it replaces) or of a class derived from it.
  void component(ObjectDraft& object, RecordDraft given) {
    const ClassInfo* info = findClass(given.name);
    for (auto& old : object.components) {
      const ClassInfo* oldInfo = findClass(old.name);
      // If the given class derives from the old one, the record takes the new name and keeps its
      // fields. If it is a base of the old one, the derived name stays. Unknown classes match by
      // name only.
      bool isMore = info && oldInfo && derivesFrom(*info, *oldInfo);
      if (old.name != given.name && !isMore && !(info && oldInfo && derivesFrom(*oldInfo, *info))) continue;
      if (isMore) old.name = given.name;
      return merge(old, std::move(given), typeOfClass(old.name));
    }
    object.components.push_back(std::move(given));
  }
  // Single values and records change, lists are replaced.
  static void merge(RecordDraft& old, RecordDraft given, const Type* type) {
    old.place = given.place;
    for (auto& field : given.fields) {
      set(old.fields, field);
      // A value given as an attribute replaces the same field written as elements.
      std::erase_if(old.records, [&](RecordDraft& r) { return r.name == field.name; });
    }
    std::vector<std::string> replaced;
    for (auto& r : given.records) {
      const Field* field = type ? type->field(r.name) : nullptr;
      const Type* inner = field ? &field->type() : nullptr;
      if (inner && inner->kind == Kind::Optional) inner = &inner->item();
      auto mine = std::find_if(old.records.begin(), old.records.end(), [&](RecordDraft& o) { return o.name == r.name; });
      bool isList = !inner || inner->kind != Kind::Record;
      if (!isList && mine != old.records.end()) {
        merge(*mine, std::move(r), inner);
        continue;
      }
      // Only the first record of a name clears the old ones. If the base has two and the file
      // gives three, the first removes both, and all three are appended. Fields of unknown type
      // are treated as lists too.
      if (isList && std::find(replaced.begin(), replaced.end(), r.name) == replaced.end()) {
        std::string name = r.name;
        std::erase_if(old.records, [&](RecordDraft& o) { return o.name == name; });
        replaced.push_back(name);
      }
      old.records.push_back(std::move(r));
    }
  }

  std::string text_;
  TemplateDraft& out_;
  const std::string* file_ = nullptr;
  std::vector<std::size_t> lines_;
};

}  // namespace

void Problems::add(const Place& place, const std::string& what) {
  std::string line = place.file ? place.text() + ": " + what : what;
  // A template used in many places hands its problems up each time; each line is kept once.
  if (std::find(all_.begin(), all_.end(), line) == all_.end()) all_.push_back(std::move(line));
}
void Problems::add(const Problems& other) {
  for (auto& line : other.all_) add(Place{}, line);
}

const Given* findGiven(const std::vector<Given>& all, std::string_view name) {
  for (auto& given : all)
    if (given.name == name) return &given;
  return nullptr;
}

bool ObjectDraft::isCell() const {
  auto* cell = findGiven(attributes, "cell");
  return cell && cell->value == "true";
}

bool derivesFrom(const ClassInfo& one, const ClassInfo& base) {
  static auto& samples = *new std::unordered_map<const ClassInfo*, std::unique_ptr<Component>>;
  // One sample of a class is made at the first question and kept, since accepts needs a component
  // to look at.
  auto& sample = samples[&one];
  if (!sample) sample = one.make();
  return base.accepts(*sample);
}

static bool readXml(const std::string& path, std::string& text) {
  auto it = drafts().defined.find(path);
  if (it == drafts().defined.end()) return readFile(dataPath("templates/" + path + ".xml"), text);
  text = it->second;
  return true;
}

// An effect of the art needs no file unless it is more than that.
static bool isPlainEffect(const std::string& path) {
  // The 8 is the length of "effects/", so "effects/spark" asks for the effect "spark". draftExists
  // comes back here only if "base/effect" is not found, and ends there as that path has another
  // folder.
  return path.starts_with("effects/") && Effect::exists(path.substr(8)) && draftExists("base/effect");
}

const TemplateDraft& draftOf(const std::string& path) {
  auto& all = drafts();
  if (auto it = all.read.find(path); it != all.read.end()) return *it->second;
  if (std::find(all.reading.begin(), all.reading.end(), path) != all.reading.end())
    fail("the template \"" + path + "\" contains itself");
  std::string text;
  auto made = std::make_unique<TemplateDraft>();
  if (readXml(path, text)) {
    all.reading.push_back(path);
    // Takes the path off the stack even if FileReader throws. Otherwise the next try would be told
    // that the template contains itself.
    struct Done {
      ~Done() { drafts().reading.pop_back(); }
    } done;
    FileReader(path, std::move(text), *made);
  } else if (isPlainEffect(path)) {
    *made = draftOf("base/effect");
    made->root.name = path.substr(8);
    for (auto& c : made->root.components)
      if (c.name == "Effect") set(c.fields, {"effect", made->root.name, c.place});
  } else {
    if (!all.reading.empty()) reportDamage(all.reading.back() + " needs the template " + path + ", which is missing");
    fail("there is no template \"" + path + "\"");
  }
  // Kept only once it is complete: after a failure nothing is stored, and the next call reads
  // again.
  return *(all.read[path] = std::move(made));
}

bool draftExists(const std::string& path) {
  std::error_code failed;
  return drafts().read.contains(path) || drafts().defined.contains(path) ||
         std::filesystem::is_regular_file(dataPath("templates/" + path + ".xml"), failed) || isPlainEffect(path);
}

std::vector<std::string> templatePaths() {
  std::vector<std::string> found;
  std::error_code failed;
  std::filesystem::path root = dataPath("templates");
  // If the folder cannot be opened, the loop does not start and only defined paths are returned.
  // Plain effects without a file are not listed.
  for (auto it = std::filesystem::recursive_directory_iterator(root, failed);
       !failed && it != std::filesystem::recursive_directory_iterator(); it.increment(failed))
    if (it->path().extension() == ".xml") found.push_back(it->path().lexically_relative(root).replace_extension().string());
  for (auto& [path, xml] : drafts().defined) found.push_back(path);
  std::sort(found.begin(), found.end());
  return found;
}

void defineDraft(const std::string& path, std::string xml) {
  drafts().defined[path] = std::move(xml);
  forgetDrafts();
}
// Drops all drafts, not just one, because each holds copies of the templates it builds on.
// References that draftOf returned are invalid afterwards.
void forgetDrafts() { drafts().read.clear(); }

}  // namespace engine
