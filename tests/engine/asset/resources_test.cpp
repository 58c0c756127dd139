/*
 * Loads resources by path without their endings, mostly from the fixture's files, once from an
 * added source and once from a package on disk. What was loaded is shared while somebody holds it,
 * which is why the tests keep or drop pointers before they load again.
 */
#include "engine/asset/resources.h"

#include "engine/asset/data_file.h"
#include "engine/asset/template.h"
#include "engine/device/files.h"
#include "tests/support/world.h"

namespace {

using engine::DataFile;
using engine::Resources;
using engine::Template;
using engine::The;

class ResourceFiles : public tests::World {
 protected:
  Resources& resources = The<Resources>();
};

TEST_F(ResourceFiles, AreSharedWhileSomeoneHoldsThem) {
  // The three bytes in front are the UTF-8 byte order mark, which Text() leaves out.
  files["note.txt"] = "\xEF\xBB\xBFone";
  auto note = resources.Load<DataFile>("note");
  ASSERT_TRUE(note);
  EXPECT_EQ(note->Text(), "one");
  files["note.txt"] = "two";
  EXPECT_EQ(resources.Load<DataFile>("note"), note);
  EXPECT_EQ(resources.Load("note", engine::Type::Of<engine::SharedObject>()), note);
  // This was the last pointer, so the next Load reads the changed file.
  note.reset();
  EXPECT_EQ(resources.Load<DataFile>("note")->Text(), "two");
}

TEST_F(ResourceFiles, ComeInTheOrderOfTheirNamesAndOnlyOfTheWantedType) {
  // "pages.txt" counts as the asset "pages" itself and comes first in LoadAll, but List leaves it
  // out. Folders below, unknown endings and other types are skipped.
  files = {{"pages/b_2.txt", "2"},  {"pages/a_1.json", "1"}, {"pages/c.template.json", "{}"},
           {"pages/old/d.txt", ""}, {"pages.txt", "0"},      {"pages/e.unknown", ""}};
  std::string names;
  for (const auto& page : resources.LoadAll<DataFile>("pages")) names += page->name + page->Text() + " ";
  EXPECT_EQ(names, "pages0 a_11 b_22 ");
  EXPECT_EQ(resources.List("pages", engine::Type::Of<DataFile>()),
            (std::vector<std::string>{"pages/a_1", "pages/b_2"}));
  ASSERT_EQ(resources.LoadAll<Template>("pages").size(), 1u);
  // A template that doesn't name its object gets the name of its file.
  EXPECT_EQ(resources.LoadAll<Template>("pages")[0]->object().name, "c");
}

TEST_F(ResourceFiles, AreAskedOfTheLatestSourceFirst) {
  files = {{"a.txt", "old a"}, {"b.txt", "old b"}};
  // Held on purpose: without the new source, the next Load of "a" would give this one again.
  auto old = resources.Load<DataFile>("a");
  // A source is a function that reads a path and one that lists a folder. Where the first returns
  // nullopt, as for "b.txt", the older source is asked.
  resources.AddSource(
      {[](const std::string& path) { return path == "a.txt" ? std::optional<std::string>("new a") : std::nullopt; },
       [](const std::string&) { return std::vector<std::string>{"a.txt"}; }});
  EXPECT_EQ(resources.Load<DataFile>("a")->Text(), "new a");
  EXPECT_EQ(resources.Load<DataFile>("b")->Text(), "old b");
}

TEST_F(ResourceFiles, LieInThePackageAndNowhereElse) {
  const std::string package = The<engine::Folders>().data + "/package";
  ASSERT_EQ(engine::WriteFile(package + "/resources/text/hello.txt", "hello"), "");
  ASSERT_EQ(engine::WriteFile(package + "/secret.txt", "secret"), "");
  engine::Replaced<engine::Folders> folders;
  folders->package = package;
  EXPECT_EQ(resources.Load<DataFile>("text/hello")->Text(), "hello");
  EXPECT_EQ(resources.LoadAll<DataFile>("text").size(), 1u);
  // The file exists beside the resources folder, but a path mustn't lead out of it.
  EXPECT_FALSE(resources.Load<DataFile>("../secret"));
  ExpectLogged("there is no DataFile \"../secret\"");
}

TEST_F(ResourceFiles, SayWhatIsBroken) {
  files["broken.template.json"] = "{\n  \"name\" \"x\"\n}";
  EXPECT_FALSE(resources.Load<Template>("broken"));
  ExpectLogged("broken.template.json: line 2, column");
}

}  // namespace
