#pragma once

#include <functional>
#include <memory>

#include "engine/object/behaviour.h"

namespace engine {
class ScrollView;
}

namespace pelm {

class GameObjectPool;

/// On the isle's panel: lends out pointers, and tells when its list scrolls.
class UIIsleCtrl : public engine::Behaviour {
 public:
  engine::SceneObject* GetPointer();
  void ReleasePointer(engine::SceneObject& pointer);

  std::function<void()> CellScrolledAction;

  static void Describe(engine::TypeOf<UIIsleCtrl>& type);

 private:
  void OnCreate() override;

  engine::Ref<engine::SceneObject> _pointerParent, _pointerPrefab;
  engine::Ref<engine::ScrollView> _cellScroll;
  std::shared_ptr<GameObjectPool> pointers_;
};

}  // namespace pelm
