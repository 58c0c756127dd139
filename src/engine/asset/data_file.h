#pragma once

#include <memory>
#include <string>

#include "engine/type/object.h"

namespace engine {

struct AssetFile;

/// A file that is used as it is: a text, a table, a script, raw bytes.
class DataFile : public SharedObject {
 public:
  std::string name;
  std::string bytes;

  /// In UTF-8, without the mark that some editors put before a text.
  std::string Text() const;

  static std::shared_ptr<DataFile> Read(const AssetFile& file);
  static void Describe(TypeOf<DataFile>& type);
};

}  // namespace engine
