#include "engine/runtime.h"
#include "engine/services.h"
#include <SDL.h>

namespace engine {

// Addresses come from settings and servers: only those of the web, of mail and of other apps, never files or options.
static bool mayOpen(std::string_view address) {
  auto scheme = lower(address.substr(0, address.find(':')));
  if (scheme.size() == address.size() || scheme.empty() || scheme[0] < 'a' || scheme[0] > 'z') return false;
  for (char c : scheme)
    if (!std::isalnum(static_cast<unsigned char>(c)) && c != '+' && c != '-' && c != '.') return false;
  for (char c : address)
    if (static_cast<unsigned char>(c) <= ' ') return false;
  return scheme != "file" && scheme != "javascript" && scheme != "data";
}

Platform::Platform() : memoryMB(SDL_GetSystemRAM()) {
  bool isHeadless = Runtime::current().options.headless;
  openAddress = [=](const std::string& address) {
    if (!mayOpen(address)) return logWarning("This address is not opened: " + address);
    logInfo("Opens " + address);
    // Hands the address to the desktop as an argument; no shell sees it.
    if (!isHeadless && SDL_OpenURL(address.c_str()) != 0)
      logWarning(std::string("It could not be opened: ") + SDL_GetError());
  };
  copyText = [=](const std::string& text) {
    if (isHeadless) return logInfo("Copied: " + text);
    if (SDL_SetClipboardText(text.c_str()) != 0) logWarning(std::string("The text could not be copied: ") + SDL_GetError());
  };
  alert = [=](const std::string& title, const std::string& message) {
    logWarning(title + ": " + message);
    if (!isHeadless) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), message.c_str(), nullptr);
  };
}

}  // namespace engine
