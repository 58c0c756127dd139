/*
 * Reads clips from text or bytes and writes them as bytes. WriteClipBytes and ReadClipBytes go
 * through the same fields in the same order under the same mark, so a change to one needs the
 * matching change in the other.
 */
#include "engine/animation/clip_file.h"

#include <algorithm>
#include <stdexcept>

#include "engine/animation/clip.h"
#include "engine/asset/asset_readers.h"
#include "engine/data/binary.h"
#include "engine/data/sealed.h"

namespace engine {

static constexpr std::string_view kClipMark = "Clip 1";

std::shared_ptr<Clip> ReadClipText(const AssetFile& file) {
  auto clip = std::make_shared<Clip>();
  // Set before the fields are read, so that a name in the text can replace it.
  clip->name = file.name;
  detail::ReadFields(file, Type::Of<Clip>(), *clip);
  return clip;
}

std::string WriteClipBytes(const Clip& clip) {
  BinaryWriter file;
  file.Text(clip.name);
  file.Number(static_cast<uint64_t>(clip.wrap), 1);
  file.Float(clip.Length());
  const Clip::Curves curves = clip.GetCurves();
  file.Number(curves.size(), 4);
  for (const auto& [path, properties] : curves) {
    file.Text(path);
    file.Number(properties.size(), 4);
    for (const auto& [property, curve] : properties) {
      file.Text(property);
      file.List(curve.keys);
    }
  }
  return Sealed(kClipMark, file.bytes);
}

std::shared_ptr<Clip> ReadClipBytes(const AssetFile& asset) {
  BinaryReader file(Unsealed(kClipMark, asset.bytes));
  auto clip = std::make_shared<Clip>();
  clip->name = file.Text();
  clip->wrap = static_cast<Wrap>(file.Number(1));
  const float length = file.Float();
  Clip::Curves curves;
  for (size_t paths = file.Number(4); paths > 0; --paths) {
    auto& properties = curves[std::string(file.Text())];
    for (size_t left = file.Number(4); left > 0; --left) {
      Curve& curve = properties[std::string(file.Text())];
      curve.keys = file.List<Curve::Key>();
      // Equal times pass; a key earlier than the one before it rejects the file.
      if (!std::ranges::is_sorted(curve.keys, {}, &Curve::Key::time))
        throw std::runtime_error("the keys of a curve aren't in the order of time");
    }
  }
  clip->SetCurves(curves);
  // The file holds the effective length, not whether it was set. If the curves end at 1.5 and 1.5
  // is stored, the length stays unset and follows later curves; a stored 2 is set. The curves must
  // be in place before this comparison.
  if (clip->Length() != length) clip->SetLength(length);  // else it follows its curves
  return clip;
}

}  // namespace engine
