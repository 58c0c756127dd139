#pragma once

namespace pelm {

/// The analytics service. There is none yet.
class TalkingDataMgr {
 public:
  static void Init();
};

}  // namespace pelm
