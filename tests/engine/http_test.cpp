// Requests against a server on this machine: one answer each, inside the frame loop, and none for who is gone.
#include "engine/platform/http.h"
#include "engine/platform/platform.h"
#include "engine/tree/node.h"
#include "engine/tree/runtime.h"
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <httplib.h>
#include <thread>
#include <unistd.h>

namespace {
using namespace engine;

// The server answers on its own thread, while the test thread drives the Runtime. A test therefore
// has to keep running frames, through waitFor or ask, to get its answers.
struct Web : testing::Test {
  httplib::Server server;
  std::string base;
  std::thread thread;
  Runtime run{{.seed = 1}};
  void SetUp() override {
    // One request per connection: no idle connection keeps a server worker waiting when the
    // fixture is torn down.
    server.set_keep_alive_max_count(1);
    server.Get("/hello", [](const httplib::Request& r, httplib::Response& out) {
      out.set_content("hello " + r.get_header_value("X-Who"), "text/plain");
    });
    // Taking a ContentReader gives the handler the raw body, so the test compares the exact
    // percent encoding instead of parsed fields.
    server.Post("/echo", [](const httplib::Request& r, httplib::Response& out, const httplib::ContentReader& read) {
      std::string body;
      read([&](const char* data, std::size_t size) {
        body.append(data, size);
        return true;
      });
      out.set_content(r.get_header_value("Content-Type") + "|" + body, "text/plain");
    });
    server.Get("/slow", [](const httplib::Request&, httplib::Response&) {
      std::this_thread::sleep_for(std::chrono::milliseconds(400));
    });
    server.Get("/away", [](const httplib::Request&, httplib::Response& out) { out.set_redirect("file:///etc/hostname"); });
    // Binding comes before the thread starts, so the free port that was picked is already known
    // here.
    base = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
    // Listening blocks, hence the thread. SetUp must not return before the server runs, as a stop
    // that comes earlier would have no effect and the join would hang.
    thread = std::thread([this] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
  }
  void TearDown() override {
    server.stop();
    thread.join();
  }
  // Gives up silently after 500 frames, at least 2.5 seconds, so callers must check the condition
  // themselves afterwards.
  template <class Ready> void waitFor(Ready ready) {
    for (int i = 0; i < 500 && !ready(); i++) {
      run.frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
  }
  HttpReply ask(HttpRequest request) {
    std::optional<HttpReply> reply;
    sendHttp(std::move(request), [&](const HttpReply& r) { reply = r; });
    // An answer may come from a later frame, but not from within sendHttp itself.
    EXPECT_FALSE(reply) << "never inside the call";
    waitFor([&] { return reply.has_value(); });
    return reply.value_or(HttpReply{-1, "", "never answered"});
  }
};

TEST_F(Web, AnswersAndFailures) {
  // The second header holds a line break that, sent as it stands, would begin another X-Who line.
  // The greeting must still be for "you".
  HttpReply hello = ask({.url = base + "/hello", .headers = {"X-Who: you", "X-Bad: 1\r\nX-Who: me"}});
  EXPECT_TRUE(hello.ok());
  EXPECT_EQ(hello.body, "hello you");
  // Fields keep the order given, b before a. A space becomes %20, a plus %2B, and the one letter
  // of a its three UTF-8 bytes. An empty value still sends its name.
  EXPECT_EQ(ask({.url = base + "/echo", .form = {{"b", "1 + 1 & 2"}, {"a", "ế"}, {"empty", ""}}}).body,
            "application/x-www-form-urlencoded|b=1%20%2B%201%20%26%202&a=%E1%BA%BF&empty=");
  // 33 characters of content type, the bar, "save=" with 5, and 500,000 of value make 500,039.
  EXPECT_EQ(ask({.url = base + "/echo", .form = {{"save", std::string(500'000, 'x')}}}).body.size(), 500'039u);
  // A 404 is still an answer: ok() is false, but error stays empty, since that is for requests
  // that got no usable reply.
  HttpReply missing = ask({.url = base + "/nothing"});
  EXPECT_TRUE(missing.status == 404 && missing.error.empty() && !missing.ok());
  // The redirect leads from http to a file address, which must fail just as asking for the file
  // directly does. The empty body shows that no file content came through.
  for (std::string url :
       {base + "/away", std::string("file:///etc/hostname"), std::string("http://127.0.0.1:1/"), std::string("")}) {
    HttpReply reply = ask({.url = url});
    EXPECT_TRUE(!reply.ok() && !reply.error.empty() && reply.body.empty()) << url << reply.body;
  }
  // The handler sleeps 0.4 s, four times the timeout.
  HttpReply slow = ask({.url = base + "/slow", .timeout = 0.1f});
  EXPECT_FALSE(slow.error.empty());
}
TEST_F(Web, WhoIsGoneGetsNoAnswer) {
  Node& screen = run.scene().addChild("screen");
  bool forScreen = false, forAll = false;
  // The last argument is the owner. It is destroyed before any frame could deliver the answer, so
  // the callback must stay silent.
  sendHttp({.url = base + "/hello"}, [&](const HttpReply&) { forScreen = true; }, &screen);
  screen.destroy();
  sendHttp({.url = base + "/hello"}, [&](const HttpReply&) { fail("contained"); });
  // This answer comes about 0.4 s later than the other two, so once it is here, a wrong call for
  // the screen would have shown. It also proves that the failing callback before it did not stop
  // delivery.
  sendHttp({.url = base + "/slow"}, [&](const HttpReply&) { forAll = true; });
  waitFor([&] { return forAll; });
  EXPECT_TRUE(forAll && !forScreen);
}
TEST_F(Web, WhoLooksAwayMissesNoAnswer) {
  std::optional<HttpReply> reply;
  sendHttp({.url = base + "/hello", .timeout = 0.3f}, [&](const HttpReply& r) { reply = r; });
  run.setPaused(true);
  // 100 frames of 5 ms last longer than the 0.3 s timeout. The answer is held back meanwhile and
  // must arrive as a success, not as a timeout.
  for (int i = 0; i < 100; i++) {
    run.frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  EXPECT_FALSE(reply);
  run.setPaused(false);
  waitFor([&] { return reply.has_value(); });
  EXPECT_TRUE(reply && reply->ok());
}
TEST_F(Web, WhoLeavesWaitsOnlyForWhatCounts) {
  std::string heard;
  sendHttp({.url = base + "/slow", .isAwaited = true}, [&](const HttpReply&) { heard += "code"; });
  // No frame runs in this test: finishHttp itself delivers the awaited answer before it returns.
  finishHttp(5);
  EXPECT_EQ(heard, "code");
  // Without isAwaited the same slow request is not waited for, so heard stays as it was.
  sendHttp({.url = base + "/slow"}, [&](const HttpReply&) { heard += " ranking"; });
  finishHttp(5);
  EXPECT_EQ(heard, "code");
}

TEST(Desktop, OpensOnlyAddresses) {
  Runtime run;
  struct Case {
    const char* address;
    bool opens;
  };
  for (Case c : {Case{"https://example.org/a?b=c&d=$(x)", true}, Case{"mailto:a@example.org", true},
                 Case{"market://details?id=x", true}, Case{"--help", false}, Case{"/etc/passwd", false},
                 Case{"file:///etc/passwd", false}, Case{"https://a b", false}, Case{"", false}}) {
    // Refusal is read from the log, as a warning, so what the previous case left has to go first.
    clearRecentLog();
    platform().openAddress(c.address);
    EXPECT_EQ(recentLog(LogLevel::Warning).empty(), c.opens) << c.address;
  }
  EXPECT_GT(platform().memoryMB, 0);
}
TEST(Desktop, TheAddressIsOneArgumentThatNoShellSees) {
  namespace fs = std::filesystem;
  // The process id keeps test runs at the same time out of each other's folder.
  fs::path folder = fs::temp_directory_path() / ("open-" + std::to_string(::getpid())), told = folder / "told";
  fs::create_directories(folder);
  std::ofstream(folder / "xdg-open") << "#!/bin/sh\nprintf '%s|%s' \"$#\" \"$1\" >" << told.string() << ".new && mv "
                                     << told.string() << ".new " << told.string() << "\n";
  fs::permissions(folder / "xdg-open", fs::perms::owner_all);
  // Copied into a string, because setenv may invalidate the pointer that getenv returned.
  std::string path = std::getenv("PATH");
  ::setenv("PATH", (folder.string() + ":" + path).c_str(), 1);
  // A shell would expand or split this at the dollar signs, quotes, semicolon and backticks.
  // Arriving unchanged as argument 1 of 1 shows that none read it.
  std::string address = "https://example.org/?a=$(touch${IFS}x)&b='\";id;#`id`";
  {
    Runtime run({.headless = false});
    platform().openAddress(address);
  }
  for (int i = 0; i < 400 && !fs::exists(told); i++) std::this_thread::sleep_for(std::chrono::milliseconds(5));
  ::setenv("PATH", path.c_str(), 1);
  std::string seen;
  readFile(told, seen);
  EXPECT_EQ(seen, "1|" + address);
  fs::remove_all(folder);
}
}  // namespace
