#include "sdk/talking_data_mgr.h"

#include "engine/base/log.h"

namespace pelm {

void TalkingDataMgr::Init() {
  engine::The<engine::Log>().Warning("[TalkingDataMgr] There is no analytics service yet");
}

}  // namespace pelm
