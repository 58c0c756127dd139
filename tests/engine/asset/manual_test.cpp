#include "engine/asset/template.h"
#include "engine/material/image_file.h"
#include "engine/material/sprite.h"
#include "engine/register.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/graphics/text.h"
#include "tests/support/world.h"

namespace {

using engine::The;

class LoginPanel : public engine::Behaviour {
 public:
  engine::Ref<engine::InputField> account;
  std::shared_ptr<engine::Sprite> background;
  bool has_logged_in = false;

  void LogIn() { has_logged_in = true; }
  static void Describe(engine::TypeOf<LoginPanel>& type) {
    type.Field<&LoginPanel::account>()
        .Field<&LoginPanel::background>()
        .Method<&LoginPanel::LogIn>();
  }
};

class Manual : public tests::World {};

TEST_F(Manual, ShowsATemplateThatWorks) {
  std::string text = engine::ReadFile(SAMPLE_FOLDER "/../docs/templates.md").bytes;
  size_t begin = text.find("```json\n") + 8;
  files["ui/login.template.json"] = text.substr(begin, text.find("```", begin) - begin);
  files["ui/input_field.template.json"] = R"({ "Area": {}, "Text": {}, "InputField": {} })";
  files["ui/button.template.json"] = R"({ "Area": {}, "Button": {}, "children": [{ "name": "Label", "Text": {} }] })";
  files["ui/window.png"] = files["pictures/harbour.png"] = engine::WritePng(engine::Texture(8, 4));

  engine::RegisterEngine();
  engine::Type::Register<LoginPanel>();
  auto login = The<engine::Resources>().Load<engine::Template>("ui/login");
  ASSERT_TRUE(login);
  engine::SceneObject& panel = login->Copy();
  engine::SceneObject& ok = *panel.Find("Window/Ok");
  EXPECT_EQ(ok.Find("Label")->Get<engine::Text>()->GetText(), "Set sail");
  EXPECT_TRUE(panel.Get<LoginPanel>()->account);
  EXPECT_EQ(panel.Get<LoginPanel>()->background->name, "harbour");
  ok.Get<engine::Button>()->Click();
  EXPECT_TRUE(panel.Get<LoginPanel>()->has_logged_in);
}

}  // namespace
