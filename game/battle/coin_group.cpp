/*
 * Runs a shown amount of gold from its last target to a new one while the icon swells and shrinks
 * back. firstFrame starts it from the gold the battle already holds.
 */
#include "game/battle/coin_group.h"
#include "game/battle/game_mode_controller.h"
#include "game/battle/gameplay_controller.h"
#include "game/core/string_extensions.h"

namespace Game {
REGISTER(CoinGroup)

void CoinGroup::firstFrame() {
  if (auto* battle = runningBattle()) _score = battle->Gameplay->GetCurrencyInGame(EnumCurrency::Gold);
}
void CoinGroup::SetText(int target) {
  // Otherwise an unfinished count would go on writing to the same text.
  killTweens(*this);
  // Noted even when the node is inactive, so the next count starts from the right number.
  int from = std::exchange(_score, target);
  if (!node().active()) return;
  tween(*this, {.seconds = 0.2f, .loops = 2, .yoyo = true, .step = [icon = _imgIcon.get()](float t) {
                  float scale = lerp(1, 1.25f, t);
                  icon->scale = {scale, scale};
                }});
  tween(*this, {.seconds = _duration, .ease = Ease::Linear, .step = [text = _textCoin.get(), from, target](float t) {
                  text->set(ToCurrencyString(int(from + double(target - from) * double(t))));
                }});
}

}  // namespace Game
