#include "script/behaviour/ui_export.h"

#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"

namespace pelm {

void UIExport::ExportInfo::Describe(engine::TypeOf<ExportInfo>& type) {
  type.Field("obj", &ExportInfo::obj).Field("name", &ExportInfo::name).Field("type", &ExportInfo::type);
}

void UIExport::Describe(engine::TypeOf<UIExport>& type) {
  type.Field("exportGameobject", &UIExport::exportGameobject).Field("exportPath", &UIExport::exportPath);
}

}  // namespace pelm
