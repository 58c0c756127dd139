/*
 * Paints pictures with OpenGL into textures, of which the screen is one, and copies the screen
 * into the window. The public Paint splits the work into regions and passes each to the private
 * one as a sheet. That gathers the items that touch the sheet into draws, uploads their corners
 * together and carries the draws out in order. A mask is a picture painted the same way on a sheet
 * one depth further down, so Paint, Carry and PrepareMask call each other in a circle. Begin has
 * to run whenever another sheet is drawn on.
 */
#include "engine/draw/gl/gl_painter.h"

#include <cstddef>
#include <stdexcept>

#include "engine/draw/cpu/slope.h"
#include "engine/material/mipmaps.h"

namespace engine {

GlPainter::GlPainter()
    : framebuffer_(Make<GlFramebuffer>(glGenFramebuffers)),
      depth_(Make<GlRenderbuffer>(glGenRenderbuffers)),
      smooth_framebuffer_(Make<GlFramebuffer>(glGenFramebuffers)),
      smooth_color_(Make<GlRenderbuffer>(glGenRenderbuffers)),
      smooth_depth_(Make<GlRenderbuffer>(glGenRenderbuffers)) {
  // Reading an error also clears it. An old one left standing would make the first Paint throw.
  glGetError();  // what others left
  for (int smooth : {0, 1}) {
    for (int repeats : {0, 1}) {
      // A sampler overrules the texture's own settings while it is bound to the same unit, so one
      // texture can be drawn in all four ways.
      GlSampler& sampler = samplers_[smooth][repeats] = Make<GlSampler>(glGenSamplers);
      glSamplerParameteri(sampler, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
      glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER,
                          smooth ? GL_LINEAR_MIPMAP_NEAREST : GL_NEAREST_MIPMAP_NEAREST);
      for (GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) {
        glSamplerParameteri(sampler, axis, repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
      }
    }
  }
}

/// Each part takes a pass over all that touches it. Many parts are painted in one, if that takes fewer calls.
static std::vector<Region> InFewCalls(const Picture& picture, const Regions& parts) {
  Region all;
  for (const Region& part : parts) all = all.With(part);
  // With three parts, a background that touches them all and two items in one part each, it's 3 +
  // 1 + 1 = 5 draws apart and 3 together, so one pass is better. Two small parts in opposite
  // corners with ten items between them stay apart, because together those ten would be drawn for
  // nothing.
  ptrdiff_t apart = 0, together = 0;
  for (const auto& item : picture.Items()) {
    const auto touches = [&](const Region& part) { return !item->bounds.And(part).IsEmpty(); };
    apart += std::ranges::count_if(parts, touches);
    together += touches(all);
  }
  return together < apart ? std::vector{all} : std::vector<Region>(parts.begin(), parts.end());
}

void GlPainter::Paint(const Picture& picture, const Regions& parts, const std::shared_ptr<const Texture>& target,
                      Vector2 size) {
  if (!target && screen_size_ != size) {
    screen_ = MakeGlTexture(size);
    screen_size_ = size;
  }
  GLuint texture = target ? store_.Lend(target) : screen_;
  for (const Region& part : InFewCalls(picture, parts)) {
    // Smooth edges need a framebuffer with several samples and a copy afterwards, so only parts
    // that show something smooth pay for it.
    const bool is_smooth = std::ranges::any_of(
        picture.Items(), [&](const auto& item) { return item->look.smooth && !item->bounds.And(part).IsEmpty(); });
    Paint(picture, {texture, size, part, 0, is_smooth});
  }
  if (target) {
    // Only the largest level has been painted. The samplers read the smaller ones, too, so these
    // are made anew, once for all parts.
    glBindTexture(GL_TEXTURE_2D, texture);
    glGenerateMipmap(GL_TEXTURE_2D);
  }
  store_.Clean();
  // OpenGL carries on after an error and remembers it, so one look at the end covers the calls
  // above. The number is decimal: GL_OUT_OF_MEMORY appears as 1285.
  if (GLenum error = glGetError()) throw std::runtime_error("the graphics card reports error " + std::to_string(error));
}

void GlPainter::Show(Vector2 size) {
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer_);
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, screen_, 0);
  // The scissor would cut this copy, too, and painting leaves it at the clip of some draw.
  glDisable(GL_SCISSOR_TEST);
  // If the window's size differs from the painted one, the picture is stretched to fit.
  glBlitFramebuffer(0, 0, static_cast<GLint>(screen_size_.x), static_cast<GLint>(screen_size_.y), 0, 0,
                    static_cast<GLint>(size.x), static_cast<GLint>(size.y), GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

std::vector<Pixel> GlPainter::ReadScreen() const {
  std::vector<Pixel> pixels(static_cast<size_t>(screen_size_.x * screen_size_.y));
  glBindTexture(GL_TEXTURE_2D, screen_);
  glGetTexImage(GL_TEXTURE_2D, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  return pixels;
}

// ---- One picture on one sheet

static void Clip(const Region& region) { glScissor(region.left, region.bottom, region.Width(), region.Height()); }

void GlPainter::Paint(const Picture& picture, const Sheet& sheet) {
  // Masks can add deeper levels while the draws of this one are being carried out. The reference
  // stays good because a deque doesn't move its elements when it grows at the end.
  Level& level = LevelAt(sheet.depth);
  level.corners.clear();
  level.indices.clear();
  level.draws.clear();
  for (const auto& item : picture.Items()) {
    if (!item->bounds.And(sheet.part).IsEmpty()) Add(*item, level);
  }
  Upload(level);
  Begin(sheet);
  // A mask shares framebuffer_ and its depth buffer with a sheet that isn't smooth, so clearing
  // here would wipe out the depths of the sheet above. The depth mask has to be on, or glClear
  // leaves the depths alone, and the last call may have turned it off.
  if (sheet.depth == 0) {  // masks have no depth
    Clip(sheet.part);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
  }
  for (const Draw& draw : level.draws) Carry(draw, sheet);
  if (sheet.is_smooth) CopySmooth(sheet);
}

GlPainter::Level& GlPainter::LevelAt(size_t depth) {
  while (levels_.size() <= depth) {
    Level& level = levels_.emplace_back();
    level.array = Make<GlVertexArray>(glGenVertexArrays);
    level.corner_buffer = Make<GlBuffer>(glGenBuffers);
    level.index_buffer = Make<GlBuffer>(glGenBuffers);
    glBindVertexArray(level.array);
    glBindBuffer(GL_ARRAY_BUFFER, level.corner_buffer);
    // The vertex array remembers this binding, so Carry needs to bind only the array before it
    // draws.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, level.index_buffer);
    // The places are the locations in the shader for shapes. GL_TRUE turns the bytes of a color
    // from 0 to 255 into 0 to 1 and does nothing to floats.
    auto describe = [](GLuint place, GLint count, GLenum type, size_t offset) {
      glVertexAttribPointer(place, count, type, GL_TRUE, sizeof(Corner), reinterpret_cast<const void*>(offset));
      glEnableVertexAttribArray(place);
    };
    describe(0, 4, GL_FLOAT, offsetof(Corner, position));
    describe(1, 4, GL_UNSIGNED_BYTE, offsetof(Corner, color));
    describe(2, 3, GL_FLOAT, offsetof(Corner, place));
  }
  return levels_[depth];
}

void GlPainter::Add(const Item& item, Level& level) {
  // Meshes and clearings have no corners in the lists and get a draw of their own.
  if (!item.shape) {
    level.draws.push_back({&item});
    return;
  }
  auto first = static_cast<GLuint>(level.corners.size());
  bool repeats = false;
  for (const Vertex& vertex : item.shape->vertices) {
    // Corners are moved and coloured here and not in the shader, so that shapes with different
    // matrices and colours can share a call.
    level.corners.push_back(
        {item.to_target * Vector4(vertex.position, 0, 1), ToPixel(vertex.color * item.color), Vector3(vertex.uv, 0)});
    repeats |= !IsWithinTexture(vertex.uv);
  }
  size_t begin = level.indices.size();
  const std::vector<int>& indices = item.shape->indices;
  auto is_there = [&](int index) { return index >= 0 && static_cast<size_t>(index) < item.shape->vertices.size(); };
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    // In the common list a wrong index would reach into the corners of another shape or past the
    // end, so its triangle is left out. The loop also drops an incomplete triangle at the end of
    // the indices.
    if (!std::all_of(&indices[i], &indices[i] + 3, is_there)) continue;
    std::array<Corner*, 3> corners;
    for (int j = 0; j < 3; ++j) {
      // The indices count from the shape's own first vertex: if 4 corners are there already, its
      // index 2 becomes 6.
      level.indices.push_back(first + indices[i + j]);
      corners[j] = &level.corners[level.indices.back()];
    }
    if (!item.texture || corners[0]->place.z == 1 || !IsCopied(corners, item.texture->Size())) continue;
    for (Corner* corner : corners) corner->place.z = 1;
  }

  // Only the last draw can be continued. Joining an earlier one would paint this shape before what
  // lies between them.
  Draw* last = level.draws.empty() ? nullptr : &level.draws.back();
  bool goes_on = last && last->item->shape && last->repeats == repeats && last->item->texture == item.texture &&
                 last->item->look == item.look && last->item->clip == item.clip && last->item->mask == item.mask;
  if (!goes_on) last = &level.draws.emplace_back(Draw{&item, begin, 0, repeats});
  // The indices of a draw lie next to each other, so it grows by its count alone: two rectangles
  // of 6 indices become one draw of 12.
  last->count += level.indices.size() - begin;
}

/// Whether one pixel of the texture is one of the target. It is copied sharply then, as on the CPU.
bool GlPainter::IsCopied(const std::array<Corner*, 3>& corners, Vector2 size) {
  const auto& [a, b, c] = corners;
  // With different distances the texture doesn't run evenly over the triangle, and a slope can't
  // describe it.
  if (a->position.w != 1 || b->position.w != 1 || c->position.w != 1) return false;
  TriangleSlopes slopes(Vector2(a->position), Vector2(b->position), Vector2(c->position));
  auto is_whole = [&](int axis, float dx, float dy) {
    Slope slope = slopes(a->place[axis] * size[axis], b->place[axis] * size[axis], c->place[axis] * size[axis]);
    // The slopes are in pixels of the texture per pixel of the target. Their error, added up over
    // the longer side, must stay below a quarter of a pixel. With 256 pixels, 1.0005 instead of 1
    // makes 0.13 and passes, while 1.002 makes 0.51 and doesn't.
    return std::max(std::abs(slope.dx - dx), std::abs(slope.dy - dy)) * std::max(size.x, size.y) < 0.25f;
  };
  return is_whole(0, 1, 0) && is_whole(1, 0, 1);
}

void GlPainter::Upload(const Level& level) {
  auto upload = [](GLenum buffer, const auto& list) {
    // This gives the buffer new storage each time, so draws that the card hasn't finished keep the
    // old one. An empty list is fine, as sizeof doesn't look at the element.
    glBufferData(buffer, static_cast<GLsizeiptr>(list.size() * sizeof(list[0])), list.data(), GL_STREAM_DRAW);
  };
  glBindVertexArray(level.array);  // which knows the indices' buffer
  glBindBuffer(GL_ARRAY_BUFFER, level.corner_buffer);
  upload(GL_ARRAY_BUFFER, level.corners);
  upload(GL_ELEMENT_ARRAY_BUFFER, level.indices);
}

/// Makes the sheet the one that is drawn on.
void GlPainter::Begin(const Sheet& sheet) {
  glBindFramebuffer(GL_FRAMEBUFFER, sheet.is_smooth ? smooth_framebuffer_ : framebuffer_);
  if (!sheet.is_smooth) glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, sheet.texture, 0);
  Vector2& size = sheet.is_smooth ? smooth_size_ : depth_size_;
  // The buffers only grow, in each direction by itself: after 800 x 600, a sheet of 600 x 700
  // makes them 800 x 700. They may be larger than the texture they are used with.
  if (sheet.size.x > size.x || sheet.size.y > size.y) {
    size = glm::max(size, sheet.size);
    auto attach = [&](GLuint buffer, GLenum place, GLenum format) {
      constexpr GLsizei kSamples = 4;  // which every card has
      glBindRenderbuffer(GL_RENDERBUFFER, buffer);
      glRenderbufferStorageMultisample(GL_RENDERBUFFER, sheet.is_smooth ? kSamples : 0, format,
                                       static_cast<GLsizei>(size.x), static_cast<GLsizei>(size.y));
      glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    attach(sheet.is_smooth ? smooth_depth_ : depth_, GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24);
    if (sheet.is_smooth) attach(smooth_color_, GL_COLOR_ATTACHMENT0, GL_RGBA8);
  }
  glViewport(0, 0, static_cast<GLsizei>(sheet.size.x), static_cast<GLsizei>(sheet.size.y));
  glEnable(GL_SCISSOR_TEST);
  // It stays on even for what ignores depth, which is drawn with GL_ALWAYS instead.
  glEnable(GL_DEPTH_TEST);
  // Each program keeps its own uniforms, and the draws switch between the two, so both must know
  // the size.
  for (const GlShader* shader : {&shape_shader_, &mesh_shader_}) {
    shader->Use();
    shader->SetTarget(sheet.size);
  }
}

/// Mixes the samples of each pixel.
void GlPainter::CopySmooth(const Sheet& sheet) {
  const auto& [left, bottom, right, top] = sheet.part;
  // Only the target of the copy changes. Begin has bound the smooth framebuffer for reading as
  // well, and it still is.
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer_);
  glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, sheet.texture, 0);
  // The scissor still stands at the last draw's clip and would cut the copy.
  Clip(sheet.part);
  glBlitFramebuffer(left, bottom, right, top, left, bottom, right, top, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

// ---- One call

void GlPainter::Carry(const Draw& draw, const Sheet& sheet) {
  const Item& item = *draw.item;
  Region clip = item.clip.And(sheet.part);
  if (clip.IsEmpty()) return;
  // This comes before everything else because painting a mask changes the scissor, the vertex
  // array and the program.
  if (item.mask.picture) PrepareMask(item, sheet);
  Clip(clip);
  if (item.mesh) return DrawMesh(draw);
  if (item.shape) {
    glBindVertexArray(levels_[sheet.depth].array);
    shape_shader_.Use();
    return DrawTriangles(shape_shader_, draw);
  }
  // What is neither mesh nor shape clears its clip: the depths for Forget, otherwise the color.
  // The scissor keeps the rest of the sheet as it is.
  glDepthMask(GL_TRUE);
  if (item.look.depth == Look::Depth::Forget) return glClear(GL_DEPTH_BUFFER_BIT);
  // Like all painted colours it is multiplied with its alpha: (1, 0.5, 0) at alpha 0.5 is stored
  // as (0.5, 0.25, 0).
  glClearColor(item.color.r * item.color.a, item.color.g * item.color.a, item.color.b * item.color.a, item.color.a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void GlPainter::DrawMesh(const Draw& draw) {
  const Item& item = *draw.item;
  const GlStore::Surface& surface = store_.Find(item.mesh);
  glBindVertexArray(surface.corners);
  mesh_shader_.Use();
  if (!item.bones.empty()) mesh_shader_.SetBones(item.bones);
  mesh_shader_.SetPlace(item.to_target, item.to_world, item.color, !item.bones.empty());
  mesh_shader_.SetLight(item.light.get(), item.look.depth == Look::Depth::TestAndWrite);
  auto [first, count] = surface.parts[item.part];
  // The draw from the list knows only the item. The range of indices and what is known of the
  // surface come from the store.
  DrawTriangles(mesh_shader_, {&item, first, static_cast<size_t>(count), surface.repeats, surface.is_opaque});
}

void GlPainter::DrawTriangles(const GlShader& shader, const Draw& draw) {
  const Item& item = *draw.item;
  shader.SetLook(item.texture != nullptr, item.mask.picture != nullptr, item.look.gray);
  if (item.texture) {
    glActiveTexture(GL_TEXTURE0 + GlShader::kPicture);
    glBindTexture(GL_TEXTURE_2D, store_.Find(item.texture));
    glBindSampler(GlShader::kPicture, samplers_[*item.texture->smooth][draw.repeats]);
  }
  using Mix = Look::Mix;
  using Depth = Look::Depth;
  item.look.mix == Mix::Replace ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
  // The source already contains its alpha, so it goes in whole. Over leaves 1 - alpha of what is
  // below, and Add leaves all of it.
  glBlendFunc(GL_ONE, item.look.mix == Mix::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
  item.look.smooth ? glEnable(GL_MULTISAMPLE) : glDisable(GL_MULTISAMPLE);
  item.look.side == Look::Side::Both ? glDisable(GL_CULL_FACE) : glEnable(GL_CULL_FACE);
  glCullFace(item.look.side == Look::Side::Front ? GL_FRONT : GL_BACK);  // its own front is the other one
  glDepthFunc(item.look.depth == Depth::Ignore ? GL_ALWAYS : GL_LEQUAL);

  auto call = [&](GlShader::Sieve sieve, bool writes_depth) {
    shader.SetSieve(sieve);
    glDepthMask(writes_depth);
    // The last argument is an offset in bytes into the index buffer: a draw that begins at index
    // 12 starts at byte 48.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(draw.count), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(draw.first * sizeof(GLuint)));
  };
  bool writes_depth = item.look.depth == Depth::TestAndWrite;
  auto is_solid = [&] {
    return draw.is_opaque && item.color.a >= 1 && !item.mask.picture &&
           (!item.texture || item.texture->Levels().IsOpaque());
  };
  if (!writes_depth || is_solid()) return call(GlShader::Sieve::All, writes_depth);
  // The solid pixels come first and write their depth, so that faint ones behind them are hidden
  // in the second call. The sieves split the pixels at an alpha of 0.5, so none is mixed in twice.
  call(GlShader::Sieve::Solid, true);  // what lets more than half shine through hides nothing behind it
  call(GlShader::Sieve::Faint, false);
}

// ---- Masks

void GlPainter::PrepareMask(const Item& item, const Sheet& sheet) {
  Level& level = levels_[sheet.depth];
  Region part = item.clip.And(sheet.part);
  // A mask is reused if the same picture was painted at the same size and its part contains this
  // one. The level holds on to the picture, so no new one can turn up at the same address and be
  // taken for it.
  bool is_there =
      level.mask_picture == item.mask.picture && level.mask_size == sheet.size && level.mask_part.And(part) == part;
  if (!is_there) {
    if (level.mask_size != sheet.size) {
      level.mask = MakeGlTexture(sheet.size);
      level.mask_size = sheet.size;
    }
    level.mask_picture = item.mask.picture;
    level.mask_part = part;
    // The mask is as large as the whole sheet, though only a part is painted, because the shader
    // looks it up at the position of the pixel being drawn.
    const Sheet below{level.mask, sheet.size, part, sheet.depth + 1};
    Begin(below);
    Clip(part);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    // One depth further down it fills other lists, so the draws of this depth that are still to
    // come aren't lost.
    Paint(*item.mask.picture, below);
    // Painting the mask has left its own framebuffer and target size behind.
    Begin(sheet);
  }
  glActiveTexture(GL_TEXTURE0 + GlShader::kMask);
  glBindTexture(GL_TEXTURE_2D, level.mask);
  glBindSampler(GlShader::kMask, 0);
  glActiveTexture(GL_TEXTURE0);
}

}  // namespace engine
