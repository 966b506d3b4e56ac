/*
 * Signs the player in with a local profile: a random id, a name and a secret, stored in the
 * preferences and mirrored in account.json. The login screens and managers all go to
 * AccountProvider's SignIn, which by default asks for a name in a popup. The resulting account
 * passes through take, which stores it, and the outcome goes to the caller's callback and to
 * listeners of LoginResultSignal. An empty account means that the player has declined.
 */
#include "game/services/sign_in.h"
#include "engine/basics/files.h"
#include "engine/globals/time.h"
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include "game/save/game_data.h"
#include "game/save/user_data.h"
#include "game/services/deep_link.h"
#include "game/ui/loading_window.h"
#include <random>

namespace Game {

static constexpr std::string_view idKey = "UserId", nameKey = "UserName", secretKey = "UserSecret";

bool isSignedIn() { return !userId().empty(); }
std::string userId() { return preferences().text(idKey); }
std::string userName() { return preferences().text(nameKey); }

// Not from the game's own chance, which a save can bring back.
static std::string newId() {
  std::random_device chance;
  std::string id;
  // Each digit carries 4 bits, 128 in all; a draw of 171 gives 171 % 16 = 11, the digit b.
  for (int i = 0; i < 32; i++) id += "0123456789abcdef"[chance() % 16];
  return id;
}

// The first call makes the secret and later calls return the same one.
std::string userSecret() {
  if (!preferences().has(secretKey)) preferences().set(secretKey, newId());
  return preferences().text(secretKey);
}

// Lies beside the preferences, too: who has lost those is still signed in, and finds the copy that was kept.
struct KeptAccount {
  std::string id, name, secret;
};
static void keepAccount() {
  auto& folder = Runtime::current().options.profile;
  if (folder.empty()) return;
  std::string file = folder + "/account.json", before;
  KeptAccount kept;
  if (readFile(file, before)) contained(file, [&] { fromJson(before, kept); });
  // The file counts only when the preferences have no id; otherwise they win and the file is
  // rewritten below. A record without a secret is refused, as userSecret would then make up a
  // different one for the old id.
  if (!isSignedIn() && !kept.id.empty() && !kept.secret.empty()) {
    preferences().set(idKey, kept.id);
    preferences().set(nameKey, kept.name);
    preferences().set(secretKey, kept.secret);
  }
  if (!isSignedIn()) return;
  auto text = toJson(KeptAccount{userId(), userName(), userSecret()});
  if (text == before) return;
  if (!replaceFile(file, text)) logWarning(file + " could not be written");
  preferences().flush();  // a secret that is lost with the power would lock the player out
}

// ---- The local profile.
AccountProvider::AccountProvider()
    : SignIn([](Answer answer) {
        signal<LoadingWindowSignal>().dispatch({1});  // it is the player who acts now
        signal<PopupAcceptClick_Signal>().dispatch({false});
        signal<ProfileNamePopupSignal>().dispatch({[answer](const std::string& name) {
          // Who is signed in keeps the id, so a new name renames the player instead of starting
          // another.
          answer(name.empty() ? Account() : Account{isSignedIn() ? userId() : newId(), name});
        }});
      }) {}

// Both are stored, or none.
static LoginResultProperties take(const Account& account) {
  // Has to be read before the id is set, which makes isSignedIn true.
  bool isFirst = !isSignedIn();
  if (account.id.empty() || account.name.empty()) return {LoginStatus::FAILED};
  preferences().set(idKey, account.id);
  preferences().set(nameKey, account.name);
  keepAccount();
  player().userDataPrefs = UserDataPrefs{account.id, account.name};
  return {LoginStatus::SUCCESSFULLY, isFirst};
}
static void announce(LoginResultProperties result) { signal<LoginResultSignal>().dispatch(result); }
static void finish(const Account& account, const LoginCallback& callback) {
  // Stored first, so that the callback and the listeners already find the new id.
  auto result = take(account);
  if (callback) callback(result.Status);
  announce(result);
}

// ---- The services.
void FacebookMgr::firstFrame() {
  keepAccount();
  AccountProvider::Instance().OnGameHidden.add(this, [](bool hidden) { timeScale().stop(TimeScale::Overlay, hidden); });
}
void FacebookMgr::Login(LoginCallback callback) {
  m_LoginCallback = std::move(callback);
  AccountProvider::Instance().SignIn([this](const Account& account) {
    if (!account.id.empty()) announce({LoginStatus::WAITING});
    // The member is emptied before the callback runs, so a callback that logs in again doesn't
    // lose its new one.
    finish(account, std::exchange(m_LoginCallback, {}));
  });
}
void FacebookMgr::FetchDeferredAppLinkData() {
  auto& fetch = AccountProvider::Instance().FetchAppLink;
  if (!fetch) return;
  fetch([](const std::string& link) {
    if (!link.empty()) DeepLinkMgr::Instance()->OnDeepLinkActivated(link);
  });
}
void GoogleMgr::Login(LoginCallback callback) {
  announce({LoginStatus::WAITING});
  AccountProvider::Instance().SignIn([callback](const Account& account) { finish(account, callback); });
}

// ---- The name.
class ProfileNamePopupController : public Popup<ProfileNamePopupProperties> {
 public:
  PROPS(ProfileNamePopupController, ScreenController)
  PROP(Ref<Input>, nameInput);
  PROP(Ref<Button>, confirmButton);
  ACTION(nameChanged, std::string) { confirmButton->interactable = !name().empty(); }
  ACTION(confirm) {
    // Checked here as well, because an empty name tells the receiver that the player declined.
    if (!name().empty()) answer(name());
  }
  void propertiesSet() override {
    nameInput->text = userName();
    confirmButton->interactable = !name().empty();
  }
  void shown() override { selectNode(nameInput->node()); }  // who is asked can type at once
  void hiding() override { answer(""); }

