// The current frame as a PNG file.
#include "engine/tree/runtime.h"
#include "engine/window/game_window.h"
#include <GLES3/gl3.h>
#include <filesystem>
#include <png.h>

namespace engine {

// Paints the current frame into a renderbuffer of its own, reads it back and writes it as a PNG.
// savePicture opens the window first, since that makes the graphics context, and reads the pixels
// before it deletes the buffers. writePng then needs memory alone, with four bytes per pixel.
static bool writePng(const std::string& file, int wide, int high, std::vector<std::uint8_t>& pixels) {
  std::error_code failed;
  if (auto folder = std::filesystem::path(file).parent_path(); !folder.empty())
    std::filesystem::create_directories(folder, failed);
  std::FILE* out = std::fopen(file.c_str(), "wb");
  if (!out) return false;
  png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
  png_infop info = png ? png_create_info_struct(png) : nullptr;
  std::vector<png_bytep> rows;
  for (int y = high - 1; y >= 0; y--)
    rows.push_back(pixels.data() + std::size_t(y) * std::size_t(wide) * 4);  // they come bottom up
  // An error inside libpng jumps back to here with a value other than 0; good becomes false, and
  // the clean-up below still runs.
  bool good = info && !setjmp(png_jmpbuf(png));
  if (good) {
    png_init_io(png, out);
    png_set_IHDR(png, info, png_uint_32(wide), png_uint_32(high), 8, PNG_COLOR_TYPE_RGB, PNG_INTERLACE_NONE,
                 PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_set_compression_level(png, 1);
    png_set_filter(png, 0, PNG_FILTER_SUB);
    png_write_info(png, info);
    // Takes four bytes per pixel from memory and writes three; it has to follow png_write_info.
    png_set_filler(png, 0, PNG_FILLER_AFTER);  // the fourth byte says nothing here
    png_write_image(png, rows.data());
    png_write_end(png, nullptr);
  }
  png_destroy_write_struct(&png, &info);
  // Closing comes first, so that it happens after an error too; it also reports data that could
  // not be flushed, as on a full disk.
  return std::fclose(out) == 0 && good;
}

bool savePicture(const std::string& file) {
  if (!openWindow()) return false;
  Runtime::current().draw();
  auto& size = screen();
  // Into a picture of its own, so that size and content do not depend on the window.
  GLuint target = 0, colour = 0;
  glGenFramebuffers(1, &target);
  glGenRenderbuffers(1, &colour);
  glBindRenderbuffer(GL_RENDERBUFFER, colour);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, size.pixelsWide, size.pixelsHigh);
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colour);
  // Without changes the whole frame is cleared and painted, which a new buffer needs.
  flushTo(viewport());
  std::vector<std::uint8_t> pixels(std::size_t(size.pixelsWide) * std::size_t(size.pixelsHigh) * 4);
  glReadPixels(0, 0, size.pixelsWide, size.pixelsHigh, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glDeleteFramebuffers(1, &target);
  glDeleteRenderbuffers(1, &colour);
  bool good = writePng(file, size.pixelsWide, size.pixelsHigh, pixels);
  if (!good) logError("the picture " + file + " cannot be written");
  return good;
}

}  // namespace engine
