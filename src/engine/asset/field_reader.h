#pragma once

#include <exception>
#include <functional>
#include <string>
#include <vector>

#include "engine/asset/asset_readers.h"
#include "engine/data/json_forward.h"

namespace engine {

/// Sets described fields from the JSON of a file, and gathers what is wrong there, so that one sees all of it at once.
class FieldReader {
 public:
  explicit FieldReader(const AssetFile& file) : file_(file.path), find_asset_(file.find) {}

  /// Texts stand for assets where one is wanted, and for what `find_object` gives where a scene object or a component
  /// is. `self` is as in "engine/type/type.h".
  void Read(const Json& fields, const Type& type, void* self, const std::string& where,
            const NamedObjects::Find& find_object = {});

  /// Makes a call that may find a mistake, and throws it.
  template <class Call>
  void Try(const std::string& where, Call call) {
    Gather(mistakes_, where, call);
  }

  /// Throws all mistakes, if there are any. An asset that is missing is null: it left its field empty, and leaves a
  /// line in the log.
  void Finish() const;

 private:
  template <class Call>
  static void Gather(std::vector<std::string>& list, const std::string& where, Call call) {
    try {
      call();
    } catch (const std::exception& error) {
      list.push_back(where + ": " + error.what());
    }
  }

  std::string file_;
  AssetFinder find_asset_;
  std::vector<std::string> mistakes_, gaps_;
};

}  // namespace engine
