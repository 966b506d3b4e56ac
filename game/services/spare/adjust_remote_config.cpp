/*
 * Asks the server for two attribution switches and keeps in the preferences those that arrive as
 * numbers.
 */
#include "game/services/spare/adjust_remote_config.h"
#include "engine/platform/platform.h"
#include "engine/types/fields.h"

namespace Game {

void AdjustRemoteConfig::Fetch(Component& owner) {
  // The lambda holds a bare this, so the owner passed to askServer must not outlive the object.
  auto take = [this](const HttpReply& reply) {
    bool fetched = reply.ok() && reply.body != "null" && contained("The attribution's settings", [&] {
                     auto values = fromJson<std::map<std::string, std::string>>(reply.body);
                     auto read = [&](const char* name, const char* key, int& setting) {
                       auto found = values.find(name);
                       if (found != values.end() && readNumber(found->second, setting)) preferences().set(key, setting);
                     };
                     read("isStart", "adjust_start", m_Start);
                     read("isSandbox", "adjust_sandbox", m_Sandbox);
                   });
    // Called after a failure too, with fetched false and the settings as they then stand.
    if (OnFetchSuccess) OnFetchSuccess(fetched, m_Start, m_Sandbox);
  };
  askServer({.path = "Adjust/adjust-remote.php", .query = {{"os", "Android"}, {"packageName", platform().identifier}}}, take,
            &owner);
}

}  // namespace Game
