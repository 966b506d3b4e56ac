/*
 * Keeps lists of receivers by message number in the state of the run, so that all controllers
 * share one table. Post() works on a copy of a list and checks each receiver against the present
 * one before calling it.
 */
#include "game/combat/spare/message_controller.h"
#include <algorithm>

namespace Game {
REGISTER(MessageController)

namespace {
// The receiver is a plain pointer; the reference beside it tells whether its object still exists.
struct Observer {
  Ref<Object> object;
  MessageReceiver* receiver;
};
struct MessageTable {
  std::map<int, std::vector<Observer>> observers;
};
std::map<int, std::vector<Observer>>& observers() { return Runtime::current().state<MessageTable>().observers; }
}  // namespace

void MessageController::created() {
  BaseBehaviour::created();
  if (auto* battle = runningBattle()) battle->Messager = this;
}
void MessageController::AddObserver(int messageType, MessageReceiver& receiver) {
  auto* object = dynamic_cast<Object*>(&receiver);
  if (!object) fail("only components receive messages");
  auto& list = observers()[messageType];
  // The dead go first, as a new receiver might lie at the address of an old one and be taken for a
  // duplicate.
  std::erase_if(list, [](auto& o) { return !o.object; });
  if (std::none_of(list.begin(), list.end(), [&](auto& o) { return o.receiver == &receiver; }))
    list.push_back({Ref<Object>::lasting(object), &receiver});
}
void MessageController::RemoveObserver(int messageType, MessageReceiver& receiver) {
  auto it = observers().find(messageType);
  if (it != observers().end()) std::erase_if(it->second, [&](auto& o) { return o.receiver == &receiver; });
}
void MessageController::Post(int messageType) {
  auto it = observers().find(messageType);
  if (it == observers().end()) return;
  auto called = it->second;  // they may come and go meanwhile
  for (std::size_t i = called.size(); i-- > 0;) {
    // Looked up anew each time, as a receiver may have removed others or cleared the table. Those
    // added meanwhile are not in the copy and wait for the next Post().
    auto& now = observers()[messageType];
    bool isThere = std::any_of(now.begin(), now.end(), [&](auto& o) { return o.receiver == called[i].receiver; });
    if (isThere && called[i].object) contained("a message", [&] { called[i].receiver->OnMessageReceived(messageType); });
  }
}
void MessageController::ClearMessageTable(int messageType) { observers().erase(messageType); }
void MessageController::ClearMessageTable() { observers().clear(); }

}  // namespace Game
