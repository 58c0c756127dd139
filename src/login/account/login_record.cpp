/*
 * Keeps the list of played servers in memory and stores it under one preference key. GetAll loads
 * it on first use, and Get, Add, Save and Show all go through GetAll, so none of them meets an
 * unloaded list. Add writes the whole list back at once.
 */
#include "login/account/login_record.h"

#include <algorithm>
#include <optional>

#include "config/data/json_reading.h"
#include "config/data/player_prefs_x.h"
#include "config/log/debug_log.h"
#include "engine/data/json.h"

namespace pelm {

static const char* const kKey = "LoginRecord";
static std::optional<std::vector<LoginRecord::Data>> records;

void LoginRecord::Load() {
  // Set before the reading, so that a failure leaves a short or empty list and GetAll doesn't load
  // again.
  records.emplace();
  engine::Guard("Reading where the player has been", [] {  // what was read before an error stays
    const auto stored = PlayerPrefsX::Get<engine::Json>(kKey).value_or(engine::Json::array());
    for (const engine::Json& record : ToList(stored)) {
      records->push_back({ToInt(Member(record, "zone")), ToInt(Member(record, "level"))});
    }
  });
}

void LoginRecord::Save() { PlayerPrefsX::Set(kKey, GetAll()); }

const std::vector<LoginRecord::Data>& LoginRecord::GetAll() {
  if (!records) Load();
  return *records;
}

const LoginRecord::Data* LoginRecord::Get(int zone) {
  const auto found = std::ranges::find(GetAll(), zone, &Data::zone);
  return found == records->end() ? nullptr : &*found;
}

void LoginRecord::Add(Data data) {
  // Get points into records itself, so the distance from data() is the index: 2 for the third
  // entry.
  if (const Data* known = Get(data.zone))
    (*records)[known - records->data()].level = data.level;
  else
    records->push_back(data);
  Save();
}

void LoginRecord::Show() {
  for (const Data& record : GetAll()) DebugLog::LogErrorFormat("zone = {0}, level = {1}", record.zone, record.level);
}

void LoginRecord::Data::Describe(engine::TypeOf<Data>& type) { type.Field<&Data::zone>().Field<&Data::level>(); }

}  // namespace pelm
