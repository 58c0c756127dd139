#pragma once

#include <array>
#include <deque>
#include <vector>

#include "engine/draw/gl/gl_shader.h"
#include "engine/draw/gl/gl_store.h"
#include "engine/draw/gpu.h"

namespace engine {

/// Paints with OpenGL 3.3, in the context that is current when it's made and whenever it's used.
class GlPainter : public Gpu {
 public:
  GlPainter();  // throws std::runtime_error if the context can't do it

  void Paint(const Picture& picture, const Regions& parts, const std::shared_ptr<const Texture>& target,
             Vector2 size) override;
  void Show(Vector2 size) override;

  /// What was painted for the screen, from the lowest row on.
  std::vector<Pixel> ReadScreen() const;

 private:
  /// Something to draw on, and the part of it that is drawn anew.
  struct Sheet {
    GLuint texture;
    Vector2 size;
    Region part;
    size_t depth = 0;        // masks are drawn on sheets of their own, one below the other
    bool is_smooth = false;  // something there has smooth edges
  };
  /// A corner of a shape, in its place: x, y and z are multiplied with w.
  struct Corner {
    Vector4 position;
    Pixel color;
    Vector3 place;  // in the texture, and 1 if that is copied pixel by pixel
  };
  /// What goes to the card in one call: shapes that follow each other and look alike, or anything else.
  struct Draw {
    const Item* item;
    size_t first = 0, count = 0;  // indices
    bool repeats = false;         // the texture
    bool is_opaque = true;        // but for its texture, its mask and its color
  };
  /// What is kept for each depth.
  struct Level {
    std::vector<Corner> corners;
    std::vector<GLuint> indices;
    std::vector<Draw> draws;
    GlVertexArray array;
    GlBuffer corner_buffer, index_buffer;

    GlTexture mask;  // what is drawn here may be seen through it
    Vector2 mask_size{0, 0};
    Region mask_part;
    std::shared_ptr<const Picture> mask_picture;
  };

  void Paint(const Picture& picture, const Sheet& sheet);
  void Begin(const Sheet& sheet);
  void CopySmooth(const Sheet& sheet);
  static void Add(const Item& item, Level& level);
  static bool IsCopied(const std::array<Corner*, 3>& corners, Vector2 size);
  static void Upload(const Level& level);
  void Carry(const Draw& draw, const Sheet& sheet);
  void DrawMesh(const Draw& draw);
  void DrawTriangles(const GlShader& shader, const Draw& draw);
  void PrepareMask(const Item& item, const Sheet& sheet);
  Level& LevelAt(size_t depth);

  GlShader shape_shader_{GlShader::Kind::Shapes}, mesh_shader_{GlShader::Kind::Meshes};
  GlStore store_;
  GlSampler samplers_[2][2];  // smooth, repeats
  GlFramebuffer framebuffer_;
  GlRenderbuffer depth_;
  Vector2 depth_size_{0, 0};
  GlFramebuffer smooth_framebuffer_;  // has several samples of each pixel
  GlRenderbuffer smooth_color_, smooth_depth_;
  Vector2 smooth_size_{0, 0};
  std::deque<Level> levels_;

  GlTexture screen_;
  Vector2 screen_size_{0, 0};
};

}  // namespace engine
