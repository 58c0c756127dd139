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

// The game's scripts, templates and tables know these names, and nobody tells when one of them is wrong. Who changes one on
// purpose brings the list up to date: build/check/tests/test_game --gtest_filter=Names.* 2> tests/game/names.txt
TEST(Names, StayWhatScriptsAndTemplatesKnow) {
  pelm::RegisterClient();
  const std::string path = tests::Places::Sources() + "/tests/game/names.txt";
  std::ifstream file(path);
  const std::string known = (std::stringstream() << file.rdbuf()).str(), now = NamesNow();
  EXPECT_EQ(now.find('<'), now.npos) << "a name of C++ has become one for scripts";
  if (now == known) return;
  std::fputs(now.c_str(), stderr);
  FAIL() << "names have changed; compare what is written here with " << path;
}

}  // namespace
