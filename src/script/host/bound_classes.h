#pragma once

#include <string>
#include <vector>

namespace pelm {

namespace lua {
class Runtime;
}

/// Makes the client's classes known to scripts, each in its module.
void BindClasses(lua::Runtime& runtime);

/// What scripts expect but nobody has registered yet: "LuaFramework.ResourceManager".
std::vector<std::string> MissingClasses();

}  // namespace pelm
