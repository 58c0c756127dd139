#pragma once

#include <benchmark/benchmark.h>
#include <cairo.h>

#include "bench/all_cores.h"

namespace bench {

/// What the painter's bounds are measured by: how long a library for drawing takes for the same. `paint` gets a canvas
/// as large as the screen and a picture of that size, which can be seen through.
template <class Paint>
void OnCairo(benchmark::State& state, int width, int height, const Paint& paint) {
  cairo_surface_t* screen = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, 1334, 750);
  cairo_surface_t* picture = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
  cairo_t* drawing = cairo_create(picture);
  cairo_set_source_rgba(drawing, 0.5, 0.3, 0.7, 0.5);
  cairo_paint(drawing);
  cairo_destroy(drawing);
  OnAllCores(state, [&] {
    cairo_t* canvas = cairo_create(screen);
    paint(canvas, picture);
    cairo_destroy(canvas);
  });
  cairo_surface_destroy(picture);
  cairo_surface_destroy(screen);
}

}  // namespace bench
