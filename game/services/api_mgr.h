#pragma once
// The player's progress on the server: a copy that is fetched, looked at, and taken into play only when the player says so.
//   App::Api->FetchUserData(behindLoading([](eApiStatus status) { if (status == eApiStatus::Successfully) ... }));
// Every call answers Waiting first and then exactly one other status. What went wrong is told to the player here; to the log
// alone when nobody waits for the answer.
#include "game/services/service.h"

namespace Game {

enum class eApiStatus : std::int32_t {
  Waiting,
  Successfully,
  Failed,
  Register  // the server knows no such player
};
using ApiCallback = std::function<void(eApiStatus)>;
ApiCallback behindLoading(ApiCallback then);  // the loading window stands in front until the call has ended

struct User {  // as the server tells it
  std::string id, userID, userName;
  std::string userData;  // the save document
  std::string version;   // of the program that sent it
  int isBlock = 0;
};
struct UserVersion {  // which programs may send
  int id = 0;
  std::string AndroidVersion, IOSVersion;
  bool isOpen = false;
  std::string timeReopen, reason, seasonTimeStart, seasonTimeEnd;
  int currentSeason = 0;
};

class ApiMgr : public Service<ApiMgr, &App::Api> {
 public:
  static constexpr std::string_view endpoint = "Korvanth/SaveUserData.php";
  Game::User User;  // the last one fetched; the game itself has not changed by that

  void FetchUserData(ApiCallback callback);
  void FetchUserDataByID(const std::string& userId, ApiCallback callback);  // plays on as that user
  void SaveUserData(const std::string& userId, const std::string& userName, const std::string& userData,
                    const std::string& version, ApiCallback callback = {});
  void SaveGame(ApiCallback callback = {});  // saves, and sends what was saved

  // Takes `User` into the running game, whose own progress is kept aside. False, and nothing changed, when that is not
  // possible.
  bool LoadUser();
  // Whether the player has ever saved to this user's copy, or gone on from it. Before that nothing may replace it unasked.
  bool IsFollowed() const;
  void Follow();

  void firstFrame() override;

 private:
  void upload(const std::string& userId, const struct ServerRequest& request, const ApiCallback& callback);
};

}  // namespace Game
