#include "text/language_service.h"

#include "engine/base/service.h"

namespace pelm {

LanguageService& LanguageService::Instance() { return engine::The<LanguageService>(); }

}  // namespace pelm
