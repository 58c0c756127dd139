/*
 * Translates the game's names for goods into the shop's, from a map that Parse replaces as a
 * whole.
 */
#include "config/servers/product_config.h"

#include "config/data/json_reading.h"
#include "engine/base/service.h"
#include "engine/data/json.h"
#include "engine/type/type.h"

namespace pelm {

ProductConfig& ProductConfig::Instance() { return engine::The<ProductConfig>(); }

std::string ProductConfig::GetProductId(const std::string& name) const {
  const auto product = products_.find(name);
  // A product written with an empty name counts as missing, so the caller gets the game's name
  // back.
  return product == products_.end() || product->second.empty() ? name : product->second;
}

void ProductConfig::Parse(const engine::Json& document) {
  std::map<std::string, std::string> products;
  // A document that is null passes as a list without products, and it still sets hasSeverConfig.
  if (!document.is_null()) {
    for (const auto& [name, product] : ToObject(document).items()) {
      if (product.is_structured()) throw engine::BadValue("the name of a product was expected for " + name);
      products[name] = Written(product);
    }
  }
  products_ = std::move(products);
  hasSeverConfig = true;
}

}  // namespace pelm
