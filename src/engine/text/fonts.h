#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>

#include "engine/base/later.h"

struct _PangoContext;

namespace engine {

/// The fonts of this machine, through Pango. Reading what any text needs takes as long as half a frame, so another
/// thread does it as soon as this is made.
class Fonts {
 public:
  Fonts();

  struct Family {
    std::string names;      // it, and those that step in for the characters that it doesn't have
    float ascent, descent;  // of a line, for a size of 1
  };
  /// The client's own one if the name is empty. The log says once if there is no such family.
  const Family& Find(const std::string& name);

  /// Says once for each script that its characters can't be shown.
  void ReportMissing(char32_t character);

  /// All texts are shaped in this size and zoomed: every new size of a font costs milliseconds and stays in memory.
  static constexpr float kShapedSize = 64;

  _PangoContext* context() { return context_.Get(); }

 private:
  Later<_PangoContext*> context_;  // for good, as this is
  std::map<std::string, Family> families_;
  std::set<int> missing_scripts_;
};

}  // namespace engine
