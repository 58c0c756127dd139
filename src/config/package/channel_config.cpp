/*
 * Tells the engine's type system which fields the channel asset has: its list of channels, and for
 * each SpecialChannel the number and the two picture names that ToString also writes out.
 */
#include "config/package/channel_config.h"

#include "engine/data/format.h"
#include "engine/type/type_of.h"

namespace pelm {

std::string ChannelConfig::SpecialChannel::ToString() const {
  return engine::Format("[ID]:{0}[reviewUpdateBgAtals]:{1}[reviewUpdateBgSprite]:{2}", channelID, reviewUpdateBgAtals,
                        reviewUpdateBgSprite);
}

void ChannelConfig::SpecialChannel::Describe(engine::TypeOf<SpecialChannel>& type) {
  type.Field<&SpecialChannel::channelID>()
      .Field<&SpecialChannel::reviewUpdateBgAtals>()
      .Field<&SpecialChannel::reviewUpdateBgSprite>();
}

void ChannelConfig::Describe(engine::TypeOf<ChannelConfig>& type) { type.Field<&ChannelConfig::channels>(); }

}  // namespace pelm
