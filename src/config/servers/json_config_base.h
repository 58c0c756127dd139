#pragma once

#include <string>
#include <string_view>

#include "config/client/or_none.h"
#include "engine/data/json_forward.h"
#include "engine/type/object.h"

namespace pelm {

/// What one of the servers' JSON files says. It is empty until a file is loaded; a file that can't be read changes
/// nothing.
class JsonConfigBase : public engine::SharedObject {
 public:
  /// False, with a line in the log, if it can't be read.
  bool Load(std::string_view bytes);
  bool LoadFile(const std::string& path);

  /// The text that was loaded last. Scripts find more in it than the client reads.
  const OrNone<std::string>& ConfigStr() const { return text_; }

  virtual const char* FileName() const { return "A configuration file"; }  // for the log

  static void Describe(engine::TypeOf<JsonConfigBase>& type);

 protected:
  /// Takes over what the document says, or throws and changes nothing. It is null if the file says so.
  virtual void Parse(const engine::Json& document) = 0;

 private:
  bool LoadAs(const char* name, std::string_view bytes);

  OrNone<std::string> text_;
};

}  // namespace pelm
