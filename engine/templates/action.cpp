/*
 * Turns the text of an action into a name and an optional argument, finds the operation of that
 * name and calls it. The search climbs from a node through its parents, unless bind has fixed the
 * component beforehand. The fit of the argument is checked by problem, which run asks again before
 * each call.
 */
#include "engine/templates/action.h"

namespace engine {

// "OnClick(2)" has its bracket at 7 and 10 characters, so the argument is the 10 - 7 - 2 = 1
// character from 8 on. Empty text is accepted and gives an action that does nothing; "confirm()"
// equals "confirm". On failure out is left as it was.
bool Action::read(std::string_view text, Action& out) {
  text = trim(text);
  auto open = text.find('(');
  if (open != text.npos && (open == 0 || text.back() != ')')) return false;
  Action fresh;
  fresh.name_ = text.substr(0, open);
  if (open != text.npos) fresh.argument_ = text.substr(open + 1, text.size() - open - 2);
  if (fresh.name_.find_first_of(" \t,()") != std::string::npos) return false;
  out = std::move(fresh);
  return true;
}

// A fixed argument is one word or number; it is read into whichever of these its type needs.
namespace {
struct FixedArgument {
  std::int64_t number = 0;
  std::string text;
  bool read(const Type& type, std::string_view from) {
    switch (type.kind) {
      case Kind::Text: text = from; return true;
      case Kind::Bool:
      case Kind::Int:
      case Kind::Unsigned:
      case Kind::Enum:
      case Kind::Float:
      // The eight bytes of number serve as room for whichever of these types is read, and value
      // hands out their address.
      case Kind::Double: return readText(type, &number, from);
      default: return false;
    }
  }
  const void* value(const Type& type) const { return type.kind == Kind::Text ? static_cast<const void*>(&text) : &number; }
};
}  // namespace

// Without a fixed argument the operation must take nothing or exactly the type that comes with the
// event. A fixed argument takes the place of the event's value, so given no longer matters.
std::string Action::problem(const Operation& operation, const Type* given) const {
  const Type* wanted = operation.argument ? operation.argument() : nullptr;
  if (argument_.empty())
    return !wanted || wanted == given ? "" : "\"" + name_ + "\" needs an argument: " + std::string(wanted->name);
  if (!wanted) return "\"" + name_ + "\" takes no argument";
  return FixedArgument().read(*wanted, argument_)
             ? ""
             : "\"" + argument_ + "\" is no " + std::string(wanted->name) + " for \"" + name_ + "\"";
}

static Action::Target operationOn(Component& component, std::string_view name) {
  const ClassInfo* info = findClass(component);
  const Operation* operation = info ? info->type().operation(name) : nullptr;
  if (!operation) return {};
  return {&component, operation, info->self(component)};
}
// The nearest node wins, and on one node the first component that has the operation. The exception
// lets a component call an operation of its own name further up without finding itself.
Action::Target Action::find(const Node& from, const Component* except) const {
  for (const Node* node = &from; node; node = node->parent())
    for (auto& component : node->components())
      if (component.get() != except)
        if (auto found = operationOn(*component, name_); found.component) return found;
  return {};
}
void Action::bind(Component& component) { bound_ = Ref<Component>::lasting(&component); }

void Action::run(Component& from, const Type* given, const void* value) const {
  if (name_.empty()) return;
  Target target = bound_ ? operationOn(*bound_, name_) : find(from.node(), &from);
  if (!target.component) fail("nothing above \"" + from.node().name + "\" has an operation \"" + name_ + "\"");
  // Past this check a fixed argument implies that the operation takes one, so argument() can be
  // called below.
  if (auto wrong = problem(*target.operation, given); !wrong.empty()) fail(wrong);
  // Stands outside the block because value may point into it until the call is over.
  FixedArgument fixed;
  if (!argument_.empty()) {
    const Type& type = *target.operation->argument();
    fixed.read(type, argument_);
    value = fixed.value(type);
  }
  target.operation->call(target.self, value);
}

}  // namespace engine
