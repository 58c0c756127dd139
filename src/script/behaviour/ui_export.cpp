/*
 * Describes the export component and, separately, the entries of its list, since each entry is a
 * structure with fields of its own.
 */
#include "script/behaviour/ui_export.h"

#include "engine/object/scene_object.h"
#include "engine/type/type_of.h"

namespace pelm {

void UIExport::ExportInfo::Describe(engine::TypeOf<ExportInfo>& type) {
  type.Field<&ExportInfo::obj>().Field<&ExportInfo::name>().Field<&ExportInfo::type>();
}

void UIExport::Describe(engine::TypeOf<UIExport>& type) {
  type.Field<&UIExport::exportGameobject>().Field<&UIExport::exportPath>();
}

}  // namespace pelm
