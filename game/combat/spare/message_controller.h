#pragma once
// Messages by number. The game's parts talk through signals (engine/globals/signal.h); nobody posts here yet.
#include "game/combat/field/base_behaviour.h"
#include <map>

namespace Game {

struct MessageReceiver {
  virtual ~MessageReceiver() = default;
  virtual void OnMessageReceived(int messageType) = 0;
};

enum MessageID : std::int32_t { UNIT_CAST_SKILL = 0, GAME_STAGE_WIN = 100, GAME_STAGE_LOSE = 101, MONSTER_DIEING = 201 };

class MessageController : public BaseBehaviour {
 public:
  PROPS(MessageController, BaseBehaviour)
  // The table is that of the whole run. Receivers are components; those that are gone are passed over.
  void AddObserver(int messageType, MessageReceiver& receiver);
  void RemoveObserver(int messageType, MessageReceiver& receiver);
  void Post(int messageType);  // the last one that came hears it first
  void ClearMessageTable(int messageType);
  void ClearMessageTable();
  void created() override;
};

}  // namespace Game
