/*
 * Builds bundles in memory and reads them back. BundleFile turns a list of names and contents into
 * bytes and opens these again, from memory or from disk; Open wraps such bytes in a shared Bundle,
 * from which assets are loaded by name. Other templates and the scene files find a bundle through
 * its folder or its scenes while somebody holds the pointer, so several tests let go of it and
 * look at what is gone.
 */
#include "engine/asset/bundle.h"

#include <filesystem>

#include "engine/asset/data_file.h"
#include "engine/asset/template.h"
#include "engine/device/files.h"
#include "engine/scene/scene_files.h"
#include "tests/support/world.h"

namespace {

using engine::Bundle;
using engine::BundleFile;
using engine::DataFile;
using engine::Template;
using engine::Type;

class Bundles : public tests::World {};

std::shared_ptr<Bundle> Open(const BundleFile::Content& content) {
  return std::make_shared<Bundle>(BundleFile::FromBytes(BundleFile::Write(content)));
}

TEST_F(Bundles, AreTheSameFromAFileAndFromMemory) {
  std::string noise;
  // The seed is meant to overflow: unsigned arithmetic wraps round. Its top byte makes noise that
  // packing can't shorten.
  for (uint32_t i = 0, seed = 1; i < 100000; ++i)
    noise += static_cast<char>((seed = seed * 1664525 + 1013904223) >> 24);
  const BundleFile::Content content{"maps.bundle.en",
                                    "maps",
                                    true,
                                    {{"empty.txt", ""}, {"a/long.txt", std::string(500000, 'x')}, {"b.bytes", noise}}};
  const std::string bytes = BundleFile::Write(content);
  // The 500000 equal letters have to be packed to almost nothing: the noise alone takes about
  // 100000 bytes, which leaves 2000 for everything else.
  EXPECT_LT(bytes.size(), 102000u);

  const std::string path = engine::The<engine::Folders>().data + "/maps";
  ASSERT_EQ(engine::WriteFile(path, bytes), "");
  for (const BundleFile& bundle : {BundleFile::FromBytes(bytes), BundleFile::Open(path)}) {
    EXPECT_EQ(bundle.Name(), "maps.bundle.en");
    EXPECT_EQ(bundle.Folder(), "maps");
    EXPECT_TRUE(bundle.HoldsScenes());
    std::vector<std::pair<std::string, std::string>> files;
    for (const auto& file : bundle.Files()) files.emplace_back(file.path, bundle.Read(file));
    EXPECT_EQ(files, content.files);
  }
  // A bundle opened from a path still needs the file when something is read. The last file is the
  // noise, far longer than the 200 bytes that remain, so reading it has to throw and not return a
  // shorter text.
  const BundleFile cut = BundleFile::Open(path);
  std::filesystem::resize_file(path, 200);  // somebody does that while it is open
  EXPECT_THROW(cut.Read(cut.Files().back()), std::runtime_error);
}

TEST_F(Bundles, SayWhenTheyAreDamaged) {
  const std::string text = std::string(3000, 'a') + "end";
  const std::string bytes = BundleFile::Write({"notes", "notes", false, {{"a.txt", text}}});
  EXPECT_THROW(BundleFile::Open("/no/such/file"), std::runtime_error);
  // Every shorter beginning, the empty one too, has to be refused on opening, before anything is
  // read from it.
  for (size_t size = 0; size < bytes.size(); ++size) {
    EXPECT_THROW(BundleFile::FromBytes(bytes.substr(0, size)), std::runtime_error) << size;
  }
  int found = 0;
  for (size_t place = 0; place < bytes.size(); ++place) {
    std::string changed = bytes;
    // Flips one bit of one byte. Either something throws, on opening or on reading, or the text
    // comes back unchanged; a wrong text without an exception fails the test.
    changed[place] ^= 0x10;
    try {
      const BundleFile bundle = BundleFile::FromBytes(changed);
      EXPECT_EQ(bundle.Read(bundle.Files().at(0)), text) << place;  // a bit without use
    } catch (const std::exception&) {
      ++found;
    }
  }
  // Some bits may be without use, but more than nine tenths of the changes must be noticed: of 200
  // bytes, at least 181.
  EXPECT_GT(found, static_cast<int>(bytes.size()) * 9 / 10);
}

TEST_F(Bundles, KnowTheirAssetsByNameWhateverTheCase) {
  auto bundle =
      Open({"x", "x", false, {{"Client.json.bytes", "1"}, {"deep/Ship.txt", "2"}, {"Ship.template.json", "{}"}}});
  // An asset goes by its file name without the folder, with or without its last ending:
  // "Client.json.bytes" is also "client.json". Two files are called "ship" here, and the wanted
  // type decides between them.
  struct {
    const char *name, *text;
  } rows[] = {{"client.json", "1"}, {"CLIENT.JSON.BYTES", "1"}, {"ship", "2"}, {"Ship.txt", "2"}};
  for (const auto& row : rows) {
    auto file = bundle->Load<DataFile>(row.name);
    ASSERT_TRUE(file) << row.name;
    EXPECT_EQ(file->Text(), row.text) << row.name;
    EXPECT_EQ(bundle->Load(row.name, Type::Of<DataFile>()), file) << "it is read once";
  }
  EXPECT_TRUE(bundle->Load<Template>("ship"));
  // Neither part of a name, nor a name with its folder, nor a longer one will do.
  for (const char* name : {"shi", "deep/ship", "Ship.txt.old", ""}) EXPECT_FALSE(bundle->Contains(name)) << name;
  EXPECT_EQ(bundle->LoadAll().size(), 3u);
}

TEST_F(Bundles, FindWhatTheirFilesReferTo) {
  // This file has the same folder as the bundle below but isn't in it, so "common/plain" must
  // still be found in the package.
  files["common/plain.template.json"] = R"({"name": "FromThePackage"})";
  auto common = Open({"common.en", "common", false, {{"ui/button.template.json", R"({"name": "Button"})"}}});
  auto panel = Open({"panel", "panel", false, {{"Panel.template.json", R"({"children": [
      {"name": "Ok", "template": "common/ui/button"}, {"name": "Plain", "template": "common/plain"}]})"}}});
  ASSERT_TRUE(panel->Load<Template>("panel"));
  // Loading the panel has loaded the button in the other bundle as well.
  EXPECT_TRUE(common->IsLoaded("button"));

  auto late = Open({"late", "late", false, {{"Late.template.json", R"({"template": "common/ui/button"})"}}});
  // Nobody else holds the bundle, so this destroys it, and a template read from now on can't find
  // the button.
  common.reset();
  EXPECT_FALSE(late->Load<Template>("late"));
  ExpectLogged("there is no Template \"common/ui/button\"");
  EXPECT_TRUE(panel->Load<Template>("panel")) << "what was read stays as it is";
}

TEST_F(Bundles, CanLoadATemplateALittleAtATime) {
  auto bundle =
      Open({"x",
            "x",
            false,
            {{"Ship.template.json", R"({"children": [{"name": "Mast"}, {"name": "Boat", "template": "x/Boat"}]})"},
             {"Boat.template.json", R"({"children": [{"name": "Oar"}]})"},
             {"Wreck.template.json", R"({"children": [{"name": "Hull", "colour": "red"}]})"}}});
  const Type& wanted = Type::Of<Template>();
  EXPECT_TRUE(bundle->LoadMore("ship", wanted));
  EXPECT_FALSE(bundle->IsLoaded("ship")) << "nobody gets half a ship";
  // LoadMore returns true while there is more to do. That it returns false doesn't mean success:
  // IsLoaded tells that.
  while (bundle->LoadMore("ship", wanted)) {
  }
  EXPECT_TRUE(bundle->IsLoaded("ship"));
  EXPECT_TRUE(bundle->Load<Template>("ship")->Copy().Find("Boat/Oar"));

  // The field "colour" is unknown, so the template fails in its last step and isn't kept. The
  // second round therefore starts anew and logs the same mistake.
  for (int i = 0; i < 2; ++i) {  // whoever asks again hears it again
    while (bundle->LoadMore("wreck", wanted)) {
    }
    EXPECT_FALSE(bundle->IsLoaded("wreck"));
    ExpectLogged("x/Wreck.template.json: /Wreck/Hull, colour");
  }
  // One step leaves the template half read; Load then does the rest at once and meets the mistake
  // itself.
  EXPECT_TRUE(bundle->LoadMore("wreck", wanted));
  EXPECT_FALSE(bundle->Load<Template>("wreck")) << "it is finished for whoever needs it at once";
  ExpectLogged("colour");
  EXPECT_FALSE(bundle->LoadMore("whale", wanted));
}

TEST_F(Bundles, BringScenes) {
  auto bundle = Open({"harbour", "harbour", true, {{"Harbour.scene.json", R"([{"name": "Quay"}])"}}});
  ASSERT_TRUE(engine::The<engine::SceneFiles>().Load("Harbour"));
  EXPECT_TRUE(engine::The<engine::Scenes>().FindObject("Quay"));
  // The scene goes with its bundle.
  bundle.reset();
  EXPECT_FALSE(engine::The<engine::SceneFiles>().CanLoad("Harbour"));
}

}  // namespace
