#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>

struct _PangoContext;

namespace engine {

/// The fonts of this machine, through Pango.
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

  _PangoContext* context() const { return context_; }

 private:
  _PangoContext* context_;  // for good, as this is
  std::map<std::string, Family> families_;
  std::set<int> missing_scripts_;
};

}  // namespace engine
