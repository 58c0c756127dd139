#pragma once

#include <memory>

#include "engine/type/ref.h"

namespace engine {
class RawImage;
class RenderTexture;
}  // namespace engine

namespace pelm {

/// A doll as a panel shows it: its own camera draws it into a texture, which stands on an image.
class DollPicture {
 public:
  explicit DollPicture(int doll) : doll_(doll) {}  // the instance id of its DollControl
  ~DollPicture();
  DollPicture(const DollPicture&) = delete;
  DollPicture& operator=(const DollPicture&) = delete;

  int width = 500, height = 500;  // of a texture that is made later

  void ShowOn(engine::Ref<engine::RawImage> image, bool enable_mask);  // once there is something to see
  engine::RawImage* Image() const { return image_.Get(); }
  void Begin();          // the figure is there
  void See(int layer);   // of the figure
  void Rest(bool rest);  // the camera draws nothing
  void RestUnlessShown();

 private:
  void Bind();

  const int doll_;
  std::shared_ptr<engine::RenderTexture> texture_;
  engine::Ref<engine::RawImage> image_;
  bool is_on_image_ = false;  // stays true when the image is gone
  bool enable_mask_ = true;
};

}  // namespace pelm
