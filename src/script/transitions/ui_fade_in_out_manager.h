#pragma once

#include <functional>
#include <string>

#include "engine/type/callable.h"
#include "script/panels/owned_panel.h"

namespace pelm {

/// Covers the screen with black and uncovers it again, while something changes behind it. It exists from its first use
/// until it is closed.
class UI_FadeInOut_Manager : public engine::SharedObject {
 public:
  static bool IsExist();
  static UI_FadeInOut_Manager& GetInst();

  /// Takes so many seconds and calls both, if given, when they have passed in game time. Until the panel has loaded,
  /// only the latest request waits for it.
  void FadeIn(float duration, engine::Callable luaFunc = {}, std::function<void()> action = {});   // to black
  void FadeOut(float duration, engine::Callable luaFunc = {}, std::function<void()> action = {});  // from black
  void CloseUI();  // without calling anything
  /// Whether the panel is there or still loading. Without it nothing is covered, and nothing is called.
  bool HasPanel() const { return panel_.Get() || panel_.IsComing(); }

  static std::string PrefabName();  // of its panel

  static void Describe(engine::TypeOf<UI_FadeInOut_Manager>& type);

 private:
  void Fade(bool to_black, float seconds, engine::Callable script, std::function<void()> action);

  OwnedPanel panel_{PrefabName()};
};

}  // namespace pelm
