// JSON (toJson and fromJson of type.h), read and written directly: no tree of values in between.
#include "engine/types/type_numbers.h"
#include <algorithm>
#include <charconv>

namespace engine {

namespace {

// Plain stretches are copied whole; `from` marks where the one not yet copied begins. Only quotes,
// backslashes and control characters break a stretch.
void putText(std::string& out, std::string_view s) {
  out += '"';
  std::size_t from = 0;
  for (std::size_t i = 0; i < s.size(); i++) {
    // Unsigned, so that the bytes of UTF-8 letters count as 128 and above and pass unchanged. As
    // negative numbers they would be below 32 and be escaped.
    unsigned char c = static_cast<unsigned char>(s[i]);
    if (c >= 32 && c != '"' && c != '\\') continue;
    out.append(s, from, i - from);
    from = i + 1;
    switch (c) {
      case '"': out += "\\\""; break;
      case '\\': out += "\\\\"; break;
      case '\n': out += "\\n"; break;
      case '\t': out += "\\t"; break;
      case '\r': out += "\\r"; break;
      default: {
        const char* digits = "0123456789abcdef";
        out += "\\u00";
        out += digits[c >> 4];
        out += digits[c & 15];
      }
    }
  }
  out.append(s, from);
  out += '"';
}

// Walks a value along its Type and appends to `out`. `depth` counts the open brackets and sets the
// indentation, so each open() needs its close().
struct Writer {
  std::string out;
  bool pretty, words;
  int depth = 0;

  void line() {
    if (!pretty) return;
    out += '\n';
    out.append(std::size_t(depth) * 2, ' ');
  }
  void open(char bracket) {
    out += bracket;
    ++depth;
  }
  // The depth falls before the new line, which puts the bracket under the line that opened it. An
  // empty list or object stays on one line, as [] or {}.
  void close(char bracket, bool isEmpty) {
    --depth;
    if (!isEmpty) line();
    out += bracket;
  }
  void member(std::string_view key, bool isFirst) {
    if (!isFirst) out += ',';
    line();
    // List items come with a view that has no data at all, and get no name. A map key that is an
    // empty text still has data, so it is written as "".
    if (!key.data()) return;
    putText(out, key);
    out += pretty ? ": " : ":";
  }
  void putInt(std::int64_t value) {
    // The longest value, -9223372036854775808, takes 20 characters.
    char digits[24];
    out.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
  }
  void put(const Type& type, const void* value) {
    switch (type.kind) {
      case Kind::Bool: out += *static_cast<const bool*>(value) ? "true" : "false"; break;
      case Kind::Int:
      case Kind::Unsigned: putInt(readInteger(type, value)); break;
      case Kind::Enum:
        if (words) putText(out, writeText(type, value));
        else putInt(readInteger(type, value));
        break;
      case Kind::Float: out += numberText(*static_cast<const float*>(value)); break;
      case Kind::Double: out += numberText(*static_cast<const double*>(value)); break;
      case Kind::Text: putText(out, *static_cast<const std::string*>(value)); break;
      case Kind::Value:
      case Kind::Action: putText(out, type.writeText ? type.writeText(value) : std::string()); break;
      // Goes out as it stands, without quotes or escapes, so the text must already be JSON.
      case Kind::Raw: out += static_cast<const Raw*>(value)->text; break;
      case Kind::Optional:
        if (type.size(value) == 0) out += "null";
        else eachItem(type, value, [this, &item = type.item()](std::string_view, const void* one) { put(item, one); });
        break;
      case Kind::List:
      case Kind::Fixed:
      case Kind::Map: {
        bool isMap = type.kind == Kind::Map, isFirst = true;
        open(isMap ? '{' : '[');
        eachItem(type, value, [&, &item = type.item()](std::string_view key, const void* one) {
          member(key, isFirst);
          isFirst = false;
          put(item, one);
        });
        close(isMap ? '}' : ']', isFirst);
        break;
      }
      case Kind::Record: {
        bool isFirst = true;
        open('{');
        for (auto& field : type.fields) {
          if (!field.saved) continue;
          member(field.name, isFirst);
          isFirst = false;
          put(field.type(), static_cast<const char*>(value) + field.offset);
        }
        close('}', isFirst);
        break;
      }
      case Kind::Ref:
      case Kind::Prefab: out += "null"; break;
    }
  }
  // type.each takes a plain function and a context pointer. The visitor travels as the context and
  // is called through it, so it may capture things; it is used only during this call.
  template <class Visit> static void eachItem(const Type& type, const void* value, Visit visit) {
    type.each(value, &visit,
              [](void* context, std::string_view key, const void* item) { (*static_cast<Visit*>(context))(key, item); });
  }
};

// Reads straight from the text into the value, with `p` as the only position. The text is not
// copied and need not end in a zero, so each look ahead is checked against `end`. Failures leave
// as ReadError.
struct Reader {
  const char *begin, *p, *end;
  std::string_view root;

