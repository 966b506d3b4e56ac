/*
 * Opens the fonts that lie beside the program and makes them known to FreeType, cairo and Pango.
 * The constructor lists them through a Fontconfig configuration of its own and hands that to the
 * Pango context, so files_ and the layout speak of the same files. fontFor picks a font that has
 * the letters of a text, and `used` leads from a font Pango chose back to its entry in files_.
 */
#include "engine/text/fonts.h"
#include <SDL.h>
#include <algorithm>
#include <cairo-ft.h>
#include <filesystem>
#include <fontconfig/fontconfig.h>
#include <pango/pangocairo.h>
#include <pango/pangofc-font.h>
#include <pango/pangofc-fontmap.h>
#include <set>

namespace engine {
namespace {

// Arabic letters are drawn larger than Latin ones of the same size.
constexpr const char* kFontRules = R"(<?xml version="1.0"?><!DOCTYPE fontconfig SYSTEM "fonts.dtd"><fontconfig>
<match target="font"><test name="family"><string>Noto Kufi Arabic</string></test>
<edit name="pixelsize" mode="assign"><times><name>pixelsize</name><double>0.9</double></times></edit></match></fontconfig>)";

// SDL may have no base path and return null; the folder is then sought in the working directory.
std::string fontFolder() {
  char* base = SDL_GetBasePath();
  std::string folder = (base ? base : "./") + std::string("fonts");
  SDL_free(base);
  return folder;
}

std::string patternText(FcPattern* pattern, const char* key, int place = 0) {
  FcChar8* text = nullptr;
  return FcPatternGetString(pattern, key, place, &text) == FcResultMatch ? reinterpret_cast<char*>(text) : "";
}

}  // namespace

// Reads one UTF-8 letter and moves `at` behind it. For E2 82 AC, `more` is 2 and the first byte
// leaves 2; the next make it 0x82 and then 0x20AC. A broken sequence gives U+FFFD and moves on by
// one byte only, so reading finds its feet at the next good letter. Bytes past the end read as 0
// and fail as followers; callers check that `at` is inside.
char32_t nextLetter(std::string_view text, std::size_t& at) {
  auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  unsigned first = byte(at);
  constexpr char32_t broken = 0xFFFD, least[] = {0, 0x80, 0x800, 0x10000};
  int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
  char32_t letter = more == 0 ? first : first & (0x3Fu >> more);
  bool isGood = more > 0 || first < 0x80;
  for (int i = 1; i <= more; i++) {
    isGood = isGood && (byte(at + i) & 0xC0) == 0x80;
    letter = letter << 6 | (byte(at + i) & 0x3F);
  }
  // Refuses letters written with more bytes than they need, such as C0 AF for 0x2F, which is below
  // least[1], and the halves of UTF-16 pairs.
  isGood = isGood && letter >= least[more] && letter <= 0x10FFFF && (letter < 0xD800 || letter > 0xDFFF);
  at += isGood ? more + 1 : 1;
  return isGood ? letter : broken;
}

std::uint32_t FontFile::glyph(char32_t letter) const { return FT_Get_Char_Index(static_cast<FT_Face>(face), letter); }

Fonts& Fonts::all() {
  static Fonts* fonts = new Fonts;  // never freed: cairo and Pango keep what they were given
  return *fonts;
}

Fonts::Fonts() {
  std::string folder = fontFolder();
  // A new configuration starts empty, so the fonts installed on the machine do not get in.
  FcConfig* config = FcConfigCreate();
  FcConfigParseAndLoadFromMemory(config, reinterpret_cast<const FcChar8*>(kFontRules), FcTrue);
  std::error_code failed;
  std::set<std::string> paths;  // in order, and one by one: a whole folder would want a cache on the disk
  for (auto& entry : std::filesystem::directory_iterator(folder, failed)) paths.insert(entry.path().string());
  for (auto& path : paths) FcConfigAppFontAddFile(config, reinterpret_cast<const FcChar8*>(path.c_str()));
  FcConfigBuildFonts(config);
  FT_Library library;
  FT_Init_FreeType(&library);
  if (FcFontSet* set = FcConfigGetFonts(config, FcSetApplication)) {
    for (int i = 0; i < set->nfont; i++) {
      // Hyphens become spaces here, and fontFor compares with this form of the name.
      FontFile file{replaceAll(patternText(set->fonts[i], FC_FULLNAME), "-", " "), patternText(set->fonts[i], FC_FILE)};
      FT_Face face;
      // Anything but 0 is an error, and the file is passed over. An opened face is never closed,
      // because the cairo face goes on using it.
      if (FT_New_Face(library, file.path.c_str(), 0, &face)) continue;
      file.face = face;
      file.cairo = cairo_ft_font_face_create_for_ft_face(face, FT_LOAD_NO_HINTING);
      files_.push_back(file);
    }
  }
  if (files_.empty()) fail("no fonts in " + folder);

  PangoFontMap* map = pango_cairo_font_map_new_for_font_type(CAIRO_FONT_TYPE_FT);
  pango_fc_font_map_set_config(PANGO_FC_FONT_MAP(map), config);
  // At 72 dots per inch a point is one pixel.
  pango_cairo_font_map_set_resolution(PANGO_CAIRO_FONT_MAP(map), 72);
  context_ = pango_font_map_create_context(map);
  // No hinting: letters keep their places and widths at every size.
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
  pango_cairo_context_set_font_options(context_, options);
  cairo_font_options_destroy(options);
  pango_context_set_round_glyph_positions(context_, false);
  pango_context_set_language(context_, pango_language_from_string("en"));  // not that of the machine
}

// Gives `wanted` back when it is unknown, has all the letters or no font can help; the result may
// refer to the argument itself, which must then outlive it. Letters from 0x2000 on, broken ones
// included, never cause a change.
const std::string& Fonts::fontFor(const std::string& wanted, std::string_view text) const {
  const FontFile* font = nullptr;
  for (const FontFile& file : files_)
    if (file.name == wanted) font = &file;
  if (!font) return wanted;
  std::u32string missing;
  for (std::size_t i = 0; i < text.size();) {
    if (static_cast<unsigned char>(text[i]) < 0xC0) {
      i++;
      continue;
    }
    char32_t letter = nextLetter(text, i);
    if (letter < 0x2000 && !font->glyph(letter)) missing += letter;
  }
  if (missing.empty()) return wanted;
  // Only the missing letters are tested, so 'a' makes sure that the substitute has Latin letters
  // as well. The first font that fits wins.
  for (const FontFile& file : files_)
    if (file.glyph('a') && std::all_of(missing.begin(), missing.end(), [&](char32_t letter) { return file.glyph(letter); }))
      return file.name;
  return wanted;
}

// The pattern names the file by the same path as files_, since both come from one configuration.
// Without a match the file stays 0.
Fonts::Used Fonts::used(PangoFont* font) {
  for (auto& [known, used] : used_)
    if (known == font) return used;
  FcPattern* pattern = pango_fc_font_get_pattern(PANGO_FC_FONT(font));
  Used used{0, 0};
  std::string path = patternText(pattern, FC_FILE);
  for (std::size_t i = 0; i < files_.size(); i++)
    if (files_[i].path == path) used.file = int(i);
  double size = 0;
  FcPatternGetDouble(pattern, FC_PIXEL_SIZE, 0, &size);
  used.size = float(size);
  g_object_ref(font);  // its address stays its own
  used_.push_back({font, used});
  return used;
}

}  // namespace engine
