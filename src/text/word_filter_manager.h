#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "text/filter/fast_filter.h"

namespace pelm {

/// Checks what players write against the forbidden words and the allowed characters, which two tables hold.
class WordFilterManager {
 public:
  static WordFilterManager& Instance();

  bool Initialize();  // false, with a line in the log, if it had to stop; what was read by then counts
  void Release() { filter_ = nullptr; }

  bool HasFilterWord(const std::string& text) const;
  std::string Filter(const std::string& text, const std::string& mask) const;  // with the mask's first character
  bool HasNontext(const std::string& text) const;                              // a character that isn't allowed

 private:
  struct CodeRange {
    uint32_t from, to;
  };

  std::unique_ptr<FastFilter> filter_;
  std::unique_ptr<std::vector<CodeRange>> ranges_;
};

}  // namespace pelm
