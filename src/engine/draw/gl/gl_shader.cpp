/*
 * Builds the two OpenGL programs, one for shapes and one for meshes, and passes them their values.
 * They differ in the vertex stage and share the fragment stage, which does texture, tint, gray,
 * fog, mask and sieve in this order. The constructor compiles, links and looks up the uniforms.
 * SetPlace and SetLight write to the program in use, so Use has to come before them.
 */
#include "engine/draw/gl/gl_shader.h"

#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>
#include <string>

namespace engine {

namespace {

// The arrays towards and shine in the mesh shader have this length, too.
constexpr int kMostLamps = 16;

// Colours are multiplied with their alpha. They go evenly over a triangle as it lies on the screen, as on the CPU:
// hence the distance, with which they're multiplied on the way.
constexpr const char* kShapes = R"(
layout(location = 0) in vec4 position;
layout(location = 1) in vec4 color;
layout(location = 2) in vec3 place;

void main() {
  gl_Position = ToScreen(position);
  tint = vec4(color.rgb * color.a, color.a) * gl_Position.w;
  uv = place.xy;
  is_copied = place.z;
}
)";

// Each vertex follows up to four bones, whose matrices are mixed by weight. Light applies only if
// there is some and the vertex has a normal. The color is clamped after the light, so a bright
// lamp can't take it past 1, and only then multiplied with alpha and distance.
constexpr const char* kMeshes = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 color;
layout(location = 2) in vec2 place;
layout(location = 3) in vec3 normal;
layout(location = 4) in uvec4 followed;
layout(location = 5) in vec4 parts;

layout(std140) uniform Bones { mat4 bones[256]; };
uniform mat4 to_target, to_world;
uniform vec4 surface;
uniform bool has_bones;
uniform vec3 ambient, towards[16], shine[16];
uniform int lamps;  // none at all: -1

void main() {
  mat4 way = mat4(1);
  if (has_bones) {
    way = bones[followed.x] * parts.x + bones[followed.y] * parts.y + bones[followed.z] * parts.z +
          bones[followed.w] * parts.w;
  }
  gl_Position = ToScreen(to_target * (way * vec4(position, 1)));

  vec4 shown = color;
  if (lamps >= 0 && normal != vec3(0)) {
    vec3 light = ambient, up = normalize(mat3(to_world) * mat3(way) * normal);
    for (int i = 0; i < lamps; ++i) light += shine[i] * max(0.0, dot(up, towards[i]));
    shown.rgb *= light;
  }
  shown = clamp(shown * surface, 0.0, 1.0);
  tint = vec4(shown.rgb * shown.a, shown.a) * gl_Position.w;
  uv = place;
  is_copied = 0;
}
)";

// The version has to stand at the very start, so this goes before either vertex stage. ToScreen
// takes pixels to the range from -1 to 1: with a width of 800 and a distance of 1, x = 200 becomes
// 400 / 800 - 1 = -0.5.
constexpr const char* kVertexStart = R"(#version 330 core
uniform vec2 size;
out vec4 tint;
out vec2 uv;
flat out float is_copied;

vec4 ToScreen(vec4 pixels) { return vec4(pixels.xy * 2.0 / size - pixels.w, pixels.zw); }
)";

// gl_FragCoord.w is one over the distance and so takes it out of the tint again. A copied pixel is
// looked up with a small push, so that 4.999 counts as 5. Fog from 10 to 30 is half thick at 20,
// and complete everywhere if the range is empty. It is multiplied with the alpha like the colours.
// The mask comes before the sieve, which judges the final alpha: 1 keeps 0.5 and more, 2 keeps the
// rest.
constexpr const char* kFragment = R"(#version 330 core
uniform sampler2D picture, mask;
uniform ivec3 look;  // has a picture, is masked, is gray
uniform int sieve;
uniform vec3 fog, fog_range;  // whether there is some, and from where to where
in vec4 tint;
in vec2 uv;
flat in float is_copied;
out vec4 pixel;

void main() {
  vec4 shown = vec4(1);
  if (look.x != 0) {
    // Pixel by pixel, where one of the picture is one of the target.
    ivec2 whole = textureSize(picture, 0);
    shown = is_copied > 0.5 ? texelFetch(picture, clamp(ivec2(floor(uv * vec2(whole) + 1.0 / 64.0)), ivec2(0), whole - 1), 0)
                            : texture(picture, uv);
  }
  shown *= clamp(tint * gl_FragCoord.w, 0.0, 1.0);
  if (look.z != 0) shown.rgb = vec3(dot(shown.rgb, vec3(77, 150, 29) / 256.0));
  if (fog_range.x != 0) {
    float way = fog_range.z - fog_range.y;
    float thick = way > 0.0 ? clamp((1.0 / gl_FragCoord.w - fog_range.y) / way, 0.0, 1.0) : 1.0;
    shown.rgb = mix(shown.rgb, fog * shown.a, thick);
  }
  if (look.y != 0) shown *= texelFetch(mask, ivec2(gl_FragCoord.xy), 0).a;
  if (sieve == 1 && shown.a < 0.5 || sieve == 2 && shown.a >= 0.5) discard;
  pixel = shown;
}
)";

