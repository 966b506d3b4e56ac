/*
 * Instantiates the type descriptions that records.h declares extern, and the save root's.
 */
#include "game/save/save_root.h"

namespace engine {

#define X(Record, name) template const Type& typeOf<Game::PrefsV1::Record>();
PLAYER_RECORDS(X)
#undef X
template const Type& typeOf<Game::SaveRootVer0>();

}  // namespace engine
