#include "engine/draw/cpu/pixel_painter.h"

#include <algorithm>

#include "engine/base/parallel.h"
#include "engine/draw/cpu/cover.h"
#include "engine/draw/cpu/filler.h"

namespace engine {

namespace {

using Items = Filler::Items;

/// A part of the target that is small enough to stay close to a core, and what is to be seen there.
struct Tile {
  Region part;
  Items items;
};

std::vector<Tile> Divide(const Region& part) {
  constexpr int kWidth = 256, kHeight = 64;
  std::vector<Tile> tiles;
  int columns = (part.Width() + kWidth - 1) / kWidth, rows = (part.Height() + kHeight - 1) / kHeight;
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      tiles.push_back(
          {{part.left + part.Width() * column / columns, part.bottom + part.Height() * row / rows,
            part.left + part.Width() * (column + 1) / columns, part.bottom + part.Height() * (row + 1) / rows}});
    }
  }
  return tiles;
}

/// Leaves out what lies below the last item that hides it all.
void FindCover(Items items, Tile& tile) {
  tile.items = items;
  bool needs_depth = false;  // what was looked at so far
  for (size_t i = items.size(); i-- > 0;) {
    const Item& item = *items[i];
    Region seen = item.bounds.And(tile.part);
    if (seen.IsEmpty()) continue;
    if (item.look.depth != Look::Depth::Ignore) {
      needs_depth = item.look.depth != Look::Depth::Forget || seen != tile.part;
    } else if (seen == tile.part && !needs_depth && CoverOf(item).And(tile.part) == tile.part) {
      tile.items = items.subspan(i);
      return;
    }
  }
}

/// Finds what of the items and their masks has no triangles yet. Their textures are made ready at once.
void FindNew(Items items, const Region& part, std::vector<const Item*>& found) {
  for (const auto& item : items) {
    if (item->note.triangles || item->bounds.And(part).IsEmpty()) continue;
    found.push_back(item.get());
    if (item->mask.picture) FindNew(item->mask.picture->Items(), Item::kEverywhere, found);
  }
}

void MakeTriangles(const std::vector<Tile>& tiles) {
  std::vector<const Item*> found;
  for (const Tile& tile : tiles) FindNew(tile.items, tile.part, found);
  std::ranges::sort(found);
  found.erase(std::unique(found.begin(), found.end()), found.end());
  size_t corners = 0;
  for (const Item* item : found) {
    if (item->texture) item->texture->Levels();
    if (item->mesh) corners += item->mesh->vertices.size();
  }
  auto make = [&](int i) { found[i]->note.triangles = std::make_shared<const Triangles>(*found[i]); };
  constexpr size_t kWorthSharing = 1000;
  if (corners > kWorthSharing) {
    ParallelFor(static_cast<int>(found.size()), make);
  } else {
    for (size_t i = 0; i < found.size(); ++i) make(static_cast<int>(i));
  }
}

}  // namespace

void PaintPixels(const Picture& picture, Texture& target, const Region& wanted) {
  Region part = wanted.And({0, 0, target.Width(), target.Height()});
  if (part.IsEmpty()) return;
  std::vector<Tile> tiles = Divide(part);
  for (Tile& tile : tiles) FindCover(picture.Items(), tile);
  MakeTriangles(tiles);
  Pixel* pixels = target.Edit().data();
  ParallelFor(static_cast<int>(tiles.size()), [&](int i) {
    const Region& tile = tiles[i].part;
    Pixel* first = pixels + static_cast<ptrdiff_t>(tile.bottom) * target.Width() + tile.left;
    Filler(tile, first, target.Width()).Paint(tiles[i].items);
  });
}

}  // namespace engine
