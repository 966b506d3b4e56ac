/*
 * Converts rewards between text and shared, read-only lines. The readers split a bracketed cell
 * into tag, amount and details; the tag and the caller's forms together decide which kind of line
 * is built, and the To methods later recover that kind from the object's type. The builders make
 * the same kinds from plain values, and RewardLine reads and writes the text form of a single
 * line.
 */
#include "game/tables/reward.h"

namespace Game {

namespace {
// Goes by the object's real type, not by its tag: a Hero line read without HeroForm is a plain
// base line, so ToHero gives null although the tag says Hero. Callers must check the result.
template <class Kind> const Kind* viewAs(const DB_Reward_Model_Base* line) {
  auto* found = dynamic_cast<const Kind*>(line);
  if (!found)
    logOnce(LogLevel::Warning, "a reward of " + std::string(wordOf(line->CurrencyTag)) + " lacks its details: expected " +
                                   std::string(fields::typeName<Kind>()));
  return found;
}
}  // namespace

const DB_Reward_Hero_Model* DB_Reward_Model_Base::ToHero() const { return viewAs<DB_Reward_Hero_Model>(this); }
const DB_Reward_Fragment_Model* DB_Reward_Model_Base::ToFragment() const { return viewAs<DB_Reward_Fragment_Model>(this); }
const DB_Reward_Equipment_Model* DB_Reward_Model_Base::ToEquipment() const {
  return viewAs<DB_Reward_Equipment_Model>(this);
}
const DB_Reward_Special_Ticket_Model* DB_Reward_Model_Base::ToSpecialTicket() const {
  return viewAs<DB_Reward_Special_Ticket_Model>(this);
}
const DB_Reward_Prophecy_Card_Model* DB_Reward_Model_Base::ToProphecyCard() const {
  return viewAs<DB_Reward_Prophecy_Card_Model>(this);
}

template <class Line> static std::shared_ptr<Line> lineOf(EnumCurrency tag, int amount) {
  auto line = std::make_shared<Line>();
  line->CurrencyTag = tag;
  line->Amount = amount;
  return line;
}
template <class Line> static RewardLine ofHero(EnumCurrency tag, std::string_view name, RarityType rarity, int amount) {
  auto line = lineOf<Line>(tag, amount);
  line->Name = name;
  line->RarityType = rarity;
  return line;
}
RewardLine heroReward(std::string_view name, RarityType rarity, int amount) {
  return ofHero<DB_Reward_Hero_Model>(EnumCurrency::Hero, name, rarity, amount);
}
RewardLine fragmentReward(std::string_view hero, RarityType rarity, int amount) {
  return ofHero<DB_Reward_Fragment_Model>(EnumCurrency::Fragment, hero, rarity, amount);
}
RewardLine gearReward(std::string_view itemId, int amount) {
  auto line = lineOf<DB_Reward_Equipment_Model>(EnumCurrency::Equipment, amount);
  line->ItemId = itemId;
  return line;
}
RewardLine cardReward(int prophecyId, int amount) {
  auto line = lineOf<DB_Reward_Prophecy_Card_Model>(EnumCurrency::Prophecy_Card, amount);
  line->ProphecyId = prophecyId;
  return line;
}
RewardLine ticketReward(std::string_view eventHero, int amount) {
  auto line = lineOf<DB_Reward_Special_Ticket_Model>(EnumCurrency::Special_Ticket, amount);
  line->TicketName = eventHero;
  return line;
}

// With HeroForm, [Hero;2;Wolf;Rare] gives Amount 2, Name Wolf and RarityType Rare. A missing part
// throws SheetError through Pieces.
RewardLine readReward(const Cell& cell, char separator, Forms forms) {
  auto parts = cell.bare().split(separator);
  auto tag = parts[0].as<EnumCurrency>();
  int amount = parts[1].as<int>();
  auto made = [&](auto line) {
    line->CurrencyTag = tag;
    line->Amount = amount;
    return RewardLine(std::move(line));
  };
  if (tag == EnumCurrency::Equipment && forms & EquipmentForm) {
    auto line = std::make_shared<DB_Reward_Equipment_Model>();
    // The whole list stays in ItemId, commas included, while the data check gets each id on its
    // own: sword,axe is stored as one text and mentioned as two items.
    line->ItemId = parts[2].text;
    for (auto& item : parts[2].split(',')) item.names("item");  // of several, one is drawn
    return made(line);
  }
  if (tag == EnumCurrency::Fragment && forms & FragmentForm) {
    auto line = std::make_shared<DB_Reward_Fragment_Model>();
    line->Name = parts[2].names("fragment").text;
    line->RarityType = parts[3].as<RarityType>();
    return made(line);
  }
  if (tag == EnumCurrency::Hero && forms & HeroForm) {
    auto line = std::make_shared<DB_Reward_Hero_Model>();
    line->Name = parts[2].names("hero").text;
    line->RarityType = parts[3].as<RarityType>();
    return made(line);
  }
  if (tag == EnumCurrency::Prophecy_Card && forms & CardForm) {
    auto line = std::make_shared<DB_Reward_Prophecy_Card_Model>();
    line->ProphecyId = parts[2].names("card").as<int>();
    return made(line);
  }
  // No form matched, so only tag and amount survive. The warning is for tags that need details and
  // for cells with extra parts; [Gem;50] passes quietly.
  if (tag == EnumCurrency::Hero || tag == EnumCurrency::Fragment || tag == EnumCurrency::Equipment || parts.size() > 2)
    cell.warn("more than this table reads: its details are lost");
  return made(std::make_shared<DB_Reward_Model_Base>());
}
RewardLine readRewardOrNone(const Cell& cell, char separator, Forms forms) {
  return cell.empty() ? RewardLine() : readReward(cell, separator, forms);
}
// With Skip, [Gem;50]||[Gold;5] split at '|' gives two lines. One bad piece throws, and the lines
// read before it are lost.
std::vector<RewardLine> readRewards(const Cell& cell, char items, char separator, Forms forms, Empty empty) {
  std::vector<RewardLine> lines;
  if (cell.text.empty()) cell.warn("no reward");
  for (auto& piece : cell.split(items))
    if (!piece.empty() || empty == Empty::Keep) lines.push_back(readReward(piece, separator, forms));
  return lines;
}
std::vector<DB_Material_Model> readCosts(const Cell& cell, char items, char separator, std::string_view none) {
  std::vector<DB_Material_Model> costs;
  if (cell.text.empty() && !none.empty()) cell.warn("no price");
  for (auto& piece : cell.split(items)) {
    // Compared before brackets and blanks come off, so the word must fill the piece exactly.
    if (piece.empty() || piece.text == none) continue;
    auto parts = piece.bare().split(separator);
    costs.push_back({parts[0].as<EnumCurrency>(), parts[1].as<int>()});
  }
  return costs;
}

// On false, out is as it was, since the reader throws before the assignment. Empty text succeeds
// and gives an empty line.
bool RewardLine::read(std::string_view text, RewardLine& out) {
  try {
    out = readRewardOrNone(Cell(text), ';', AllForms);
    return true;
  } catch (const SheetError&) { return false; }
}
// An empty line becomes empty text, which read turns back into an empty line.
std::string RewardLine::write() const {
  if (!*this) return {};
  return "[" + std::string(wordOf((*this)->CurrencyTag)) + ";" + std::to_string((*this)->Amount) + (*this)->details() + "]";
}

}  // namespace Game
