#pragma once

namespace pelm {

/// Finds forbidden words in what players write. There are no word lists yet.
class WordFilterManager {
 public:
  static WordFilterManager& Instance();
  bool Initialize();  // loads the word lists; false if it can't
  void Release() {}
};

}  // namespace pelm
