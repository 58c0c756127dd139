#include "update/register.h"

#include "engine/type/type_of.h"
#include "update/file_cache_manager.h"

namespace pelm {

void RegisterUpdate() { engine::Type::Register<FileCacheManager>(); }

}  // namespace pelm
