#pragma once

#include <nlohmann/json_fwd.hpp>

namespace engine {

/// A JSON value. Objects keep the order of their members, which also means that finding one among thousands takes time.
/// Headers name it with this file; whoever looks into one includes "engine/data/json.h".
using Json = nlohmann::ordered_json;

}  // namespace engine
