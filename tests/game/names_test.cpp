#include <gtest/gtest.h>

#include <fstream>
#include <set>
#include <sstream>

#include "engine/type/type.h"
#include "game/register.h"
#include "tests/support/places.h"

namespace {

using engine::Type;

/// A class on each line, with all that scripts and templates can call it by.
std::string NamesNow() {
  std::set<std::string> lines;
  for (const Type* type : Type::Registered()) {
    std::set<std::string> members;
    for (const auto& field : type->Fields()) members.insert(field.name);
    for (const auto& method : type->Methods()) members.insert(method.name + "()");
    for (const auto& field : type->StaticFields()) members.insert("." + field.name);
    for (const auto& method : type->StaticMethods()) members.insert("." + method.name + "()");
    for (const auto& [name, value] : type->Constants()) members.insert("=" + name);
    std::string line = (type->Module().empty() ? "" : type->Module() + ".") + type->Name() + ":";
    for (const std::string& member : members) line += " " + member;
    lines.insert(line);
  }
  std::string all;
  for (const std::string& line : lines) all += line + "\n";
  return all;
}

/// "Text: color font" has the names "Text: color" and "Text: font".
std::set<std::string> NamesIn(const std::string& list) {
  std::set<std::string> names;
  std::istringstream lines(list);
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string type, member;
    words >> type;
    names.insert(type);
    while (words >> member) names.insert(type + " " + member);
  }
  return names;
}

// The game's scripts, templates and tables know these names, and nobody tells when one of them is wrong. Who changes one on
// purpose brings the list up to date: build/check/tests/test_game --gtest_filter=Names.* 2> tests/game/names.txt
TEST(Names, StayWhatScriptsAndTemplatesKnow) {
  pelm::RegisterClient();
  const std::string path = tests::Places::Sources() + "/tests/game/names.txt";
  std::ifstream file(path);
  const std::string known = (std::stringstream() << file.rdbuf()).str(), now = NamesNow();
  EXPECT_EQ(now.find('<'), now.npos) << "a name of C++ has become one for scripts";
  if (known.empty()) {
    std::fputs(now.c_str(), stderr);
    FAIL() << "the list was empty";
  }
  const std::set<std::string> before = NamesIn(known), after = NamesIn(now);
  for (const std::string& name : after) EXPECT_TRUE(before.contains(name)) << "new: " << name;
  for (const std::string& name : before) EXPECT_TRUE(after.contains(name)) << "gone: " << name;
}

}  // namespace
