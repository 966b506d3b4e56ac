/*
 * Switches a claim button between its claimable, pending, locked and done looks.
 */
#include "game/ui/claim_button.h"
#include "engine/text/translate.h"
#include "game/ui/atlas_manager.h"

namespace Game {

static void showFace(const ClaimButton& button, std::string_view sprite, float alpha, std::string_view term) {
  button.face.sprite = AtlasManager::Instance().GetBaseButtonIcon(sprite);
  button.face.alpha = alpha;
  button.label.set(translate(term));
}
// Exactly one of the two nodes is active afterwards.
void ClaimButton::show(int status) const {
  claim.setActive(status != Claimed);
  done.setActive(status == Claimed);
  // Claimed takes the second branch too, unseen because its claim node is already off.
  if (status == Claimable) showFace(*this, "on", 1, "Button/claim");
  else showFace(*this, "pending", 0, "Button/in_process");  // words alone
}
void ClaimButton::showLocked() const {
  claim.setActive(true);
  done.setActive(false);
  showFace(*this, "off", 1, "Button/locked");
}

}  // namespace Game
