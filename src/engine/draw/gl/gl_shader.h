#pragma once

#include <span>

#include "engine/draw/gl/gl_name.h"
#include "engine/draw/item.h"

namespace engine {

/// A program of the graphics card: one for flat shapes, whose corners come ready for the target, and one for meshes.
class GlShader {
 public:
  enum class Kind { Shapes, Meshes };
  explicit GlShader(Kind kind);  // throws std::runtime_error with what the driver says

  void Use() const { glUseProgram(program_); }

  // For the program in use. The textures are in the places that these enumerators give.
  enum Place { kPicture, kMask };
  void SetTarget(Vector2 size) const { glUniform2f(size_, size.x, size.y); }
  void SetLook(bool has_texture, bool is_masked, bool is_gray) const {
    glUniform3i(look_, has_texture, is_masked, is_gray);
  }
  enum class Sieve { All, Solid, Faint };  // what is at least half opaque, or the rest
  void SetSieve(Sieve sieve) const { glUniform1i(sieve_, static_cast<int>(sieve)); }

  // Of meshes only.
  void SetPlace(const Matrix4& to_target, const Matrix4& to_world, Color color, bool has_bones) const;
  void SetLight(const Lighting* light, bool has_fog) const;
  void SetBones(std::span<const Matrix4> bones) const;

 private:
  GLint Find(const char* name) const { return glGetUniformLocation(program_, name); }

  GlProgram program_;
  GlBuffer bones_;
  GLint size_, look_, sieve_;
  GLint to_target_, to_world_, color_, has_bones_, ambient_, lamps_, towards_, shine_, fog_, fog_range_;
};

}  // namespace engine
