#pragma once
// For whoever works on a server (tools/devserver/serve is one): made-up records to send it.
#include "game/tournament/request_server.h"

namespace Game {

class TestServerRequest : public Component {  // in the sandbox the space key sends an invented rank
 public:
  PROPS(TestServerRequest, Component)
  PROP(std::string, address) = "http://127.0.0.1:8080/Korvanth/V2/";
  TournamentRanking_FromServer get;  // the last one that was read
  void frame() override;
  void fetch(const std::string& url);
};

class NewBehaviourScript : public Component {  // the record of a player, for a mode in which players fight each other
 public:
  PROPS(NewBehaviourScript, Component)
  PROP(std::string, address) = "http://127.0.0.1:8080/";
  struct Record {
    std::string userID, userName, country, timeZone, itemData, runeData, skillData, pvpData, flag;
  };
  void send(const Record& record);
};

class TestCompression : public Component {  // holds a place in old scenes
 public:
  PROPS(TestCompression, Component)
};

}  // namespace Game
