#include "update/register.h"

#include "config/files/file_cache_manager.h"
#include "engine/type/type_of.h"

namespace pelm {

void RegisterUpdate() { engine::Type::Register<FileCacheManager>(); }

}  // namespace pelm
