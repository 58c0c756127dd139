#include <filesystem>
#include <map>
#include <set>

#include "engine/device/files.h"
#include "tests/support/game.h"
#include "tests/support/places.h"

namespace {

using engine::Type;

/// Tests that are scripts themselves: they use the client's classes as a game does, and may wait. Each file in the folder
/// "scripts" fills the table Test with functions.
class InScripts : public tests::Game, public testing::WithParamInterface<std::string> {
 protected:
  InScripts() { StartSampleGame(); }
};

constexpr const char* kTools = R"(
  Test = {}

  --- A new object with these components, which follow it as results. On a panel with: New(Panel(), ...)
  function New(parent, ...)
    local object = parent and parent:AddChild('Thing') or Engine.Scenes.Create('Thing')
    local components = {}
    for i, name in ipairs({...}) do components[i] = object:Get(name) or object:Add(name) end
    return object, unpack(components)
  end
  function Panel() return Engine.Scenes.Find('UICanvas/GUIRoot') end

  function Expect(value, wanted)
    local is_near = type(value) == 'number' and type(wanted) == 'number' and math.abs(value - wanted) < 0.01
    if not is_near and value ~= wanted then error(tostring(value) .. ' instead of ' .. tostring(wanted), 2) end
  end

  function RunTests()
    local names = {}
    for name in pairs(Test) do names[#names + 1] = name end
    table.sort(names)
    for _, name in ipairs(names) do
      local is_fine, problem = xpcall(Test[name], debug.traceback)
      if not is_fine then Debug.LogError(name .. ': ' .. problem) end
    end
    are_done = true
  end
)";

TEST_P(InScripts, TheClassesWork) {
  pelm::LuaManager& scripts = Scripts();
  scripts.DoString(kTools);
  scripts.DoString(engine::ReadFile(GetParam()).bytes);
  scripts.DoString("WrapLuaCoroutine(RunTests)() function AreDone() return are_done == true end");
  WaitUntil([&] {  // some wait for what other threads unpack
    Frames(1, 0.02f);
    return scripts.CallFunction("AreDone")[0].As<bool>();
  });
}

std::vector<std::string> Files() {
  std::vector<std::string> files;
  for (const auto& file : std::filesystem::directory_iterator(tests::Places::Sources() + "/tests/game/scripts"))
    files.push_back(file.path());
  std::ranges::sort(files);
  return files;
}
INSTANTIATE_TEST_SUITE_P(All, InScripts, testing::ValuesIn(Files()), [](const auto& info) {
  return std::filesystem::path(info.param).stem().string();
});

// ---- Every class is used by a script

/// The words of the sample's scripts and of those in tests.
struct Words {
  std::set<std::string> all, members;  // the latter after a point or a colon

  void Add(const std::string& text) {
    const auto is_letter = [](char sign) { return std::isalnum(static_cast<unsigned char>(sign)) || sign == '_'; };
    for (size_t begin = 0, end; begin < text.size(); begin = end + 1) {
      for (end = begin; end < text.size() && is_letter(text[end]);) ++end;
      const std::string word = text.substr(begin, end - begin);
      if (begin > 0 && (text[begin - 1] == '.' || text[begin - 1] == ':')) members.insert(word);
      if (text.compare(end, 2, "\":") != 0) all.insert(word);  // that would be a component in a template
    }
  }
  /// Only what stands in quotes there.
  void AddFromCode(const std::string& code) {
    for (size_t begin = 0; (begin = code.find('"', begin)) != code.npos;) {
      const bool is_raw = begin > 0 && code[begin - 1] == 'R';
      size_t end = code.find(is_raw ? ")\"" : "\"", begin + 1);
      while (!is_raw && end != code.npos && code[end - 1] == '\\') end = code.find('"', end + 1);
      if (end == code.npos) return;
      Add(code.substr(begin + 1, end - begin - 1));
      begin = end + (is_raw ? 2 : 1);
    }
  }

  Words() {
    for (const std::string& folder : {tests::Places::Sources() + "/tests", tests::Places::Sample()}) {
      for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() == ".lua") Add(engine::ReadFile(file.path()).bytes);
        if (file.path().extension() == ".cpp") AddFromCode(engine::ReadFile(file.path()).bytes);
      }
    }
  }
};

std::set<std::string> MembersOf(const Type& type) {
  std::set<std::string> names;
  for (const auto& field : type.Fields()) names.insert(field.name);
  for (const auto& method : type.Methods()) names.insert(method.name);
  return names;
}

TEST(ScriptClasses, AreAllUsedByScripts) {
  pelm::RegisterClient();
  Words words;
  std::map<std::string, int> owners;  // of each member
  for (const Type* type : Type::Registered()) {
    for (const std::string& member : MembersOf(*type)) ++owners[member];
  }
  words.all.insert("Config");  // a record that nobody hands out
  // Scripts needn't name what they are given: what only it has tells as much.
  const auto is_used = [&](const Type& type) {
    return words.all.contains(type.Name()) || std::ranges::any_of(MembersOf(type), [&](const std::string& member) {
             return owners[member] == 1 && words.members.contains(member);
           });
  };
  std::string unused;
  for (const Type* type : Type::Registered()) {
    const auto is_used_kind = [&](const Type* kind) { return kind->Is(*type) && is_used(*kind); };
    if (type->IsForScripts() && std::ranges::none_of(Type::Registered(), is_used_kind)) unused += type->Name() + "\n";
  }
  EXPECT_EQ(unused, "") << "write a test for them in tests/game/scripts";
}

}  // namespace
