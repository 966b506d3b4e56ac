// What heroes of matching elements get: all resonances, those of the current team lit.
#include "engine/text/translate.h"
#include "game/heroes/element_controller.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_resonance.h"
#include "game/tables/db_stats.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"
#include "game/ui/transitions.h"

namespace Game {

// One line of the popup; SetData must fill it before it is of use, as it sets icon, colour and
// text together.
class UIResonanceItem : public Component {
 public:
  PROPS(UIResonanceItem, Component)
  PROP(Ref<Image>, _imgIcon);
  PROP(Ref<Text>, _tmpContent);
  PROP(Ref<ListItemTransition>, _transition);
  void SetData(const DB_Resonance_Model& row);
  ListItemTransition& Transition() const { return *_transition; }
};
REGISTER(UIResonanceItem)

void UIResonanceItem::SetData(const DB_Resonance_Model& row) {
  // The same question decides in Hero::AddElementalBonus whether the bonus is given, so a lit line
  // matches what heroes receive.
  bool isActive = ElementController::Instance()->CheckResonanceElement(row.Id);
  ColorName colour = isActive ? ColorName::White : ColorName::Gray;
  _imgIcon->colour = Colours::RGB(colour);
  _imgIcon->sprite = AtlasManager::Instance().GetResonanceIcon(row.StatTag);

  auto& change = row.statModifierModel;
  std::string text = translate("Resonance_Window/" + row.I2Key);
  // Tag is the placeholder inside the translated text. An empty one would be found at every
  // position, and the loop below would insert without end.
  if (!change.Tag.empty()) {
    auto* stat = tables().DB_Stats->Get(row.StatTag);
    std::string gain = (stat ? translate("Stats/" + stat->I2Key) : row.StatTag) +
                       changeText(change.Prefix, change.Value, change.Type, change.Sign);
    if (isActive) gain = coloured(Colours::HEX(ColorName::Lime), gain);
    // Continues behind the inserted text, so a gain that itself contains the tag is not replaced
    // again: found at 5 with a gain of 10 characters, the search goes on at 15.
    for (std::size_t at = 0; (at = text.find(change.Tag, at)) != text.npos; at += gain.size())
      text.replace(at, change.Tag.size(), gain);
  }
  _tmpContent->set(coloured(Colours::HEX(colour), text));
}

class ResonancePopupController : public Popup<> {
 public:
  PROPS(ResonancePopupController, ScreenController)
  PROP(Ref<Node>, _parentContent);
  PROP(PrefabOf<UIResonanceItem>, _resonanceItemDefault);
  // Clears the list first, so that setting the properties again does not double the lines.
  void propertiesSet() override {
    _parentContent->destroyChildren();
    float delay = 0;
    for (auto* row : tables().DB_Resonance->DB_Resonances()) {
      auto& item = _resonanceItemDefault.make(*_parentContent);
      item.SetData(*row);
      // exchange hands over the old delay and stores the next, so the lines start at 0, 0.04, 0.08
      // seconds and so on.
      item.Transition().Animate(std::exchange(delay, delay + 0.04f));
    }
  }
};
REGISTER(ResonancePopupController)

}  // namespace Game
