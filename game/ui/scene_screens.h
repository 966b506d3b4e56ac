#pragma once
// How a screen meets the scenes that offer it. Whoever wants it dispatches its signal; one line beside its controller says
// what that does, and in which scenes:
//
//   OPENS(ConfirmPopupSignal, ScreenIds::CONFIRM_POPUP, inMenu | inHome)
//   HANDLES(LoadingWindowSignal, inMenu | inHome, [](ScreenFrame& screens, const LoadingWindowProperties& p) { ... })
//
// In other scenes the signal does nothing. docs/screens.md tells the rest.
#include "engine/globals/signal.h"
#include "engine/ui/screens.h"
#include "game/prelude.h"
#include "game/ui/screen_ids.h"

namespace Game {

using Scenes = std::uint16_t;  // a set of them
inline constexpr Scenes inMenu = 1, inHome = 2, inAdventure = 4, inGold = 8, inMaterial = 16, inFragment = 32, inRealm = 64,
                        inTournament = 128, inTutorial = 256, inTest = 512;
inline constexpr Scenes inBattles = 1023 - inMenu - inHome;
Scenes currentScene();  // by the folder of its screens; 0 when it has none

using ScreenRecord = std::shared_ptr<ScreenProperties>;
using OpenScreen = std::function<void(ScreenFrame& screens, std::string_view id, ScreenRecord record)>;

// What the controller of a scene calls once: makes the frame and the listed screens, and answers the signals of this scene
// until the controller ends. `open` replaces the usual way to open a screen.
ScreenFrame& startScreens(Component& controller, const std::vector<std::string>& screens, OpenScreen open = {});

struct PopupHideAllWindow_Signal : Signal<> {};  // on the home scene: closes all windows

// ---- What the macros make.
struct ScreenRoute {
  using Answer = std::function<void(Component& controller, Ref<ScreenFrame> screens, const OpenScreen& open)>;
  ScreenRoute(Scenes scenes, Answer answer);
  Scenes scenes;
  Answer answer;
};
inline ScreenRecord recordOf() { return nullptr; }
template <class P> ScreenRecord recordOf(P properties) { return hold(std::move(properties)); }

template <class... A> void openOnSignal(Signal<A...>& signal, std::string_view id, Component& controller,
                                        Ref<ScreenFrame> screens, const OpenScreen& open) {
  signal.add(&controller, [=](A... properties) { open(*screens, id, recordOf(std::move(properties)...)); });
}
template <class... A, class F>
void handleSignal(Signal<A...>& signal, F handle, Component& controller, Ref<ScreenFrame> screens) {
  signal.add(&controller, [=](A... arguments) { handle(*screens, std::move(arguments)...); });
}

#define OPENS(SignalType, id, scenes)                                                       \
  static const ScreenRoute opens##SignalType##_(                                            \
      scenes, [](Component& controller, Ref<ScreenFrame> screens, const OpenScreen& open) { \
        openOnSignal(signal<SignalType>(), id, controller, screens, open);                  \
      });
#define HANDLES(SignalType, scenes, ...)                                                                                   \
  static const ScreenRoute handles##SignalType##_(scenes,                                                                  \
                                                  [](Component& controller, Ref<ScreenFrame> screens, const OpenScreen&) { \
                                                    handleSignal(signal<SignalType>(), __VA_ARGS__, controller, screens);  \
                                                  });

}  // namespace Game
