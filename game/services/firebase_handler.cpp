/*
 * Builds the events whose form several operations of the handler share: money, maze battles and
 * what is told once a player.
 */
#include "game/services/firebase_handler.h"
#include "game/save/game_data.h"

namespace Game {

void FirebaseHandler::money(Text event, Text location_id, Text product_id, int quantity) {
  // ArrayLogger takes texts only, hence to_string: 250 goes out as "250".
  to().ArrayLogger(event, {Parameter::Location_Id, Parameter::Product_Id, Parameter::Quantity},
                   {location_id, product_id, std::to_string(quantity)});
}
void FirebaseHandler::maze(Text event, int floor_id, int row_id, Text node_id, Text hero_used) {
  to().Logger(event, {{Parameter::Floor_Id, floor_id},
                      {Parameter::Row_Id, row_id},
                      {Parameter::Node_Id, node_id},
                      {Parameter::Hero_Used, hero_used}});
}
void FirebaseHandler::once(bool Prefs::* told, Text event) {
  // exchange returns the old flag and sets it in one step, so a second call sends nothing.
  if (!std::exchange((*player().FirebasePrefs).*told, true)) to().Logger(event);
}

}  // namespace Game
