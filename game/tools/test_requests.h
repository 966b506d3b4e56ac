#pragma once
// For whoever works on a ranking server: while this stands in a scene, the space key sends it an invented rank.
#include "engine/node.h"
#include "game/prelude.h"

namespace Game {

class TestServerRequest : public Component {
 public:
  PROPS(TestServerRequest, Component)
  PROP(std::string, address) = "http://127.0.0.1:8080/Korvanth/V2/";
  std::string get;  // the last ranking that was read
  void frame() override;
  void fetch(const std::string& url);
};

class TestCompression : public Component {  // holds a place in old scenes
 public:
  PROPS(TestCompression, Component)
};

}  // namespace Game
