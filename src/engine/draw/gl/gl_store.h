#pragma once

#include <memory>
#include <unordered_map>

#include "engine/draw/gl/gl_name.h"
#include "engine/draw/item.h"
#include "engine/material/mesh.h"
#include "engine/material/texture.h"

namespace engine {

/// With all its smaller copies.
GlTexture MakeGlTexture(Vector2 size, const Pixel* pixels = nullptr);

/// What the graphics card keeps of textures and meshes: uploaded when it is first drawn, and again when it has changed.
class GlStore {
 public:
  struct Surface {
    GlVertexArray corners;
    GlBuffer vertices, indices;
    std::vector<std::pair<size_t, GLsizei>> parts;  // where each begins, and its number of indices
    bool repeats = false;                           // its texture
    bool is_opaque = false;                         // all corners are
  };
  const Surface& Find(const std::shared_ptr<const Mesh>& mesh);
  GLuint Find(const std::shared_ptr<const Texture>& texture);

  /// A texture to draw into. It counts as up to date then, whatever it showed before.
  GLuint Lend(const std::shared_ptr<const Texture>& texture);

  /// Lets go what nobody uses any more.
  void Clean();

 private:
  template <class T, class Kept>
  struct Entry {
    std::weak_ptr<const T> owner;
    uint32_t version = 0;
    Kept kept;
  };
  /// The entry of something, and whether it is as it was uploaded.
  template <class T, class Kept>
  static std::pair<Entry<T, Kept>&, bool> Look(std::unordered_map<const T*, Entry<T, Kept>>& all,
                                               const std::shared_ptr<const T>& wanted);

  std::unordered_map<const Mesh*, Entry<Mesh, Surface>> meshes_;
  std::unordered_map<const Texture*, Entry<Texture, GlTexture>> textures_;
};

}  // namespace engine
