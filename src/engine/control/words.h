#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/type/value.h"

namespace engine {

/// The words of a command line. "Quoted ones" may hold blanks; within them \" is a quote.
class Words {
 public:
  explicit Words(std::string_view line);  // throws BadValue if a quote isn't closed

  size_t Count() const { return words_.size(); }
  const std::string& operator[](size_t index) const { return words_.at(index).text; }

  float Number(size_t index) const;                   // throws BadValue if it isn't one
  float Number(size_t index, float otherwise) const;  // the same, if there is such a word
  std::string From(size_t index) const;               // all the rest as one text

  /// 12, true, none or [1, 2] as what it says; everything else, and what was quoted, as text.
  Value AsValue(size_t index) const;

 private:
  struct Word {
    std::string text;
    bool is_quoted = false;
  };
  std::vector<Word> words_;
};

}  // namespace engine
