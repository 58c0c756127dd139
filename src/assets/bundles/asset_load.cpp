#include "assets/bundles/asset_load.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/material/sprite.h"

namespace pelm {

using engine::The;

AssetLoad::AssetLoad(std::shared_ptr<LoadedAB> bundle, std::string asset, const engine::Type& wanted)
    : bundle_(std::move(bundle)),
      asset_(std::move(asset)),
      wanted_(wanted),
      start_frame_(The<engine::Clock>().Frame()) {
  if (!bundle_->bundle().Contains(asset_, wanted)) return;
  if (wanted.Is(engine::Type::Of<engine::Sprite>()))
    names_ = bundle_->bundle().Names(wanted);
  else
    names_ = {asset_};
}

bool AssetLoad::IsFor(const LoadedAB& bundle, const std::string& asset, const engine::Type& wanted) const {
  return bundle_.get() == &bundle && asset_ == asset && &wanted_ == &wanted;
}

bool AssetLoad::CanBegin() const { return The<engine::Clock>().Frame() > start_frame_; }

void AssetLoad::Continue() {
  if (bundle_->bundle().LoadMore(names_[next_], wanted_)) return;
  ++next_;
  if (IsRead()) pictures_.emplace();
}

void AssetLoad::OnFinish() const {
  engine::Bundle& bundle = bundle_->bundle();
  const auto asset = bundle.IsLoaded(asset_, wanted_) ? bundle.Load(asset_, wanted_) : nullptr;
  for (const AssetLoadCallBack& callback : callbacks_) {
    engine::Guard("Handing out an asset", [&] { callback(asset); });
  }
}

}  // namespace pelm
