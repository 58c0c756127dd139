/*
 * Looks up texts by kind and number, reading the file of a kind when it is first asked for and
 * keeping it until Clear(). GetFromFileWithParam fills in the text that GetFromFile finds. Both
 * log a failure and return something that can be shown.
 */
#include "text/language_service.h"

#include "assets/resource_manager.h"
#include "config/data/json_manager.h"
#include "config/log/debug_log.h"
#include "config/visit.h"
#include "engine/base/service.h"
#include "engine/data/format.h"

namespace pelm {

// Indexed by TextType, so the order must match the enum: HINT is 1 and reads "string/hint".
static const char* const kFiles[] = {"string/interface", "string/hint", "string/skill"};

void Describe(engine::TypeOf<TextType>& type) { type.ForScripts().AllConstants(); }

LanguageService& LanguageService::Instance() { return OfVisit<LanguageService>(); }

static std::map<int, std::string> LoadTexts(TextType kind) {
  std::map<int, std::string> texts;
  const auto number = static_cast<size_t>(kind);
  // A kind without a file gets an empty table.
  if (number >= std::size(kFiles)) return texts;
  engine::Guard(kFiles[number], [&] {
    const auto file = ResourceManager::LoadConfigBytes(kFiles[number]);
    if (!file) return;
    ConfigTable table = JsonManager::ParseConfigRows(*file);
    // If an id occurs twice, the later row wins.
    for (const ConfigRow& row : table) texts[row.GetInt("id")] = row.GetText("text");
  });
  return texts;
}

// The reference points into tables_ and holds until Clear(). Loading another kind doesn't disturb
// it, since a map leaves its elements in place.
const std::string& LanguageService::GetFromFile(TextType kind, int id) {
  auto table = tables_.find(kind);
  // An empty result is kept too, so a file that couldn't be loaded isn't tried again at each
  // request.
  if (table == tables_.end()) table = tables_.emplace(kind, LoadTexts(kind)).first;
  if (auto text = table->second.find(id); text != table->second.end()) return text->second;

  // An empty table points to the kind or its file, a filled one to the id.
  if (table->second.empty())
    DebugLog::LogWarningFormat("Localization Type Not Found : {0}", kind);
  else
    DebugLog::LogWarningFormat("{0} Localization ID Not Found : {1}", kind, id);
  // Static, because a reference to it is returned.
  static const std::string missing = "ERROR_TEXT";
  return missing;
}

std::string LanguageService::GetFromFileWithParam(TextType kind, int id, std::span<const engine::Value> values) {
  const std::vector<engine::FormatArgument> arguments(values.begin(), values.end());
  std::string problem;
  std::string text = engine::FormatList(GetFromFile(kind, id), arguments, &problem);
  if (problem.empty()) return text;
  DebugLog::LogErrorFormat("GetFromFileWithParam Error:{0},{1} [{2}]", kind, id, problem);
  return engine::Format("<color=red>GetFromFileWithParam Error:{0},{1}</color>", kind, id);
}

void LanguageService::Describe(engine::TypeOf<LanguageService>& type) {
  type.ForScripts().StaticProperty("Instance", &LanguageService::Instance)
      .Method<&LanguageService::GetFromFile>()
      .Method("GetFromFileWithParam",
              [](LanguageService& self, TextType kind, int id, std::vector<engine::Value> values) {
                // The span only views the vector, which lives until the call returns.
                return self.GetFromFileWithParam(kind, id, values);
              });
}

}  // namespace pelm
