#pragma once
// Who plays: an id and a name. There is no signing out, and who signs in again keeps the id.
//   if (isSignedIn()) ... else signal<PopupLogin_Signal>().dispatch({[this](LoginStatus status) { ... }});
#include "game/services/service.h"
#include "game/ui/scene_screens.h"

namespace Game {

enum class LoginStatus : std::int32_t { WAITING, SUCCESSFULLY, FAILED };
using LoginCallback = std::function<void(LoginStatus)>;

bool isSignedIn();
std::string userId();  // "" before
std::string userName();
std::string userSecret();  // proves to the server that the id is ours; never shown, never logged

// Where the ids and names come from. A desktop has no account that could tell them, so the player gives a name, and the id
// is one of this machine. Whoever has an account puts itself in.
struct Account {
  std::string id, name;
};
struct AccountProvider {
  static AccountProvider& Instance() { return Runtime::current().state<AccountProvider>(); }
  using Answer = std::function<void(const Account&)>;  // once; without a name: declined, or failed
  std::function<void(Answer)> SignIn;
  Signal<bool> OnGameHidden;  // its own windows lie over the game, or no longer
  using LinkAnswer = std::function<void(const std::string& link)>;
  std::function<void(LinkAnswer)> FetchAppLink;  // the link that has brought the player; a name has none
  AccountProvider();
};

// Announces how a sign-in gets on. A successful one is stored when it is announced.
struct LoginResultProperties {
  LoginStatus Status = LoginStatus::WAITING;
  bool IsFirst = false;  // the player had no id before
};
struct LoginResultSignal : Signal<LoginResultProperties> {};

class FacebookMgr : public Service<FacebookMgr, &App::FB> {  // the social network
 public:
  void Login(LoginCallback callback);
  bool IsLoggedIn() const { return isSignedIn(); }
  void FetchDeferredAppLinkData();
  void firstFrame() override;

 private:
  LoginCallback m_LoginCallback;
};
class GoogleMgr : public Service<GoogleMgr, &App::Google> {  // the account for games
 public:
  void Login(LoginCallback callback);
};

// ---- The screens that offer it: the first beside the copy on the server and the gift codes, the other where players are
// ranked.
struct LoginPopupProperties {
  LoginCallback Callback;
};
struct LoginPopupSignal : Signal<LoginPopupProperties> {};
struct PopupLogin_Properties {
  LoginCallback calback;
};
struct PopupLogin_Signal : Signal<PopupLogin_Properties> {};

struct ProfileNamePopupProperties {
  std::function<void(const std::string& name)> Done;  // "": the player would rather not
};
struct ProfileNamePopupSignal : Signal<ProfileNamePopupProperties> {};

}  // namespace Game
