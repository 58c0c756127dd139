#pragma once

namespace pelm {

namespace lua {
class Runtime;
}

/// Makes the client's classes known to scripts, each in its module.
void BindClasses(lua::Runtime& runtime);

}  // namespace pelm
