#pragma once

#include <string>
#include <vector>

#include "engine/type/object.h"

namespace pelm {

/// An asset of the package: the channels whose builds show a picture of their own while a store reviews them.
class ChannelConfig : public engine::SharedObject {
 public:
  struct SpecialChannel {
    int channelID = 0;
    std::string reviewUpdateBgAtals, reviewUpdateBgSprite;  // the picture

    std::string ToString() const;  // for the log

    static void Describe(engine::TypeOf<SpecialChannel>& type);
  };
  std::vector<SpecialChannel> channels;

  static void Describe(engine::TypeOf<ChannelConfig>& type);
};

}  // namespace pelm
