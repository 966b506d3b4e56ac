/*
 * Turns a glyph of one of the fonts into a coverage picture among the sprites and remembers where
 * it lies. GlyphCells::of hands out one shared cache and empties it when the Pictures object or
 * its generation has changed; the raised age tells TextBlock::Layout::quads to fetch its cells
 * anew. cell() measures the glyph through cairo, sizes its picture and passes addShape a closure
 * that draws it.
 */
#include "engine/text/glyphs.h"
#include "engine/text/fonts.h"
#include <cairo.h>

namespace engine {

GlyphCells& GlyphCells::of(Pictures& pictures) {
  static GlyphCells cells;
  if (cells.pictures_ != &pictures || cells.generation_ != pictures.generation()) {
    cells.clear();
    cells.pictures_ = &pictures;
    cells.generation_ = pictures.generation();
  }
  return cells;
}

void GlyphCells::clear() {
  cells_.clear();
  age_++;
}

const GlyphCell& GlyphCells::cell(const GlyphKey& key) {
  // The entry exists before anything is drawn. A blank, or a letter of 1000 pixels and more, keeps
  // it empty, and the next call returns it without measuring again.
  auto [found, isNew] = cells_.try_emplace(key);
  GlyphCell& cell = found->second;
  if (!isNew) return cell;

  double size = key.size / 16., outline = key.outline / 16.;
  cairo_matrix_t scale, identity;
  cairo_matrix_init_scale(&scale, size, size);
  cairo_matrix_init_identity(&identity);
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
  cairo_scaled_font_t* font = cairo_scaled_font_create(Fonts::all().files()[key.font].cairo, &scale, &identity, options);
  cairo_font_options_destroy(options);
  cairo_glyph_t glyph{key.glyph, key.right / 4., key.down / 4.};
  cairo_text_extents_t ink;
  cairo_scaled_font_glyph_extents(font, &glyph, 1, &ink);
  if (ink.width > 0 && ink.height > 0 && size < 1000) {
    // One clear pixel around it, so that letters which are turned or scaled keep soft edges.
    double reach = outline / 2 + 1;
    // Bearings count from the glyph's own point, so its quarter offset is added back. With an
    // outline of 4 the reach is 3: ink from 1.3 at offset 0.25 starts at floor(1.55 - 3) = -2.
    cell.left = int(std::floor(ink.x_bearing + glyph.x - reach));
    cell.top = int(std::floor(ink.y_bearing + glyph.y - reach));
    int width = int(std::ceil(ink.x_bearing + glyph.x + ink.width + reach)) - cell.left;
    int height = int(std::ceil(ink.y_bearing + glyph.y + ink.height + reach)) - cell.top;
    static cairo_t* outliner = cairo_create(cairo_image_surface_create(CAIRO_FORMAT_A8, 1, 1));
    cairo_new_path(outliner);
    cairo_set_scaled_font(outliner, font);
    cairo_glyph_path(outliner, &glyph, 1);
    // The closure shares this copy, so it needs neither the font, which is released below, nor the
    // outliner, whose path the next letter replaces.
    std::shared_ptr<cairo_path_t> path(cairo_copy_path(outliner), cairo_path_destroy);
    auto draw = [=, left = cell.left, top = cell.top](std::uint8_t* covered, int bytesARow) {
      cairo_surface_t* page = cairo_image_surface_create_for_data(covered, CAIRO_FORMAT_A8, width, height, bytesARow);
      cairo_t* pen = cairo_create(page);
      cairo_translate(pen, -left, -top);
      cairo_append_path(pen, path.get());
      if (outline > 0) {
        cairo_set_line_width(pen, outline);
        cairo_set_line_join(pen, CAIRO_LINE_JOIN_ROUND);
        cairo_stroke_preserve(pen);
      }
      cairo_fill(pen);
      cairo_destroy(pen);
      cairo_surface_destroy(page);
    };
    cell.patch = pictures_->addShape(width, height, draw, Look({.color = Color::hex(key.ink)}));
  }
  cairo_scaled_font_destroy(font);
  return cell;
}

}  // namespace engine