 private:
  std::string name() const {  // it is shown among texts with markup
    // Only the brackets go, not what they enclose: "<b>Ann</b>" becomes "bAnn/b". A name of
    // brackets and spaces alone ends up empty and can't be confirmed.
    return std::string(trim(replaceAll(replaceAll(nameInput->text, "<", ""), ">", "")));
  }
  void answer(const std::string& name) {
    // Done is taken out before close, because hiding answers with an empty name; that second
    // answer then finds nothing to call.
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
  void propertiesSet() override {
    _google->setActive(true);
    _gamecenter->setActive(false);
  }

 protected:
  // The pointer to member lets both popups share this, though their properties name the callback
  // differently.
  LoginCallback takeCallback(LoginCallback P::* member) {  // it is called once at most; testers open these without any
    return this->hasProperties() ? std::exchange(this->properties().*member, {}) : LoginCallback();
  }
};

class LoginPopupController : public LoginScreen<LoginPopupProperties> {
 public:
  PROPS(LoginPopupController, LoginScreen<LoginPopupProperties>)
  ACTION(social) {
    wait([](LoginCallback answer) { App::FB->Login(answer); });
  }
  ACTION(games) {
    wait([](LoginCallback answer) { App::Google->Login(answer); });
  }
  void hiding() override { takeCallback(&LoginPopupProperties::Callback); }  // whoever has left is not told

 private:
  void wait(const std::function<void(LoginCallback)>& login) {
    signal<LoadingWindowSignal>().dispatch({0});
    login([self = Ref<LoginPopupController>(this)](LoginStatus status) {
      signal<LoadingWindowSignal>().dispatch({1});
      // A popup closed in the meantime gets no callback, but the login itself has been stored by
      // then.
      if (!self || !self->isVisible()) return;
      // Taken before close, since hiding throws the callback away.
      auto done = self->takeCallback(&LoginPopupProperties::Callback);
      self->close();
      if (done) done(status);
    });
  }
};
class PopupLogin : public LoginScreen<PopupLogin_Properties> {
 public:
  PROPS(PopupLogin, LoginScreen<PopupLogin_Properties>)
  ACTION(social) { games(); }
  ACTION(games) {
    signal<PopupAcceptClick_Signal>().dispatch({true});
    AccountProvider::Instance().SignIn([self = Ref<PopupLogin>(this)](const Account& account) {
      // The account is taken even if the popup is gone by now; only closing and the callback
      // depend on it.
      auto result = take(account);
      signal<PopupAcceptClick_Signal>().dispatch({false});
      if (self) {
        if (self->isVisible()) self->close();
        if (auto done = self->takeCallback(&PopupLogin_Properties::calback)) done(result.Status);
      }
      // This path goes round finish, so it announces by itself, and only a success; a failure
      // reaches just the callback.
      if (result.Status == LoginStatus::SUCCESSFULLY) announce(result);
    });
  }
};
REGISTER(LoginPopupController)
REGISTER(PopupLogin)
OPENS(LoginPopupSignal, ScreenIds::LOGIN_POPUP, inMenu | inHome)
OPENS(PopupLogin_Signal, ScreenIds::PopupLogin, inHome)

}  // namespace Game
