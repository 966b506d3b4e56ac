#pragma once
// What a screen asks the server: one question at a time. A later one takes the place of the one before, and a screen that
// has closed hears nothing more.
#include "engine/tree/node.h"
#include "game/services/web_server.h"

namespace Game {

class ServerQuestions : public Component {
 public:
  PROPS(ServerQuestions, Component)
  void disabled() override { ++question_; }

 protected:
  void ask(ServerRequest request, std::function<void(const HttpReply&)> answer) {
    if (!isEnabled()) return;
    askServer(
        std::move(request),
        [this, answer = std::move(answer), mine = ++question_](const HttpReply& reply) {
          if (mine == question_) answer(reply);
        },
        this);
  }

 private:
  int question_ = 0;
};

// The record that an answer holds; none when it is garbled.
template <class T> std::optional<T> readAnswer(const std::string& body) {
  T read;
  if (!body.starts_with('{') || !contained("an answer of the server", [&] { fromJson(body, read); })) return {};
  return read;
}

}  // namespace Game
