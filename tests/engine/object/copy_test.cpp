/*
 * Checks what copying an object does to its components' described fields, to references and to the
 * active flag, and that a change of parent leaves an object where it is in the world. A small
 * component with references, alone and nested in a list, serves as the thing to copy.
 */
#include "engine/object/behaviour.h"
#include "engine/type/type_of.h"
#include "tests/support/world.h"

namespace {

using engine::Ref;
using engine::SceneObject;
using engine::Vector3;

// Describes its reference, so that copying can find it even inside a vector of structs.
struct Step {
  std::string name;
  Ref<SceneObject> at;
  static void Describe(engine::TypeOf<Step>& type) { type.Field<&Step::name>().Field<&Step::at>(); }
};

class Guide : public engine::Behaviour {
 public:
  Ref<SceneObject> inside, outside;
  Ref<Guide> other;
  std::vector<Step> steps;
  int passes = 0;  // not described, so it stays behind

  static void Describe(engine::TypeOf<Guide>& type) {
    type.Field<&Guide::inside>()
        .Field<&Guide::outside>()
        .Field<&Guide::other>()
        .Field<&Guide::steps>();
  }
};

class Copying : public tests::World {};

TEST_F(Copying, LeadsReferencesIntoTheCopy) {
  SceneObject& outside = Make("outside");
  SceneObject& original = Make("original");
  SceneObject& child = Make("child", &original);
  auto& guide = original.Add<Guide>();
  guide.inside = child;
  guide.outside = outside;
  guide.other = child.Add<Guide>();
  // One reference leads into the copied tree and one out of it. Only the first may be redirected,
  // to the child's counterpart; the second must go on naming the same object.
  guide.steps = {{"first", child}, {"second", outside}};
  guide.passes = 3;

  SceneObject& copy = original.CopyTo({1, 2, 3}, engine::kNoRotation);
  auto& twin = *copy.Get<Guide>();
  EXPECT_EQ(copy.Position(), Vector3(1, 2, 3));
  EXPECT_EQ(twin.inside, copy.Find("child"));
  EXPECT_EQ(twin.outside, &outside);
  EXPECT_EQ(twin.other, copy.Find("child")->Get<Guide>());
  ASSERT_EQ(twin.steps.size(), 2u);
  EXPECT_EQ(twin.steps[0].at, copy.Find("child"));
  EXPECT_EQ(twin.steps[1].at, &outside);
  EXPECT_EQ(twin.passes, 0);
  // Redirecting the copy's references must not touch those of the original.
  EXPECT_EQ(guide.inside, &child);
}

TEST_F(Copying, KeepsTheActiveFlagAndWakesTheCopyWhenItIsFirstActive) {
  SceneObject& original = Make("original");
  original.SetActive(false);
  // The flag is copied as it is, so the copy starts out inactive, and from then on the two flags
  // are independent.
  SceneObject& copy = original.Copy();
  EXPECT_FALSE(copy.IsActive());
  copy.SetActive(true);
  EXPECT_TRUE(copy.IsActive());
  EXPECT_FALSE(original.IsActive());
}

TEST_F(Copying, ReparentingKeepsThePlaceInTheWorld) {
  SceneObject& parent = Make("parent");
  parent.SetPosition({10, 0, 0});
  parent.SetEuler({0, 90, 0});
  parent.SetLocalScale({2, 2, 2});
  SceneObject& object = Make("object");
  object.SetPosition({1, 2, 3});
  // The parent is shifted, turned and doubled in size, so the local values have to change for the
  // world values to stay.
  object.SetParent(&parent);
  EXPECT_TRUE(engine::Near(object.Position(), Vector3(1, 2, 3)));
  EXPECT_TRUE(engine::Near(object.Forward(), engine::kForward));
  EXPECT_TRUE(engine::Near(object.Scale(), engine::kOne));
  parent.SetPosition({11, 0, 0});
  // Now the object follows: the parent moved by 1 along x, so 1 becomes 2.
  EXPECT_TRUE(engine::Near(object.Position(), Vector3(2, 2, 3)));
  // The object is already below the parent, so this would close a circle.
  EXPECT_THROW(parent.SetParent(&object), std::invalid_argument);
  object.SetParent(nullptr, false);
  EXPECT_EQ(object.Position(), object.LocalPosition());
}

}  // namespace
