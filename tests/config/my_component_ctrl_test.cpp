#include "config/my_component_ctrl.h"

#include "engine/object/behaviour.h"
#include "tests/support/world.h"

namespace {

using pelm::MyComponentCtrl;

struct Bell : engine::Behaviour {};

class SharedComponents : public tests::World {
 protected:
  static engine::SceneObject* Find(const char* name) { return engine::The<engine::Scenes>().FindObject(name); }
};

TEST_F(SharedComponents, StandOnTheirHostOrOnAnObjectOfThatName) {
  engine::SceneObject& tower = Make("Tower");
  Bell& first = MyComponentCtrl::Attach<Bell>("Bells", false, &tower);
  EXPECT_EQ(&first.object(), &tower);
  EXPECT_EQ(&MyComponentCtrl::Attach<Bell>("Bells", false, &tower), &first);

  Bell& second = MyComponentCtrl::Attach<Bell>("Bells", true, &tower);
  EXPECT_EQ(second.object().Parent(), &tower);
  EXPECT_EQ(&MyComponentCtrl::Attach<Bell>("Bells", true), &second);
  EXPECT_FALSE(MyComponentCtrl::Attach<Bell>("Chimes", true, &tower, false).object().Parent());

  MyComponentCtrl::DestoryObj("Chimes");
  MyComponentCtrl::DestoryObj("Gongs");
  Frames(1);
  EXPECT_FALSE(Find("Chimes"));
  MyComponentCtrl::DestoryObj("Bells");
  Frames(1);
  EXPECT_FALSE(Find("Tower")) << "the first object of that name goes, whatever it is called";
}

TEST_F(SharedComponents, StayWhenScenesChange) {
  engine::Ref<Bell> bell = MyComponentCtrl::Only<Bell>("Bell");
  engine::The<engine::Scenes>().Unload(engine::The<engine::Scenes>().Active());
  EXPECT_EQ(&MyComponentCtrl::Only<Bell>("Bell"), bell.Get());
  MyComponentCtrl::DestoryAllObj();
  Frames(1);
  EXPECT_FALSE(bell);
}

}  // namespace
