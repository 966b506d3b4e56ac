#pragma once
// Who plays. A profile is a name and an id of this machine; nothing else is asked, and nothing leaves the machine.
//   if (isSignedIn()) ... else signal<PopupLogin_Signal>().dispatch([this](LoginStatus status) { ... });
#include "game/services/service.h"
#include "game/ui/scene_screens.h"

namespace Game {

enum class LoginStatus : std::int32_t { WAITING, SUCCESSFULLY, FAILED };
using LoginCallback = std::function<void(LoginStatus)>;

bool isSignedIn();
std::string userId();    // "" before
std::string userName();
// Asks for a name, and answers once. Who signs in again keeps the id.
void signIn(LoginCallback done);

class FacebookMgr : public Service<FacebookMgr, &App::FB> {
 public:
  bool IsLoggedIn() const { return isSignedIn(); }
};
class GoogleMgr : public Service<GoogleMgr, &App::Google> {};

struct LoginResultProperties {
  LoginStatus Status = LoginStatus::WAITING;
};
struct LoginResultSignal : Signal<LoginResultProperties> {};

// ---- The screens that offer it: the first beside the backup and gift codes, the other where players are ranked.
struct LoginPopupProperties : WindowProperties {
  LoginPopupProperties(LoginCallback callback) : Callback(std::move(callback)) {}
  LoginCallback Callback;
};
struct LoginPopupSignal : Signal<LoginPopupProperties> {};
struct PopupLogin_Properties : WindowProperties {
  PopupLogin_Properties(LoginCallback callback) : calback(std::move(callback)) {}
  LoginCallback calback;
};
struct PopupLogin_Signal : Signal<PopupLogin_Properties> {};

struct ProfileNamePopupProperties : WindowProperties {
  ProfileNamePopupProperties(std::function<void(const std::string& name)> done) : Done(std::move(done)) {}
  std::function<void(const std::string& name)> Done;  // "": the player would rather not
};
struct ProfileNamePopupSignal : Signal<ProfileNamePopupProperties> {};

}  // namespace Game