GLuint Compile(GLenum stage, const std::string& source) {
  GLuint shader = glCreateShader(stage);
  const char* text = source.c_str();
  // OpenGL copies the text, so the string may go afterwards.
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  return shader;
}

}  // namespace

GlShader::GlShader(Kind kind) : program_(glCreateProgram()) {
  const char* own = kind == Kind::Shapes ? kShapes : kMeshes;
  GLuint stages[] = {Compile(GL_VERTEX_SHADER, std::string(kVertexStart) + own),
                     Compile(GL_FRAGMENT_SHADER, kFragment)};
  std::string mistakes;
  for (GLuint stage : stages) {
    char text[1024];
    // Compile doesn't check for mistakes. They are collected here, before the stage is given up,
    // and a stage that failed makes the linking below fail.
    glGetShaderInfoLog(stage, sizeof text, nullptr, text);
    mistakes += text;
    glAttachShader(program_, stage);
    glDeleteShader(stage);  // as soon as the program is
  }
  glLinkProgram(program_);
  GLint is_ready = 0;
  glGetProgramiv(program_, GL_LINK_STATUS, &is_ready);
  if (!is_ready) throw std::runtime_error("the graphics card can't run a program: " + mistakes);

  size_ = Find("size"), look_ = Find("look"), sieve_ = Find("sieve");
  to_target_ = Find("to_target"), to_world_ = Find("to_world"), color_ = Find("surface"),
  has_bones_ = Find("has_bones");
  ambient_ = Find("ambient"), lamps_ = Find("lamps"), towards_ = Find("towards"), shine_ = Find("shine");
  fog_ = Find("fog"), fog_range_ = Find("fog_range");
  // glUniform1i writes to the program in use. The units stay with the program, so setting them
  // once is enough.
  Use();
  glUniform1i(Find("picture"), kPicture);
  glUniform1i(Find("mask"), kMask);
  if (kind == Kind::Shapes) return;
  // Block 0 is where SetBones binds the buffer.
  glUniformBlockBinding(program_, glGetUniformBlockIndex(program_, "Bones"), 0);
  bones_ = Make<GlBuffer>(glGenBuffers);
  // The block needs a buffer of full size behind it even when meshes without bones are drawn.
  SetBones({});
}

void GlShader::SetPlace(const Matrix4& to_target, const Matrix4& to_world, Color color, bool has_bones) const {
  glUniformMatrix4fv(to_target_, 1, GL_FALSE, glm::value_ptr(to_target));
  glUniformMatrix4fv(to_world_, 1, GL_FALSE, glm::value_ptr(to_world));
  glUniform4f(color_, color.r, color.g, color.b, color.a);
  glUniform1i(has_bones_, has_bones);
}

void GlShader::SetLight(const Lighting* light, bool has_fog) const {
  static const Lighting none;
  const Lighting& shown = light ? *light : none;
  // Lamps beyond the sixteenth are left out.
  int count = std::min<int>(static_cast<int>(shown.lamps.size()), kMostLamps);
  Vector3 towards[kMostLamps], shine[kMostLamps];
  for (int i = 0; i < count; ++i) towards[i] = shown.lamps[i].towards, shine[i] = shown.lamps[i].color;
  // With -1 the colours stay as they are, while 0 lamps still darken or tint them with the ambient
  // light.
  glUniform1i(lamps_, light ? count : -1);
  glUniform3fv(ambient_, 1, glm::value_ptr(shown.ambient));
  glUniform3fv(towards_, count, &towards[0].x);
  glUniform3fv(shine_, count, &shine[0].x);
  glUniform3f(fog_, shown.fog.r, shown.fog.g, shown.fog.b);
  glUniform3f(fog_range_, has_fog && shown.has_fog, shown.fog_start, shown.fog_end);
}

void GlShader::SetBones(std::span<const Matrix4> bones) const {
  glBindBuffer(GL_UNIFORM_BUFFER, bones_);
  // New storage each time lets earlier draws finish with their own bones. It has the full size
  // even for a few bones, and what lies behind them stays undefined, so no vertex may follow a
  // bone that wasn't given.
  glBufferData(GL_UNIFORM_BUFFER, Mesh::kMostBones * sizeof(Matrix4), nullptr, GL_STREAM_DRAW);
  size_t count = std::min(bones.size(), Mesh::kMostBones);
  if (count > 0) glBufferSubData(GL_UNIFORM_BUFFER, 0, static_cast<GLsizeiptr>(count * sizeof(Matrix4)), bones.data());
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, bones_);
}

}  // namespace engine
