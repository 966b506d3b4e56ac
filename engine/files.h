#pragma once
// Files that a crash, a power cut or a full disk never leaves half written.
#include <string>
#include <string_view>

namespace engine {

// The new text takes the place of the old one, which stays as FILE.old. False, and the reason in errno, when that failed:
// the file is then the old one, whole.
bool replaceFile(const std::string& file, std::string_view text);

// Keeps a folder to this program until it ends. False when another one has it.
bool lockFolder(const std::string& folder);

}  // namespace engine
