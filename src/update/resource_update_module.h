#pragma once

namespace pelm {

/// Brings the client's resources up to date. It can't do so yet.
class ResourceUpdateModule {
 public:
  static inline bool IsIOSSPMode = false;  // a build for a store's review
};

}  // namespace pelm
