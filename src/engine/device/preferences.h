#pragma once

#include <memory>
#include <string>

#include "engine/data/json_forward.h"

namespace engine {

/// What the client remembers from run to run: texts and whole numbers by key. They are saved by themselves, a second
/// after a change and when the program quits. If the disk is full, that is tried again.
class Preferences {
 public:
  Preferences();  // reads what the last run left in the data folder
  ~Preferences();

  bool Has(const std::string& key) const;
  /// The fallback if there is no such key, or if it holds the other kind.
  std::string GetText(const std::string& key, std::string fallback = "") const;
  int GetInt(const std::string& key, int fallback = 0) const;

  void SetText(const std::string& key, std::string text);
  void SetInt(const std::string& key, int number);
  void Delete(const std::string& key);

 private:
  void Changed();
  static void SaveAt(double time);
  void Save();

  const std::string path_;
  std::unique_ptr<Json> entries_;
  bool is_changed_ = false;
};

}  // namespace engine