  struct Step {  // where it reads; put into words only for a failure
    Reader& reader;
    const Step* up;
    std::string_view member;
    std::size_t place;
    // Steps form a chain on the stack, with the innermost in `reader.at`. The destructor takes its
    // own link out again, also when an exception passes, so the path is right for whoever catches
    // it.
    Step(Reader& r, std::string_view name, std::size_t index = 0) : reader(r), up(r.at), member(name), place(index) {
      r.at = this;
    }
    ~Step() { reader.at = up; }
    std::string path() const {
      return (up ? up->path() : std::string(reader.root)) +
             (member.data() ? "." + std::string(member) : "[" + std::to_string(place) + "]");
    }
  };
  const Step* at = nullptr;

  [[noreturn]] void fail(const std::string& what) const {
    auto line = 1 + std::count(begin, p, '\n');
    throw ReadError((at ? at->path() : std::string(root)) + ": " + what +
                    (line > 1 ? " (line " + std::to_string(line) + ")" : ""));
  }
  void blanks() {
    while (p < end && (*p == ' ' || *p == '\n' || *p == '\t' || *p == '\r')) ++p;
  }
  // Steps over blanks and stays before the next character; 0 means the end. Callers rely on `p`
  // standing at that character afterwards.
  char peek() {
    blanks();
    return p < end ? *p : 0;
  }
  void need(char c) {
    if (peek() != c) fail(std::string("expected '") + c + "', found " + found());
    ++p;
  }
  const char* found() {
    switch (char c = peek()) {
      case '"': return "text";
      case '{': return "object";
      case '[': return "list";
      case 't':
      case 'f': return "true or false";
      case 'n': return "null";
      case 0: return "the end";
      default: return c == '-' || (c >= '0' && c <= '9') ? "number" : "a wrong character";
    }
  }
  // Puts the high bits into the first byte and six bits into each one after it. 0xe9 gives 0xc0 |
  // 3 and 0x80 | 41, the bytes c3 a9.
  static void utf8(std::string& out, unsigned c) {
    if (c < 0x80) out += char(c);
    else if (c < 0x800) {
      out += char(0xc0 | c >> 6);
      out += char(0x80 | (c & 63));
    } else if (c < 0x10000) {
      out += char(0xe0 | c >> 12);
      out += char(0x80 | (c >> 6 & 63));
      out += char(0x80 | (c & 63));
    } else {
      out += char(0xf0 | c >> 18);
      out += char(0x80 | (c >> 12 & 63));
      out += char(0x80 | (c >> 6 & 63));
      out += char(0x80 | (c & 63));
    }
  }
  unsigned hex() {
    unsigned value = 0;
    if (end - p < 4) fail("bad escape");
    for (int i = 0; i < 4; i++) {
      char c = *p++;
      unsigned digit = c >= '0' && c <= '9'   ? unsigned(c - '0')
                       : c >= 'a' && c <= 'f' ? unsigned(c - 'a' + 10)
                       : c >= 'A' && c <= 'F' ? unsigned(c - 'A' + 10)
                                              : 99;
      if (digit == 99) fail("bad escape");
      value = value * 16 + digit;
    }
    return value;
  }
  // Reads a quoted text and resolves its escapes. `out` is emptied first, so the same string can
  // serve for one key after another.
  void text(std::string& out) {
    out.clear();
    need('"');
    for (;;) {
      const char* start = p;
      while (p < end && *p != '"' && *p != '\\') ++p;
      out.append(start, p);
      if (p >= end) fail("unclosed text");
      if (*p++ == '"') return;
      if (p >= end) fail("unclosed text");
      switch (char c = *p++) {
        case 'n': out += '\n'; break;
        case 't': out += '\t'; break;
        case 'r': out += '\r'; break;
        case 'b': out += '\b'; break;
        case 'f': out += '\f'; break;
        case 'u': {
          unsigned u = hex();
          if (u >= 0xd800 && u < 0xdc00 && end - p > 6 && p[0] == '\\' && p[1] == 'u') {
            p += 2;
            unsigned low = hex();
            if (low < 0xdc00 || low > 0xdfff) fail("bad escape");
            u = 0x10000 + ((u - 0xd800) << 10) + (low - 0xdc00);
          }
          utf8(out, u);
          break;
        }
        // Quote, backslash and slash stand for themselves; so does any other character after a
        // backslash.
        default: out += c;
      }
    }
  }
  // Only gathers the characters a number may have, beginning with a digit or a minus. Whether they
  // make a number, and one that fits, is for the caller to find out with readNumber. `wanted` is
  // for the message.
  std::string_view number(const char* wanted) {
    char c = peek();
    if (c != '-' && (c < '0' || c > '9')) fail(std::string("expected ") + wanted + ", found " + found());
    const char* start = p;
    while (p < end && ((*p >= '0' && *p <= '9') || *p == '.' || *p == '-' || *p == '+' || *p == 'e' || *p == 'E')) ++p;
    return {start, std::size_t(p - start)};
  }
  // What stands between brackets, with commas between: `read` is called at the beginning of each.
  template <class Read> void eachBetween(char open, char close, const char* name, Read read) {
    if (peek() != open) fail(std::string("expected ") + name + ", found " + found());
    ++p;
    // An empty pair of brackets never calls `read`. After a comma it is called in any case, so in
    // [1,] it meets the bracket, finds no value and fails.
    if (peek() != close) read();
    while (peek() == ',') {
      ++p;
      read();
    }
    need(close);
  }
  // Steps over one value of any kind and still checks its form, since the reading goes on right
  // behind it. The limit on depth keeps deeply nested text from using up the stack.
  void skip(int deep = 0) {
    if (deep > 200) fail("nested too deeply");
    switch (peek()) {
      case '"': {
        std::string s;
        text(s);
        return;
      }
      case '[': return eachBetween('[', ']', "list", [&] { skip(deep + 1); });
      case '{':
        return eachBetween('{', '}', "object", [&] {
          std::string name;
          text(name);
          need(':');
          skip(deep + 1);
        });
      case 0: fail("the text ends too early");
      default: {
        const char* start = p;
        while (p < end && !std::strchr(",]} \n\r\t", *p)) ++p;
        std::string_view word(start, std::size_t(p - start));
        double number;
        if (word != "true" && word != "false" && word != "null" && !readNumber(word, number)) {
          // Back to the beginning of the word, so that the failure names the line it stands on.
          p = start;
          fail("a wrong character");
        }
      }
    }
  }
  // Compares the raw bytes and needs no string for the name. It moves only on a match; a name
  // written with escapes does not match here and is left to the slower way in get().
  bool isNamed(std::string_view name) {  // steps over "name" when it stands here
    blanks();
    if (std::size_t(end - p) < name.size() + 2 || *p != '"' || p[name.size() + 1] != '"' ||
        std::memcmp(p + 1, name.data(), name.size()))
      return false;
    p += name.size() + 2;
    return true;
  }
  std::vector<std::string>* dropped = nullptr;
  // Without `dropped` a bad item ends the whole reading. With it, the item is taken off the list
  // again, its message is kept and reading goes on with the next one.
  void getItem(const Type& list, void* out, int deep) {
    if (!dropped) return get(list.item(), list.add(out, {}), deep);
    auto* start = p;
    try {
      get(list.item(), list.add(out, {}), deep);
    } catch (const ReadError& error) {
      // The failure may have left `p` anywhere inside the item. Only from its beginning can skip()
      // find where it ends.
      p = start;
      skip(deep);  // fails when the text as a whole makes no sense
      list.dropLast(out);
      dropped->push_back(error.what());
    }
  }
  // Reads one value into `out`, which must already be a living object of that type. What the text
  // does not mention keeps its value, so defaults survive in records.
  void get(const Type& type, void* out, int deep = 0) {
    if (deep > 200) fail("nested too deeply");
    // null empties an optional and leaves any other value as it was. Raw is left out because it
    // keeps the word itself as its text.
    if (peek() == 'n' && end - p >= 4 && !std::memcmp(p, "null", 4) && type.kind != Kind::Raw) {
      p += 4;
      if (type.kind == Kind::Optional) type.clear(out);
      return;
    }
    switch (type.kind) {
      case Kind::Bool:
        if (end - p >= 4 && !std::memcmp(p, "true", 4)) {
          *static_cast<bool*>(out) = true;
          p += 4;
        } else if (end - p >= 5 && !std::memcmp(p, "false", 5)) {
          *static_cast<bool*>(out) = false;
          p += 5;
        } else fail(std::string("expected true or false, found ") + found());
        break;
      case Kind::Enum:
        if (peek() == '"') {
          std::string name;
          text(name);
          if (!readText(type, out, name)) fail("\"" + name + "\" is no " + std::string(type.name));
          break;
        }
        // Enums may also come as numbers, which is how the writer puts them unless words are asked
        // for.
        [[fallthrough]];
      case Kind::Int:
      case Kind::Unsigned: {
        auto digits = number("integer");
        std::int64_t value;
        if (digits.find_first_of(".eE") != digits.npos) fail("expected integer, found " + std::string(digits));
        if (!readNumber(digits, value) || !writeInteger(type, out, value))
          fail("the number " + std::string(digits) + " does not fit");
        break;
      }
      case Kind::Float: {
        double value;
        auto digits = number("number");
        if (!readNumber(digits, *static_cast<float*>(out))) {  // too small or too large for a float
          // Read again as a double to tell the two cases apart: 1e-50 is small and becomes 0, 1e50
          // is above 1 and fails.
          if (!readNumber(digits, value) || std::abs(value) > 1) fail("the number " + std::string(digits) + " does not fit");
          *static_cast<float*>(out) = 0;
        }
        break;
      }
      case Kind::Double: {
        auto digits = number("number");
        if (!readNumber(digits, *static_cast<double*>(out))) fail("the number " + std::string(digits) + " does not fit");
        break;
      }
      case Kind::Text:
        if (peek() != '"') fail(std::string("expected text, found ") + found());
        text(*static_cast<std::string*>(out));
        break;
      case Kind::Value:
      case Kind::Action: {
        if (peek() != '"') fail(std::string("expected text, found ") + found());
        std::string s;
        text(s);
        if (!type.readText(out, s)) fail("\"" + s + "\" is no " + std::string(type.name));
        break;
      }
      case Kind::Raw: {
        // Moves past the blanks first, so the kept text begins with the value itself and ends
        // right behind it.
        peek();
        const char* start = p;
        skip();
        static_cast<Raw*>(out)->text.assign(start, p);
        break;
      }
      case Kind::Optional: get(type.item(), type.add(out, {}), deep + 1); break;
      case Kind::List:
      case Kind::Fixed:
        // A list is filled anew. A fixed array has nothing to clear: places the text does not
        // reach keep their values, and items beyond its size are skipped.
        if (type.kind == Kind::List) type.clear(out);
        eachBetween('[', ']', "list", [&, i = std::size_t(0)]() mutable {
          Step step(*this, {}, i);
          if (type.kind == Kind::List) getItem(type, out, deep + 1);
          else if (i < type.fixedSize) get(type.item(), type.at(out, i), deep + 1);
          else skip();
          ++i;
        });
        break;
      case Kind::Map:
        type.clear(out);
        eachBetween('{', '}', "object", [&, key = std::string()]() mutable {
          text(key);
          need(':');
          Step step(*this, key);
          void* item = type.add(out, key);
          // Keys that are not text are converted by type.add, which gives null when the word does
          // not fit the key type.
          if (!item) fail("\"" + key + "\" is no key of this map");
          get(type.item(), item, deep + 1);
        });
        break;
      case Kind::Record:
        eachBetween('{', '}', "object", [&, next = std::size_t(0)]() mutable {  // members mostly come in their order
          // Tries the field after the last one found before searching by name. With fields a, b, c
          // and a text that has a and c, `next` is 1 after a; b does not match, the search finds
          // c, and `next` becomes 3.
          const Field* field = next < type.fields.size() && isNamed(type.fields[next].name) ? &type.fields[next] : nullptr;
          if (!field) {
            std::string key;
            text(key);
            field = type.field(key);
          }
          need(':');
          if (field) next = std::size_t(field - type.fields.data()) + 1;
          // Unknown names and fields that live in memory only are stepped over, so a text with
          // more members than the record can still be read.
          if (field && field->saved) {
            Step step(*this, field->name);
            get(field->type(), static_cast<char*>(out) + field->offset, deep + 1);
          } else skip();
        });
        break;
      case Kind::Ref:
      case Kind::Prefab: skip(); break;
    }
  }
};

}  // namespace

std::string writeJson(const Type& type, const void* value, JsonForm form) {
  static thread_local std::string room;  // stays as large as it was: documents are written again and again
  // Taken out while in use: a writeJson called from within this one on the same thread finds it
  // empty and cannot disturb the outer text. The result is a copy, so the large buffer can go
  // back.
  Writer writer{std::exchange(room, {}), form != JsonForm::Short, form == JsonForm::Words};
  writer.out.clear();
  writer.put(type, value);
  std::string text = writer.out;
  room = std::move(writer.out);
  return text;
}

// Fills `value` in place; when it throws, what was read until then stays in it. With `dropped`,
// bad list items are left out and their messages added there.
void readJson(const Type& type, void* value, std::string_view text, std::vector<std::string>* dropped) {
  Reader reader{text.data(), text.data(), text.data() + text.size(), type.name};
  reader.dropped = dropped;
  reader.get(type, value);
  // One value is the whole document; only blanks may follow it.
  if (reader.peek() != 0) reader.fail("more text after the end");
}

}  // namespace engine
