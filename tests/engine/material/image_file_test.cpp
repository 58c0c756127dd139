#include "engine/material/image_file.h"

#include <gtest/gtest.h>
#include <turbojpeg.h>

#include "engine/material/texture.h"

namespace {

using engine::Pixel;
using engine::ReadImage;
using engine::Texture;

std::string ErrorOf(std::string_view file) {
  try {
    ReadImage(file);
  } catch (const std::exception& error) {
    return error.what();
  }
  return "no error";
}

TEST(ImageFile, PngKeepsEveryPixel) {
  Texture texture(3, 2, {10, 20, 30, 40});
  texture.Set(0, 0, {1, 2, 3, 0});
  texture.Set(2, 1, {255, 0, 0, 255});
  auto read = ReadImage(engine::WritePng(texture));
  ASSERT_EQ(read->Size(), texture.Size());
  EXPECT_TRUE(std::ranges::equal(read->Pixels(), texture.Pixels()));
}

TEST(ImageFile, LargePicturesAreTheSame) {
  Texture texture(600, 500, {10, 20, 30, 40});
  texture.Set(599, 1, {255, 0, 0, 255});
  const std::string png = engine::WritePng(texture);
  auto read = ReadImage(png);
  ASSERT_EQ(read->Size(), texture.Size());
  EXPECT_TRUE(std::ranges::equal(read->Pixels(), texture.Pixels()));
  EXPECT_NE(ErrorOf(png.substr(0, png.size() / 2)).find("broken PNG"), std::string::npos) << "found at once";
}

TEST(ImageFile, JpegStandsUpright) {
  std::vector<uint8_t> colors(32 * 16 * 3, 0);  // black below white
  std::fill_n(colors.begin(), colors.size() / 2, 255);
  tjhandle writer = tjInitCompress();
  unsigned char* bytes = nullptr;
  unsigned long size = 0;
  tjCompress2(writer, colors.data(), 32, 0, 16, TJPF_RGB, &bytes, &size, TJSAMP_444, 95, 0);
  std::string file(reinterpret_cast<char*>(bytes), size);
  tjFree(bytes);
  tjDestroy(writer);

  auto read = ReadImage(file);
  ASSERT_EQ(read->Size(), engine::Vector2(32, 16));
  EXPECT_LT(read->Get(5, 0).r, 20);
  EXPECT_GT(read->Get(5, 15).r, 235);
  EXPECT_NE(ErrorOf(file.substr(0, 100)).find("broken JPEG"), std::string::npos);
}

TEST(ImageFile, SaysWhatIsWrong) {
  std::string png = engine::WritePng(Texture(50, 50, {1, 2, 3, 4}));
  EXPECT_NE(ErrorOf(png.substr(0, png.size() / 2)).find("broken PNG"), std::string::npos);
  EXPECT_EQ(ErrorOf("GIF89a"), "neither a PNG nor a JPEG picture");
  EXPECT_EQ(ErrorOf(""), "neither a PNG nor a JPEG picture");
}

}  // namespace
