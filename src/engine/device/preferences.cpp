/*
 * Keeps settings as a JSON object in memory and writes the whole of it to a file some time after a
 * change. Getters look at memory alone. A change sets a flag and posts a check to the main thread,
 * which posts itself again until the time has come or the program quits. A successful write clears
 * the flag.
 */
#include "engine/device/preferences.h"

#include <cstdio>
#include <utility>

#include "engine/base/clock.h"
#include "engine/base/frame_loop.h"
#include "engine/base/log.h"
#include "engine/base/main_thread.h"
#include "engine/data/format.h"
#include "engine/data/json.h"
#include "engine/device/files.h"

namespace engine {

static Json Load(const std::string& path) {
  const FileContent content = ReadFile(path);
  // Turned into BadJson so that the constructor's one handler also covers a file that can't be
  // read.
  if (!content) throw BadJson(content.error);
  Json entries = ParseJson(content.bytes);
  return entries.is_object() ? entries : throw BadJson("no object");
}

Preferences::Preferences()
    : path_(The<Folders>().data + "/preferences.json"), entries_(std::make_unique<Json>(Json::object())) {
  // Without a file the object stays empty, and there is nothing to warn about.
  if (!IsFile(path_)) return;
  try {
    *entries_ = Load(path_);
  } catch (const BadJson& error) {
    // The client goes on without, and what a person may still mend isn't overwritten.
    const std::string aside = path_ + ".damaged";
    std::rename(path_.c_str(), aside.c_str());
    The<Log>().Warning(
        Format("The preferences are damaged and start anew. The old ones are {0}: {1}", aside, error.what()));
  }
}

Preferences::~Preferences() = default;

bool Preferences::Has(const std::string& key) const { return entries_->contains(key); }

std::string Preferences::GetText(const std::string& key, std::string fallback) const {
  auto found = entries_->find(key);
  // A value of another type counts as missing, so get isn't asked for a text that isn't there.
  return found != entries_->end() && found->is_string() ? found->get<std::string>() : fallback;
}

int Preferences::GetInt(const std::string& key, int fallback) const {
  auto found = entries_->find(key);
  return found != entries_->end() && found->is_number_integer() ? found->get<int>() : fallback;
}

void Preferences::SetText(const std::string& key, std::string text) {
  (*entries_)[key] = std::move(text);
  Changed();
}

void Preferences::SetInt(const std::string& key, int number) {
  (*entries_)[key] = number;
  Changed();
}

void Preferences::Delete(const std::string& key) {
  // Deleting an unknown key causes no write.
  if (entries_->erase(key) > 0) Changed();
}

void Preferences::Changed() {
  // The first change alone starts the wait; later ones join it. Changes at 10.0 and 10.4 seconds
  // go out in one write, at the first check from 11.0 on.
  if (!std::exchange(is_changed_, true)) SaveAt(The<Clock>().UnscaledTime() + 1);
}

void Preferences::SaveAt(double time) {
  The<MainThread>().Post([time] {
    if (The<Clock>().UnscaledTime() >= time || The<FrameLoop>().HasQuit())
      The<Preferences>().Save();
    else
      SaveAt(time);
  });
}

void Preferences::Save() {
  const std::string error = WriteFile(path_, WriteJson(*entries_, true));
  // After a failure the flag stays set, so new changes don't start a second wait beside the retry
  // below.
  is_changed_ = !error.empty();
  if (!is_changed_) return;
  The<Log>().Error(error);
  constexpr double kPatience = 60;  // seconds; quitting doesn't wait for them
  SaveAt(The<Clock>().UnscaledTime() + kPatience);
}

}  // namespace engine
