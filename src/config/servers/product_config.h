#pragma once

#include <map>
#include <string>

#include "config/servers/json_config_base.h"

namespace pelm {

/// The names that the goods of the game have in the shop through which this build sells.
///
///     { "gold_60": "org.example.client.gold60" }
class ProductConfig : public JsonConfigBase {
 public:
  const char* FileName() const override { return "The product configuration"; }

  static ProductConfig& Instance();

  void Clear() { products_.clear(); }
  static inline bool hasSeverConfig = false;  // else a purchase brings the shop's name itself

  /// The name in the game, if the shop has no other.
  std::string GetProductId(const std::string& name) const;

 private:
  void Parse(const engine::Json& document) override;

  std::map<std::string, std::string> products_;
};

}  // namespace pelm
