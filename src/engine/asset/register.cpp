/*
 * Registers the asset classes DataFile and Template with the type system.
 */
#include "engine/asset/register.h"

#include "engine/asset/data_file.h"
#include "engine/asset/template.h"

namespace engine {

void RegisterAsset() { Type::Register<DataFile, Template>(); }

}  // namespace engine
