#pragma once

#include <epoxy/egl.h>

namespace tests {

/// OpenGL without a window, until this ends. Where there is no card, the driver does its work on the CPU.
class GlContext {
 public:
  GlContext() : display_(eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr)) {
    const EGLint wanted[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, 3, EGL_NONE};
    if (!eglInitialize(display_, nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_API)) return;
    EGLContext context = eglCreateContext(display_, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, wanted);
    is_there_ = eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, context);
  }
  ~GlContext() { eglTerminate(display_); }
  GlContext(const GlContext&) = delete;

  bool IsThere() const { return is_there_; }

 private:
  EGLDisplay display_;
  bool is_there_ = false;
};

}  // namespace tests
