#pragma once
// What is bought with money. A shop asks for a product by its name, all that the purchase gives comes from here, and whoever
// shows the product listens:
//   App::Iap->Purchase(row.Name);            the price beside the button: App::Iap->PriceText(row.Name)
//   signal<IapPurchaseSuccess>().add(this, [this](const DB_Shop_Purchase_Model& row) { if (row.Id == 55) ... });
#include "engine/globals/signal.h"
#include "game/services/service.h"
#include "game/ui/confirm_popup.h"

namespace Game {

struct DB_Shop_Purchase_Model;

// After the purchase is in the records and saved.
struct IapPurchaseSuccess : Signal<const DB_Shop_Purchase_Model&> {};
struct BattlePassPurchaseSuccessSignal : Signal<> {};
struct StarterPackagePurchaseSuccessSignal : Signal<> {};

struct PracticeStorePopupSignal : Signal<ConfirmPopupProperties> {};  // the price stands on the button

class IapController : public Service<IapController, &App::Iap> {
 public:
  // The store is one for practice: it asks the player, says that no money is taken, and hands over the product.
  void Purchase(std::string_view productName);
  std::string PriceText(std::string_view productName) const;

  // The purchase is complete: gives what it holds, counts it, saves. An unknown name fails and changes nothing.
  void EventSuccess(std::string_view productName);

  // One pack and its place in its record, without a purchase: so free packs are claimed.
  void CastleGiftPackage(std::string_view productName, int index);
  void HeroesGiftPackage(std::string_view productName, int index);
  void ElementalGiftPackage(std::string_view productName, int index);
  void PrimitiveGiftPack(std::string_view productName, int id);
  // The same, one for each product. Nobody calls them: whatever is bought goes through EventSuccess, which counts it.
  void CastleGiftPack10(std::string_view productName) { CastleGiftPackage(productName, 0); }
  void CastleGiftPack11(std::string_view productName) { CastleGiftPackage(productName, 0); }
  void CastleGiftPack20(std::string_view productName) { CastleGiftPackage(productName, 1); }
  void CastleGiftPack21(std::string_view productName) { CastleGiftPackage(productName, 1); }
  void CastleGiftPack30(std::string_view productName) { CastleGiftPackage(productName, 2); }
  void CastleGiftPack31(std::string_view productName) { CastleGiftPackage(productName, 2); }
  void HeroesGiftPack10(std::string_view productName) { HeroesGiftPackage(productName, 0); }
  void HeroesGiftPack11(std::string_view productName) { HeroesGiftPackage(productName, 0); }
  void HeroesGiftPack20(std::string_view productName) { HeroesGiftPackage(productName, 1); }
  void HeroesGiftPack21(std::string_view productName) { HeroesGiftPackage(productName, 1); }
  void GemGiftPack10(std::string_view productName);
  void GemGiftPack11(std::string_view productName);
  void SuperSalePack(std::string_view productName);
  void PrimitiveHero(std::string_view productName);
  void RovaPackTier2(std::string_view productName);
  void RovaPackTier3(std::string_view productName);
  void RovaPackTier4(std::string_view productName);
  void RovaPackTier5(std::string_view productName);
};

void showProductPrice(Text& label, std::string_view product, bool isSold);  // on a button, which rests once it is sold

}  // namespace Game
