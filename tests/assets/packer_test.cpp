/*
 * Builds a set of sources with planted mistakes, runs the pack program on them and looks for its
 * complaints in the text it prints. The one test goes through rounds of the same cycle: Write
 * changes some sources, Publish runs the program, and the expectations read the answer. Each round
 * starts from the files that the round before has left on disk, so the order of the rounds
 * matters.
 */
#include <gmock/gmock.h>

#include <cstdio>

#include "assets/pack/package_builder.h"
#include "tests/support/bundles.h"
#include "tests/support/places.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using testing::HasSubstr;

/// Runs the program that makes packages, as an author does, on the sources that PackBundles has written.
class Packer : public tests::World {
 protected:
  // The shell's 2>&1 puts error output into the same pipe, so the answer holds both streams.
  std::string Publish() const {
    const std::string command = tests::Places::Program("pack") + " --publish " + sources_ + " " + package_ + " 2>&1";
    FILE* answers = popen(command.c_str(), "r");
    std::string text;
    // The letter is kept as an int, as EOF couldn't be told from the byte 255 in a char.
    for (int letter; (letter = std::fgetc(answers)) != EOF;) text += static_cast<char>(letter);
    pclose(answers);
    return text;
  }

  // The path is relative to the sources, so what PackBundles wrote is reached through "bundles/".
  // A failed ASSERT leaves only this helper, and the test goes on.
  void Write(const std::string& path, const std::string& text) const {
    ASSERT_EQ(engine::WriteFile(sources_ + "/" + path, text), "");
  }

  const std::string sources_ = The<engine::Folders>().data + "/sources";
  const std::string package_ = The<engine::Folders>().data + "/package";
};

TEST_F(Packer, LetsNothingOutThatCantRun) {
  tests::PackBundles({
      {"lua_64/Main.lua", "require 'cjson'\nrequire 'Base.Sea'\nrequire 'Base.Land'\n"},
      {"lua_base_64/Sea.lua", "function ("},
      {"shop/Shop.template.json",
       R"({"Area": {"sizeDelta": [600], "pivott": [0, 0]}, "Image": {"sprite": "icons/Fisch"},
                                      "children": [{"template": "ui/button"}]})"},
      {"shop/Town.scene.json", R"([{"template": "shop/Shop"}])"},
      {"lua_config_client/client.json.bytes", R"({"id": [1], "version": ["1.2.3"]})"},
      {"icons/Fish.PNG", "?"},
      {"icons/Fish.png", "?"},
      {"lua_config_normal/Ships.json", R"({"id": [1, 2], "name": ["Ada"]})"},
      {"lua_config_normal/Crew.json", R"({"id": [1, 2, 1]})"},
      {"lua_panel_64/UI_Tide_Panel.lua", "Panels.Open('UI_Tide_Panel')"},
  });
  // This template lies outside the bundles, among the package's own resources. Shop refers to it
  // as "ui/button", and the second round expects to hear that only a new package can deliver it.
  Write("package/resources/ui/button.template.json", R"({"name": "Button"})");
  Write("server/group.json", R"([{"id": 1, "chanels": []}])");
  Write("server/main/server_list.json",
        R"({"id": 1, "name": "", "version_min": "1.0.0", "version_max": "1.0.O", "servers": []})");
  const std::string answer = Publish();
  for (const char* said : {
           "bundles/lua_64/Main.lua: requires \"Base.Land\", but there is no lua_base_64/land.lua\n",
           "bundles/lua_base_64/Sea.lua:1: ",
           "bundles/shop/Shop.template.json: 2 mistakes\n",
           "Area.sizeDelta: a list of 2 numbers was expected, not [600]\n",
           "Area.pivott: there is no such field; nearest: \"pivot\"",
           "bundles/shop/Town.scene.json: ",
           "\"shop/Shop\" has mistakes itself",
           "Warning: bundles/icons/Fish.PNG: nothing reads it until its ending is in small letters\n",
           "Warning: bundles/lua_config_normal/Ships.json: \"name\" has 1 entries, but \"id\" 2\n",
           "Warning: bundles/lua_config_normal/Crew.json: several rows have the id 1\n",
           "Warning: bundles/lua_panel_64/UI_Tide_Panel.lua: no script requires \"Panel.UI_Tide_Panel\"\n",
           "Warning: server/group.json: clients can't read it\n",
           "Warning: server/main/server_list.json: version_max: \"1.0.O\" is no version\n",
       })
    EXPECT_THAT(answer, HasSubstr(said));
  // Nothing may be published while there are mistakes. The search minds capitals, so "version_max"
  // in a warning doesn't match.
  EXPECT_THAT(answer, testing::Not(HasSubstr("Version")));
  EXPECT_FALSE(engine::IsFolder(pelm::PublishedContent(package_)));

  // Both scripts and the template's fields are mended here, which also frees the Town scene from
  // its complaint. The wrong sprite stays in, and the version range is now upside down; both are
  // reported, yet the version goes out.
  Write("bundles/lua_64/Main.lua", "");
  Write("bundles/lua_base_64/Sea.lua", "");
  Write("bundles/shop/Shop.template.json", R"({"Image": {"sprite": "icons/Fisch"}})");
  Write("server/main/server_list.json",
        R"({"id": 1, "name": "", "version_min": "2.0.0", "version_max": "1.0.0", "servers": []})");
  const std::string second = Publish();
  EXPECT_THAT(second, HasSubstr("server_list.json: version_min is above version_max: nobody may play\n"));
  EXPECT_THAT(second, HasSubstr("there is no Sprite \"icons/Fisch\"; nearest: \"icons/Fish\""));
  EXPECT_THAT(second, HasSubstr("Only a new package brings players this change: resources/ui/button.template.json\n"));
  // The client table says 1.2.3, and publishing raises the last part by one.
  EXPECT_THAT(second, HasSubstr("Version 1.2.4 is on the content server\n"));

  const std::string table = "bundles/lua_config_client/client.json.bytes";
  // The version is now a plain string and no list, so the program finds no entry for it and quotes
  // an empty version.
  Write(table, R"({"id": [1], "version": "2.0.0"})");
  EXPECT_THAT(Publish(), HasSubstr(table + ": \"\" is no version; "));
  ASSERT_EQ(engine::DeleteFile(sources_ + "/" + table), "");
  EXPECT_THAT(Publish(), HasSubstr(table + ": it is missing\n"));
}

}  // namespace
