/*
 * Brings the pixels of textures and the corners of meshes to OpenGL, and does so again when their
 * version has changed. Both Find methods ask Look for the entry of an object and upload only if it
 * says that the entry is out of date. Lend goes the other way: the card's copy is about to be
 * drawn into, so it counts as current without an upload. All but Clean may change what is bound.
 */
#include "engine/draw/gl/gl_store.h"

#include <cstddef>

#include "engine/material/mipmaps.h"

namespace engine {

// Entries are found by address, and a new object can get the address of one that is gone. The weak
// owner tells them apart, without keeping anything alive. The entry is marked as current at once,
// so a caller that gets false must fill it.
template <class T, class Kept>
std::pair<GlStore::Entry<T, Kept>&, bool> GlStore::Look(std::unordered_map<const T*, Entry<T, Kept>>& all,
                                                        const std::shared_ptr<const T>& wanted) {
  Entry<T, Kept>& entry = all[wanted.get()];
  bool is_same = !entry.owner.expired() && entry.version == wanted->Version();  // and not one that was there before
  entry.owner = wanted;
  entry.version = wanted->Version();
  return {entry, is_same};
}

void GlStore::Clean() {
  std::erase_if(meshes_, [](const auto& entry) { return entry.second.owner.expired(); });
  std::erase_if(textures_, [](const auto& entry) { return entry.second.owner.expired(); });
}

// ---- Textures

GlTexture MakeGlTexture(Vector2 size, const Pixel* pixels) {
  auto texture = Make<GlTexture>(glGenTextures);
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, static_cast<GLsizei>(size.x), static_cast<GLsizei>(size.y), 0, GL_RGBA,
               GL_UNSIGNED_BYTE, pixels);
  // Without pixels this still gives the smaller levels their storage, though what is in them is
  // undefined until something is drawn.
  glGenerateMipmap(GL_TEXTURE_2D);
  return texture;
}

// Only an upload binds the texture here, so callers must bind what they get.
GLuint GlStore::Find(const std::shared_ptr<const Texture>& texture) {
  auto [entry, is_same] = Look(textures_, texture);
  if (is_same) return entry.kept;
  entry.kept = MakeGlTexture(texture->Size(), texture->Levels().At(0).pixels.data());
  return entry.kept;
}

GLuint GlStore::Lend(const std::shared_ptr<const Texture>& texture) {
  GlTexture& kept = Look(textures_, texture).first.kept;
  GLint width = 0, height = 0;
  glBindTexture(GL_TEXTURE_2D, kept);
  // With no texture yet, both sizes stay 0 and so differ from those of any texture that has
  // pixels: storage is made below.
  if (kept) {
    glGetTexLevelParameteriv(GL_TEXTURE_2D, 0, GL_TEXTURE_WIDTH, &width);
    glGetTexLevelParameteriv(GL_TEXTURE_2D, 0, GL_TEXTURE_HEIGHT, &height);
  }
  if (width != texture->Width() || height != texture->Height()) kept = MakeGlTexture(texture->Size());
  return kept;
}

// ---- Meshes

namespace {
struct Corner {
  Vector3 position, normal{0};
  Vector2 uv{0};
  Pixel color{255, 255, 255, 255};
  std::array<uint16_t, 4> bones{};
  std::array<float, 4> parts{};
};
}  // namespace

// The vertices set the number of corners. Where other lists are shorter the defaults of Corner
// stay, such as white, which leaves an item's colour as it is.
static std::vector<Corner> CornersOf(const Mesh& mesh) {
  std::vector<Corner> corners(mesh.vertices.size());
  for (size_t i = 0; i < corners.size(); ++i) {
    Corner& corner = corners[i];
    corner.position = mesh.vertices[i];
    if (i < mesh.normals.size()) corner.normal = mesh.normals[i];
    if (i < mesh.uvs.size()) corner.uv = mesh.uvs[i];
    if (i < mesh.colors.size()) corner.color = ToPixel(mesh.colors[i]);
    if (mesh.IsBent()) corner.bones = mesh.holds[i].bones, corner.parts = mesh.holds[i].parts;
  }
  return corners;
}

// OpenGL notes the buffer bound to GL_ARRAY_BUFFER in the vertex array bound now, so both must be
// bound before.
static void Describe(GLuint place, GLint count, GLenum type, bool is_normalized, size_t offset) {
  glVertexAttribPointer(place, count, type, is_normalized, sizeof(Corner), reinterpret_cast<const void*>(offset));
  glEnableVertexAttribArray(place);
}

const GlStore::Surface& GlStore::Find(const std::shared_ptr<const Mesh>& mesh) {
  auto [entry, is_same] = Look(meshes_, mesh);
  Surface& surface = entry.kept;
  if (is_same) return surface;

  // A new Surface also empties the parts of the former version, which would otherwise stay in
  // front of the new ones.
  surface = {Make<GlVertexArray>(glGenVertexArrays), Make<GlBuffer>(glGenBuffers), Make<GlBuffer>(glGenBuffers)};
  glBindVertexArray(surface.corners);
  std::vector<Corner> corners = CornersOf(*mesh);
  glBindBuffer(GL_ARRAY_BUFFER, surface.vertices);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(Corner)), corners.data(),
               GL_STATIC_DRAW);
  Describe(0, 3, GL_FLOAT, false, offsetof(Corner, position));
  // Normalized: a byte of 255 reaches the shader as 1.0.
  Describe(1, 4, GL_UNSIGNED_BYTE, true, offsetof(Corner, color));
  Describe(2, 2, GL_FLOAT, false, offsetof(Corner, uv));
  Describe(3, 3, GL_FLOAT, false, offsetof(Corner, normal));
  glVertexAttribIPointer(4, 4, GL_UNSIGNED_SHORT, sizeof(Corner),
                         reinterpret_cast<const void*>(offsetof(Corner, bones)));
  glEnableVertexAttribArray(4);
  Describe(5, 4, GL_FLOAT, false, offsetof(Corner, parts));

  std::vector<GLuint> indices;
  auto is_there = [&](int index) { return index >= 0 && static_cast<size_t>(index) < corners.size(); };
  for (const std::vector<int>& part : mesh->parts) {
    size_t first = indices.size();
    // Seven indices give two triangles, and the last index is left out. A triangle with an index
    // outside the corners is dropped whole.
    for (size_t i = 0; i + 2 < part.size(); i += 3) {
      if (std::all_of(&part[i], &part[i] + 3, is_there)) indices.insert(indices.end(), &part[i], &part[i] + 3);
    }
    // Counted in indices, not bytes: parts of 6 and 3 become {0, 6} and {6, 3}. An empty part gets
    // its entry too, so the numbering stays that of the mesh.
    surface.parts.emplace_back(first, static_cast<GLsizei>(indices.size() - first));
  }
  // The vertex array remembers this binding as well, so it must still be bound here.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, surface.indices);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(GLuint)), indices.data(),
               GL_STATIC_DRAW);
  surface.repeats = !std::ranges::all_of(mesh->uvs, IsWithinTexture);
  surface.is_opaque = std::ranges::all_of(corners, [](const Corner& corner) { return corner.color.a == 255; });
  return surface;
}

}  // namespace engine
