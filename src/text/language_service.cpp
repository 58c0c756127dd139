#include "text/language_service.h"

#include "engine/base/log.h"
#include "engine/data/format.h"

namespace pelm {

LanguageService& LanguageService::Instance() { return engine::The<LanguageService>(); }

std::string LanguageService::GetFromFile(TextType type, int id) {
  engine::The<engine::Log>().Warning(engine::Format("{0} Localization ID Not Found : {1}", int(type), id));
  return "ERROR_TEXT";
}

}  // namespace pelm
