#pragma once

namespace pelm {

/// Names the messages that this folder handles.
void RegisterNet();

}  // namespace pelm
