#pragma once

#include <vector>

#include "engine/input/pointer.h"
#include "engine/object/behaviour.h"

namespace engine {
class Control;
}

namespace pelm {

/// A tab: the image on its object shows whether it is the current one, and its page is seen while it is.
class TabItem : public engine::Behaviour, public engine::SelectHandler {
 public:
  engine::Color NormalColor{0, 0, 0, 0}, SelectedColor{0, 0, 0, 0};
  engine::Ref<engine::SceneObject> TabPage;
  int index = 0;  // among the tabs of its navigator

  void BeSelect() { Show(SelectedColor, true); }
  void DeSelect() { Show(NormalColor, false); }
  void OnSelect(bool selected) override;

  static void Describe(engine::TypeOf<TabItem>& type);

 private:
  void OnCreate() override;
  void Show(engine::Color color, bool is_current);
};

/// The tabs of a panel. One is current at a time, in the whole client.
class TabNavigator : public engine::Behaviour {
 public:
  std::vector<engine::Ref<engine::Control>> _Selectable;
  engine::Ref<engine::SceneObject> FirstSelect;  // is current when the navigator is created

  static inline engine::Ref<engine::SceneObject> CurrentSelect;
  static void SetSelect(engine::SceneObject* tab);

  static void Describe(engine::TypeOf<TabNavigator>& type);

 private:
  void OnCreate() override;
};

}  // namespace pelm
