#pragma once
// The first half of the loader: what an XML file says once `template`, `extends`, <Part>, fields in short and `without` are
// worked in, still as text. template_data.h binds it. docs/templates.md tells the grammar.
#include "engine/tree/node.h"

namespace engine {

struct Place {  // for messages
  const std::string* file = nullptr;
  int line = 0;
  std::string text() const { return file ? *file + ":" + std::to_string(line) : std::string(); }
};

class Problems {
 public:
  void add(const Place& place, const std::string& what);
  void add(const Problems& other);
  const std::vector<std::string>& all() const { return all_; }

 private:
  std::vector<std::string> all_;  // each once
};

struct Given {  // an attribute
  std::string name, value;
  Place place;
};
const Given* findGiven(const std::vector<Given>& all, std::string_view name);

struct RecordDraft {  // a component, or a record within one
  std::string name;   // its class, or the field
  Place place;
  std::vector<Given> fields;
  std::vector<RecordDraft> records;  // several of one name are a list
};

struct ObjectDraft {
  std::string name;
  Place place;
  bool onScreen = false;          // has a rectangle; else it stands in the world
  std::vector<Given> attributes;  // rect, at, active and the like
  std::vector<RecordDraft> components;
  std::vector<ObjectDraft> children;
  bool isCell() const;
};

struct TemplateDraft {
  ObjectDraft root;
  Problems problems;  // of this file and of those that it uses
};

// From memory after the first time. Throws when there is no such file or it is no XML.
const TemplateDraft& draftOf(const std::string& path);
bool draftExists(const std::string& path);
std::vector<std::string> templatePaths();  // of all files, sorted
void defineDraft(const std::string& path, std::string xml);
void forgetDrafts();

bool derivesFrom(const ClassInfo& one, const ClassInfo& base);

}  // namespace engine
