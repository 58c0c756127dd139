/*
 * Builds small trees of named objects and looks them up by slash-separated paths, with one
 * function that answers with a pointer or null and one that throws. The trees come from the
 * fixture's Make, which hangs a new object below the given parent. Rows of paths check the first
 * function, texts of errors the second.
 */
#include "engine/control/find_object.h"

#include <gmock/gmock.h>

#include "tests/support/world.h"

namespace {

using engine::SceneObject;

class FindObject : public tests::World {
 protected:
  // An unexpected success comes back as "found ..." and so fails the comparison with a readable
  // path.
  std::string ErrorFor(const std::string& path) {
    try {
      return "found " + engine::GetObject(path).Path();
    } catch (const engine::NotFound& error) {
      return error.what();
    }
  }
};

TEST_F(FindObject, FollowsPathsThatBeginAnywhere) {
  SceneObject& list = Make("List", &Make("Panel", &Make("Root")));
  // Switched off, so "List/Item" passes it over and finds the second. Numbers count from 1 and
  // include it: [1] is this object, [2] the active one, [3] nobody.
  Make("Item", &list).SetActive(false);
  SceneObject& second = Make("Item", &list);
  SceneObject& icon = Make("Icon", &second);
  // Brackets without a number in them belong to the name.
  SceneObject& odd = Make("Odd[name]", &list);

  struct {
    const char* path;
    SceneObject* found;
  } rows[] = {
      {"List", &list},           {"Panel/List", &list},     {"/Root/Panel/List", &list}, {"List/Item/Icon", &icon},
      {"List/Item", &second},  // the active one
      {"List/Item[2]", &second}, {"List/Item[3]", nullptr}, {"Root/List", nullptr},      {"List/Odd[name]", &odd},
  };
  for (const auto& row : rows) EXPECT_EQ(engine::FindObject(row.path), row.found) << row.path;
  EXPECT_EQ(engine::FindObject("Item[1]"), list.Children()[0]);
}

TEST_F(FindObject, SaysWhatIsNear) {
  SceneObject& panel = Make("UI_Login", &Make("Canvas"));
  Make("Button_Ok", &panel);
  Make("Button_Cancel", &panel);
  EXPECT_EQ(ErrorFor("UI_Login/Buton_Ok"),
            "there is no \"Buton_Ok\" below \"Canvas/UI_Login\"; nearest: \"Button_Ok\"");
  EXPECT_THAT(ErrorFor("UI_Logn/Button_Ok"), testing::StartsWith("there is no \"UI_Logn\"; nearest: \"UI_Login\""));
  EXPECT_EQ(ErrorFor("Button_Ok/Text"), "there is no \"Text\" below \"Canvas/UI_Login/Button_Ok\"");
  EXPECT_EQ(ErrorFor("/"), "an object has to be named");
}

}  // namespace
