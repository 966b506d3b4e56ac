#include "game/services/sign_in.h"
#include "engine/services.h"
#include "game/save/game_data.h"
#include "game/save/user_data.h"
#include <random>

namespace Game {

static constexpr std::string_view idKey = "UserId", nameKey = "UserName";

bool isSignedIn() { return !userId().empty(); }
std::string userId() { return preferences().text(idKey); }
std::string userName() { return preferences().text(nameKey); }

// Not from the game's own chance, which a save can bring back.
static std::string newId() {
  std::random_device chance;
  std::string id;
  for (int i = 0; i < 32; i++) id += "0123456789abcdef"[chance() % 16];
  return id;
}

void signIn(LoginCallback done) {
  signal<LoginResultSignal>().dispatch({LoginStatus::WAITING});
  signal<ProfileNamePopupSignal>().dispatch({[done](const std::string& name) {
    LoginStatus status = LoginStatus::FAILED;
    if (!name.empty()) {
      if (!isSignedIn()) preferences().set(idKey, newId());
      preferences().set(nameKey, name);
      preferences().flush();
      GameData::Instance()->userDataPrefs = UserDataPrefs{userId(), name};
      status = LoginStatus::SUCCESSFULLY;
    }
    if (done) done(status);
    signal<LoginResultSignal>().dispatch({status});
  }});
}

// ---- The name.
class ProfileNamePopupController : public Popup<ProfileNamePopupProperties> {
 public:
  PROPS(ProfileNamePopupController, ScreenController)
  PROP(Ref<Input>, nameInput);
  PROP(Ref<Button>, confirmButton);
  ACTION(nameChanged, std::string) { confirmButton->interactable = !name().empty(); }
  ACTION(confirm) {
    if (!name().empty()) answer(name());
  }
  void propertiesSet() override {
    nameInput->text = userName();
    confirmButton->interactable = !name().empty();
  }
  void hiding() override { answer(""); }

 private:
  std::string name() const { return std::string(trim(replaceAll(replaceAll(nameInput->text, "<", ""), ">", ""))); }  // it is shown among texts with markup
  void answer(const std::string& name) {
    auto done = std::exchange(properties().Done, {});
    if (!done) return;
    if (isVisible()) close();
    done(name);
  }
};
REGISTER(ProfileNamePopupController)
OPENS(ProfileNamePopupSignal, ScreenIds::PROFILE_NAME_POPUP, inMenu | inHome)

// ---- The question.
template <class P> class LoginScreen : public Popup<P> {
 public:
  PROPS(LoginScreen, ScreenController)
  PROP(Ref<Node>, _google);
  PROP(Ref<Node>, _gamecenter);
  ACTION(games) {
    signIn([self = Ref<LoginScreen>(this), record = this->record_](LoginStatus status) {
      if (self && self->isVisible()) self->close();
      if (auto done = std::exchange(callback(static_cast<P&>(*record)), {})) done(status);
    });
  }
  ACTION(social) { games(); }
  void propertiesSet() override {
    _google->setActive(true);
    _gamecenter->setActive(false);
  }

 private:
  static LoginCallback& callback(LoginPopupProperties& p) { return p.Callback; }
  static LoginCallback& callback(PopupLogin_Properties& p) { return p.calback; }
};
class LoginPopupController : public LoginScreen<LoginPopupProperties> {
 public:
  PROPS(LoginPopupController, LoginScreen<LoginPopupProperties>)
};
class PopupLogin : public LoginScreen<PopupLogin_Properties> {
 public:
  PROPS(PopupLogin, LoginScreen<PopupLogin_Properties>)
};
REGISTER(LoginPopupController)
REGISTER(PopupLogin)
OPENS(LoginPopupSignal, ScreenIds::LOGIN_POPUP, inMenu | inHome)
OPENS(PopupLogin_Signal, ScreenIds::PopupLogin, inHome)

}  // namespace Game
