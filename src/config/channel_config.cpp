/*
 * Registers the list of channels and the fields of a channel under fixed names, and writes a
 * channel as one line of text.
 */
#include "config/channel_config.h"

#include "engine/data/format.h"
#include "engine/type/type_of.h"

namespace pelm {

std::string ChannelConfig::SpecialChannel::ToString() const {
  return engine::Format("[ID]:{0}[reviewUpdateBgAtals]:{1}[reviewUpdateBgSprite]:{2}", channelID, reviewUpdateBgAtals,
                        reviewUpdateBgSprite);
}

void ChannelConfig::SpecialChannel::Describe(engine::TypeOf<SpecialChannel>& type) {
  // The names are given as text, so they stay the same when a member is renamed.
  type.Field("channelID", &SpecialChannel::channelID)
      .Field("reviewUpdateBgAtals", &SpecialChannel::reviewUpdateBgAtals)
      .Field("reviewUpdateBgSprite", &SpecialChannel::reviewUpdateBgSprite);
}

void ChannelConfig::Describe(engine::TypeOf<ChannelConfig>& type) { type.Field("channels", &ChannelConfig::channels); }

}  // namespace pelm
