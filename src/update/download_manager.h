#pragma once

#include "framework/facade/manager.h"

namespace pelm {

/// Downloads text files for scripts. It can't do so yet.
class DownloadManager : public Manager {};

}  // namespace pelm
