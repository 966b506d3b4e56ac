/*
 * Sends the campaign part of the opening address to the event log: on the first frame, when the
 * controller begins to take events, and for each newly activated address.
 */
#include "game/services/deep_link.h"
#include "game/services/firebase_controller.h"

namespace Game {
REGISTER(DeepLinkMgr)

void DeepLinkMgr::firstFrame() {
  report();
  FirebaseController::Instance()->OnInitialize.add(this, [this] { report(); });  // nothing was taken before
}
void DeepLinkMgr::OnDeepLinkActivated(std::string url) {
  deeplinkURL = std::move(url);
  report();
}
void DeepLinkMgr::report() const {
  auto pieces = split(deeplinkURL, '?');
  // "[none]" has no '?', so it sends nothing.
  if (pieces.size() > 1 && !pieces[1].empty())
    FirebaseController::Instance()->StringLogger(FirebaseKey::Event::Facebook_Source, FirebaseKey::Parameter::Campaign_Id,
                                                 pieces[1]);
}

}  // namespace Game
