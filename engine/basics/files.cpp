#include "engine/basics/files.h"
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

static bool writeWhole(const std::string& file, std::string_view text, const std::string& old) {
  int out = ::open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (out < 0) return false;
  struct stat before{};  // once started as root, the game leaves the file to its owner
  bool good = ::stat(old.c_str(), &before) != 0 || before.st_uid == ::geteuid() ||
              ::fchown(out, before.st_uid, before.st_gid) == 0 || errno == EPERM;
  while (good && !text.empty()) {
    auto written = ::write(out, text.data(), text.size());
    if (written > 0) text.remove_prefix(std::size_t(written));
    else good = written < 0 && errno == EINTR;
  }
  good = good && ::fsync(out) == 0;
  int problem = errno;
  good = ::close(out) == 0 && good;
  if (problem) errno = problem;
  return good;
}
static void syncFolder(const std::string& folder) {  // so that the rename itself survives a power cut
  int dir = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (dir < 0) return;
  ::fsync(dir);
  ::close(dir);
}

bool replaceFile(const std::string& file, std::string_view text) {
  std::string folder = std::filesystem::path(file).parent_path().string(), fresh = file + ".new", old = file + ".old";
  std::error_code none;
  std::filesystem::create_directories(folder, none);
  errno = 0;
  if (writeWhole(fresh, text, file)) {
    std::string before = file + ".before";  // a second name: there is a whole file at every moment
    ::unlink(before.c_str());
    bool hasTwo = ::link(file.c_str(), before.c_str()) == 0;  // USB sticks know no second names
    (void)!std::rename((hasTwo ? before : file).c_str(), old.c_str());
    if (std::rename(fresh.c_str(), file.c_str()) == 0) {
      syncFolder(folder);
      return true;
    }
  }
  int problem = errno ? errno : EIO;
  ::unlink(fresh.c_str());
  errno = problem;
  return false;
}

FolderLock lockFolder(const std::string& folder) {
  std::error_code none;
  std::filesystem::create_directories(folder, none);
  std::string name = folder + "/lock";
  int file = ::open(name.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
  if (file < 0) file = ::open(name.c_str(), O_RDONLY | O_CLOEXEC);               // made by another user
  if (file < 0) return errno == ENOENT ? FolderLock::Held : FolderLock::Closed;  // nobody writes into a closed folder
  if (::flock(file, LOCK_EX | LOCK_NB) == 0) return FolderLock::Held;            // it stays open
  bool isTaken = errno == EWOULDBLOCK;                                           // else the disk knows no locks
  ::close(file);
  return isTaken ? FolderLock::Taken : FolderLock::Held;
}

static std::function<void(const std::string&)>& damageHandler() {
  static std::function<void(const std::string&)> handler;
  return handler;
}
void reportDamage(const std::string& what) {
  if (damageHandler()) damageHandler()(what);
}
void setDamageHandler(std::function<void(const std::string&)> handler) { damageHandler() = std::move(handler); }

}  // namespace engine
