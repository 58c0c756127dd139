/*
 * Gives plain colors as floats and as bytes, for drawing and comparing.
 */
#pragma once

#include "engine/material/texture.h"

constexpr engine::Color kRed{1, 0, 0, 1}, kBlue{0, 0, 1, 1}, kWhite{1, 1, 1, 1};
constexpr engine::Pixel kRedPixel{255, 0, 0, 255}, kBluePixel{0, 0, 255, 255}, kBlack{0, 0, 0, 255}, kClear{0, 0, 0, 0};
