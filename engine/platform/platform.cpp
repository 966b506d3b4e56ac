#include "engine/platform/platform.h"
#include "engine/tree/runtime.h"
#include <SDL.h>
#include <algorithm>
#include <gio/gio.h>

namespace engine {

// Addresses come from settings and servers: only those of the web, of mail and of other apps, never files or options.
static bool mayOpen(const std::string& address) {
  const char* found = g_uri_peek_scheme(address.c_str());  // in small letters
  std::string_view scheme = found ? found : "";
  if (std::ranges::any_of(address, [](unsigned char c) { return c <= ' '; })) return false;
  return scheme != "" && scheme != "file" && scheme != "javascript" && scheme != "data";
}

// The desktop may take a minute to show it, or have no place for it: the game goes on.
static void showNotice(const std::string& title, const std::string& message) {
  auto send = [](GObject*, GAsyncResult* found, void* notice) {
    const char *desktop = "org.freedesktop.Notifications", *path = "/org/freedesktop/Notifications";
    auto* words = static_cast<GVariant*>(notice);
    GDBusConnection* session = g_bus_get_finish(found, nullptr);
    if (!session) return g_variant_unref(words);
    g_dbus_connection_call(session, desktop, path, desktop, "Notify", words, nullptr, G_DBUS_CALL_FLAGS_NONE, -1, nullptr,
                           nullptr, nullptr);
  };
  g_bus_get(G_BUS_TYPE_SESSION, nullptr, send,
            g_variant_new("(susssasa{sv}i)", platform().name.c_str(), 0, "", title.c_str(), message.c_str(), nullptr,
                          nullptr, -1));
}

Platform& platform() { return Runtime::current().state<Platform>(); }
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
    logInfo(title + ": " + message);
    if (!isHeadless) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), message.c_str(), nullptr);
  };
  notify = [=](const std::string& title, const std::string& message) {
    logInfo("Notice: " + title + ": " + message);
    if (!isHeadless) showNotice(title, message);
  };
}

std::vector<Notice>& pendingNotices() { return Runtime::current().state<std::vector<Notice>>(); }
void tellNotices() {
  auto& pending = pendingNotices();
  if (pending.empty()) return;
  DateTime now = localNow();
  for (std::size_t i = 0; i < pending.size();) {
    Notice due = pending[i];
    if (due.at > now) {
      i++;
      continue;
    }
    if (due.repeat > 0) pending[i++].at = now.plusSeconds(due.repeat);
    else pending.erase(pending.begin() + std::ptrdiff_t(i));
    platform().notify(due.title, due.message);
  }
}

}  // namespace engine
