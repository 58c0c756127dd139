#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/object/object.h"
#include "engine/object/ref.h"
#include "engine/type/callable.h"

namespace engine {
class SceneObject;
}  // namespace engine

namespace pelm {

class UI_FadeInOut_Update;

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
  void CloseUI();  // without calling anybody

  static std::string PrefabName();  // of its panel

  static void Describe(engine::TypeOf<UI_FadeInOut_Manager>& type);

 private:
  struct Request {
    bool to_black;
    float seconds;
    std::function<void()> when_done;
  };
  void Play(Request request);
  void LoadPanel();
  void PanelCreated(engine::SceneObject& panel);

  engine::Ref<UI_FadeInOut_Update> panel_;
  std::optional<int> loading_;  // the request for the panel
  std::optional<Request> waiting_;
};

}  // namespace pelm
