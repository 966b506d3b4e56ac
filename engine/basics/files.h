#pragma once
// Files that a crash, a power cut or a full disk never leaves half written. To read one: base.h.
#include <functional>
#include <string>
#include <string_view>

namespace engine {

// The new text takes the place of the old one, which stays as FILE.old. False, and the reason in errno, when that failed:
// the file is then the old one, whole.
bool replaceFile(const std::string& file, std::string_view text);

// Keeps a folder to this program until it ends. Taken: another one has it. Closed: that cannot be known.
enum class FolderLock { Held, Taken, Closed };
FolderLock lockFolder(const std::string& folder);

// A file of data/ is broken or missing. Tools and tests go on and tell all that is wrong; a game that is played ends here
// with the message, rather than going on with half of itself.
void reportDamage(const std::string& what);
void setDamageHandler(std::function<void(const std::string& what)> handler);

}  // namespace engine
