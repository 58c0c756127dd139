/*
 * Loads the first JSON example of the template manual as a real template and clicks its close
 * button, so that the manual can't show something that doesn't work.
 */
#include "engine/asset/template.h"
#include "engine/register.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "tests/support/places.h"
#include "tests/support/world.h"

namespace {

using engine::The;

class Manual : public tests::World {};

TEST_F(Manual, ShowsATemplateThatWorks) {
  The<engine::Folders>().package = tests::Places::Sample() + "/package";
  const std::string text = engine::ReadFile(tests::Places::Sources() + "/docs/templates.md").bytes;
  // The 8 is the length of the opening fence with its line break, so begin is where the JSON
  // starts.
  const size_t begin = text.find("```json\n") + 8;
  files["quay.template.json"] = text.substr(begin, text.find("```", begin) - begin);

  engine::RegisterEngine();
  auto quay = The<engine::Resources>().Load<engine::Template>("quay");
  ASSERT_TRUE(quay);
  engine::SceneObject& panel = quay->Copy();
  engine::SceneObject& close = *panel.Find("Window/Close");
  EXPECT_EQ(close.Find("Label")->Get<engine::Text>()->GetText(), "Close");
  close.Get<engine::Button>()->Click();
  EXPECT_FALSE(panel.IsActive());
}

}  // namespace
