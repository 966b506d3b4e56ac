#pragma once
// The game's own fonts, read from the folder "fonts" beside the program and from nowhere else: the picture is the same
// on every machine. Pango lays out with them (text_layout.cpp), FreeType and cairo draw their letters (glyphs.cpp).
#include "engine/basics/base.h"

typedef struct _PangoContext PangoContext;
typedef struct _PangoFont PangoFont;
typedef struct _cairo_font_face cairo_font_face_t;

namespace engine {

struct FontFile {
  std::string name, path;  // "Dosis ExtraBold"
  cairo_font_face_t* cairo = nullptr;
  std::uint32_t glyph(char32_t letter) const;  // 0: it has none
  void* face = nullptr;                        // FT_Face
};

class Fonts {
 public:
  static Fonts& all();  // read when first asked for
  PangoContext* context() const { return context_; }
  const std::vector<FontFile>& files() const { return files_; }
  // The font for a whole text: the wanted one, or, when that lacks letters which another one has, the other one.
  // Without this, single letters of a word would come out in another font.
  const std::string& fontFor(const std::string& wanted, std::string_view text) const;
  struct Used {
    int file;    // of files()
    float size;  // can differ from what was asked for: some fonts run large
  };
  Used used(PangoFont* font);  // a font that Pango has chosen

 private:
  Fonts();
  PangoContext* context_ = nullptr;
  std::vector<FontFile> files_;
  std::vector<std::pair<PangoFont*, Used>> used_;
};

// The next character of a UTF-8 text; a broken byte counts as one. Moves `at` on.
char32_t nextLetter(std::string_view text, std::size_t& at);

}  // namespace engine
