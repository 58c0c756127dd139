/*
 * Makes the sample's figures or draws some of their clips, depending on the number of arguments.
 * With the sample alone, MakeAll writes the shared materials and the spot, builds all figures in
 * memory and then writes a bundle for each. With more, the arguments go to DrawSheet. Errors
 * thrown on the way end up in main, which prints them and returns 1.
 */
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>

#include "engine/material/image_file.h"
#include "game/register.h"
#include "tools/figures/bird.h"
#include "tools/figures/crab.h"
#include "tools/figures/face.h"
#include "tools/figures/person.h"
#include "tools/figures/sheet.h"

using figures::Color;
using figures::Person;

static const char* const kHelp =
    "Usage: figures SAMPLE\n"
    "       figures SAMPLE PICTURE FIGURE YAW CLIP...\n\n"
    "Makes the people and animals of the sample, with all that they can do.\n"
    "Or draws moments of their clips into a PNG file, a single clip larger:\n"
    "figures sample run.png Mira 60 Run_01 Atk_01\n";

static void Put(const std::string& path, const std::string& bytes) {
  std::ofstream file(path, std::ios::binary);
  if (!(file << bytes)) throw std::runtime_error("can't write " + path);
}

/// What all figures share.
static void WriteCommon(const std::string& folder) {
  std::filesystem::create_directories(folder);
  // The templates refer to these files as "figures/skin", "figures/shadow" and "figures/spot", so
  // a new name here has to be changed in figure.cpp too.
  Put(folder + "/skin.material.json", "{ \"shader\": \"BrixGame/Character/Standard_Toon_light\" }\n");
  Put(folder + "/shadow.material.json",
      "{ \"shader\": \"BrixGame/Character/Shadow\", \"queue\": 2550, \"values\": { \"textures\": { \"_MainTex\": "
      "\"figures/spot\" } } }\n");
  Put(folder + "/spot.mesh.json", "{ \"shape\": \"plane\", \"normals\": [] }\n");
  Put(folder + "/spot.png", engine::WritePng(*figures::DrawSpot()));
}

// Takes red from the highest byte: 0xF0BE96 gives 240, 190 and 150, or about 0.94, 0.75 and 0.59.
// Alpha is 1.
static Color Hex(unsigned rgb) {
  return {(rgb >> 16 & 255) / 255.0f, (rgb >> 8 & 255) / 255.0f, (rgb & 255) / 255.0f, 1};
}

static void MakeAll(const std::string& sample) {
  WriteCommon(sample + "/package/resources/figures");
  // Fields left out keep the defaults of Person. The named ones have to stay in the order in which
  // the struct declares them.
  const Person people[] = {
      {.name = "Mira",
       .skin = Hex(0xF0BE96),
       .hair = Hex(0x6B3A2E),
       .coat = Hex(0xF2B33D),
       .trim = Hex(0xF2705A),
       .trousers = Hex(0x3A4A6B),
       .boots = Hex(0x2FA39A)},
      {.name = "Captain",
       .height = 1.04f,
       .skin = Hex(0xD9A27C),
       .hair = Hex(0x2B2A33),
       .coat = Hex(0x3E6C9B),
       .trim = Hex(0xFFF6E6),
       .trousers = Hex(0xF3DFB8),
       .boots = Hex(0x9A6B4B)},
      {.name = "Bram",
       .height = 1.12f,
       .girth = 1.22f,
       .skin = Hex(0xEBB08C),
       .hair = Hex(0xF3EEE4),
       .coat = Hex(0x2F4368),
       .trim = Hex(0xF2705A),
       .trousers = Hex(0x4A4F66),
       .boots = Hex(0x3B332F),
       .style = Person::Style::Smith},
  };
  // In Bird the head takes its colour from the back and the feet from the tip of the beak unless
  // they are given. Without its own, this head would be as grey as the back.
  const figures::Bird gull{.name = "Gull",
                           .size = 1.75f,
                           .back = Hex(0x8E9DB0),
                           .front = Hex(0xFBF8F2),
                           .head = Hex(0xFBF8F2),
                           .wing_tip = Hex(0x3A4054),
                           .beak = Hex(0xF4B23E),
                           .band = Hex(0xE8563F),
                           .beak_tip = Hex(0xF4B23E),
                           .feet = Hex(0xF0A24A),
                           .beak_length = 1.25f,
                           .beak_height = 0.62f,
                           .is_grumpy = true};
  // All are built before the first is written, so an error while building leaves the old bundles
  // untouched.
  std::vector<figures::Figure> all{figures::MakeBird({.name = "Pip"}), MakeBird(gull), figures::MakeCrab("Crab")};
  for (const Person& person : people) all.push_back(figures::MakePerson(person));
  for (const figures::Figure& figure : all) {
    Write(figure, sample + "/bundles");
    // Counts the body alone, without the triangles of a face.
    std::printf("%s: %zu triangles, %zu clips\n", figure.name.c_str(), figure.body.Triangles(), figure.moves.size());
  }
}

int main(int count, char** words) try {
  // The count includes the program's name. A picture needs at least six words, one clip among
  // them, so three to five get the help and a result of 2, as does none at all.
  if (count != 2 && count < 6) return std::fputs(kHelp, stderr), 2;
  pelm::RegisterClient();
  // DrawSheet takes the figure and the clips before the picture, unlike the command line. A yaw
  // that isn't a number makes stof throw, and main reports it below.
  if (count == 2)
    MakeAll(words[1]);
  else
    figures::DrawSheet(words[1], words[3], {words + 5, words + count}, words[2], std::stof(words[4]));
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
