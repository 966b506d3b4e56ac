/*
 * Starts the Python server as a child process, reads the first line it prints as its address, and
 * ends it with the object. The constructor returns only once that line has come or the output has
 * closed, so a test can use the address at once. A copy of the object would end the same process a
 * second time, so keep one for each server.
 */
#pragma once
// tools/devserver for a test: runs as long as this object, with the options of its command line.
//   DevServer server(folder, {"--fail", "GiftCode:500"});   serverSettings().address = server.address;
#include <csignal>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <spawn.h>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

extern char** environ;

class DevServer {
 public:
  DevServer(const std::string& folder, std::vector<std::string> options) {
    int ends[2];
    EXPECT_EQ(pipe(ends), 0);
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], 1);
    posix_spawn_file_actions_addclose(&actions, ends[0]);
    posix_spawn_file_actions_addopen(&actions, 2, "/dev/null", O_WRONLY, 0);
    options.insert(options.begin(), {"python3", "-B", "tools/devserver/serve", "--port", "0", "--data", folder});
    std::vector<char*> words;
    // The pointers lead into the strings of `options`, which must not change before the process is
    // started.
    for (auto& option : options) words.push_back(option.data());
    words.push_back(nullptr);
    EXPECT_EQ(posix_spawn(&process_, "/usr/bin/python3", &actions, nullptr, words.data(), environ), 0);
    posix_spawn_file_actions_destroy(&actions);
    // Without closing this end too, the read below would wait forever if the server ended without
    // a word.
    close(ends[1]);
    for (char c; read(ends[0], &c, 1) == 1 && c != '\n';) address += c;
    close(ends[0]);
  }
  ~DevServer() {
    kill(process_, SIGTERM);
    // Waits until the process is really gone, which also clears its entry from the system.
    waitpid(process_, nullptr, 0);
  }
  std::string address;

 private:
  pid_t process_ = 0;
};
