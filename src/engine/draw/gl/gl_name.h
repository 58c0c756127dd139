/*
 * Ties the names of OpenGL objects to C++ objects that delete them when they go. A name can be
 * moved but not copied, so it has one owner. The context must still be current when an owner goes.
 */
#pragma once

#include <epoxy/gl.h>

#include <utility>

namespace engine {

/// The name of something that lies on the graphics card. It goes with this.
template <void (*Free)(GLuint)>
class GlName {
 public:
  GlName() = default;
  explicit GlName(GLuint name) : name_(name) {}
  GlName(GlName&& other) noexcept : name_(std::exchange(other.name_, 0)) {}
  // The old name ends up in the other one and is deleted when that goes.
  GlName& operator=(GlName&& other) noexcept { return std::swap(name_, other.name_), *this; }
  ~GlName() {
    if (name_) Free(name_);
  }
  operator GLuint() const { return name_; }

 private:
  GLuint name_ = 0;
};

namespace detail {
// OpenGL deletes most objects by count and array, while GlName needs a function that takes a
// single name.
inline void FreeTexture(GLuint name) { glDeleteTextures(1, &name); }
inline void FreeBuffer(GLuint name) { glDeleteBuffers(1, &name); }
inline void FreeVertexArray(GLuint name) { glDeleteVertexArrays(1, &name); }
inline void FreeFramebuffer(GLuint name) { glDeleteFramebuffers(1, &name); }
inline void FreeRenderbuffer(GLuint name) { glDeleteRenderbuffers(1, &name); }
inline void FreeSampler(GLuint name) { glDeleteSamplers(1, &name); }
inline void FreeProgram(GLuint name) { glDeleteProgram(name); }
}  // namespace detail

using GlTexture = GlName<detail::FreeTexture>;
using GlBuffer = GlName<detail::FreeBuffer>;
using GlVertexArray = GlName<detail::FreeVertexArray>;
using GlFramebuffer = GlName<detail::FreeFramebuffer>;
using GlRenderbuffer = GlName<detail::FreeRenderbuffer>;
using GlSampler = GlName<detail::FreeSampler>;
using GlProgram = GlName<detail::FreeProgram>;

/// A new one: Make<GlTexture>(glGenTextures).
template <class Name, class Generate>
Name Make(Generate generate) {
  // Only for functions that take a count and an array. Programs come from glCreateProgram and go
  // to the constructor directly.
  GLuint name = 0;
  generate(1, &name);
  return Name(name);
}

}  // namespace engine
