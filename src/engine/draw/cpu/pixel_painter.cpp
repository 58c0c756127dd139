#include "engine/draw/cpu/pixel_painter.h"

#include <algorithm>

#include "engine/base/parallel.h"
#include "engine/draw/cpu/cover.h"
#include "engine/draw/cpu/filler.h"

namespace engine {

namespace {

using Items = Filler::Items;

/// A tile, the part of it that is wanted, and what is to be seen there.
struct Sight {
  Tile tile;
  Region part;
  Items items;
  Region around = part;  // with the pixels beside it, if they have a say in its smooth edges
};

/// Adds what is wanted of a tile. Parts that overlap become one: two threads mustn't work on the same pixels.
void Add(const Regions& parts, const Tile& tile, const Region& all, std::vector<Sight>& sights) {
  const size_t first = sights.size();
  for (const Region& part : parts) {
    Region wanted = part.And(tile.Pixels()).And(all);
    if (wanted.IsEmpty()) continue;
    for (size_t i = first; i < sights.size();) {
      if (sights[i].part.And(wanted).IsEmpty()) {
        ++i;
        continue;
      }
      wanted = wanted.With(sights[i].part);
      sights.erase(sights.begin() + static_cast<ptrdiff_t>(i));
      i = first;
    }
    sights.push_back({tile, wanted});
  }
}

std::vector<Sight> Divide(const Regions& parts, const Region& all) {
  std::vector<Sight> sights;
  const Region tiles = Tile::Around(all);
  for (int row = tiles.bottom; row < tiles.top; ++row) {
    for (int column = tiles.left; column < tiles.right; ++column) Add(parts, {column, row}, all, sights);
  }
  return sights;
}

/// Leaves out what lies below the last item that hides it all.
void FindCover(Items items, const Region& all, Sight& tile) {
  tile.items = items;
  bool needs_depth = false;  // what was looked at so far
  for (size_t i = items.size(); i-- > 0;) {
    const Item& item = *items[i];
    if (item.bounds.And(tile.around).IsEmpty()) continue;
    if (item.look.smooth) tile.around = tile.part.Grown(Tile::kMargin).And(all);
    const Region seen = item.bounds.And(tile.around);
    if (item.look.depth != Look::Depth::Ignore) {
      needs_depth = item.look.depth != Look::Depth::Forget || seen != tile.around;
    } else if (seen == tile.around && !needs_depth && CoverOf(item).And(tile.around) == tile.around) {
      tile.items = items.subspan(i);
      return;
    }
  }
  tile.around = tile.part;  // beside it may be what others are painting
}

/// On all cores, if it's worth waking them up.
void ForAll(size_t count, bool is_much, const std::function<void(int)>& work) {
  if (is_much) return ParallelFor(static_cast<int>(count), work);
  for (size_t i = 0; i < count; ++i) work(static_cast<int>(i));
}

/// Finds what of the items and their masks has no triangles yet. Their textures are made ready at once.
void FindNew(Items items, const Region& part, std::vector<const Item*>& found) {
  for (const auto& item : items) {
    if (item->note.triangles || item->bounds.And(part).IsEmpty()) continue;
    found.push_back(item.get());
    if (item->mask.picture) FindNew(item->mask.picture->Items(), Item::kEverywhere, found);
  }
}

void MakeTriangles(const std::vector<Sight>& tiles) {
  std::vector<const Item*> found;
  for (const Sight& tile : tiles) FindNew(tile.items, tile.around, found);
  std::ranges::sort(found);
  found.erase(std::unique(found.begin(), found.end()), found.end());
  size_t corners = 0;
  for (const Item* item : found) {
    if (item->texture) item->texture->Levels();
    if (item->mesh) corners += item->mesh->vertices.size();
    if (item->look.smooth) item->mesh->JointsOf(item->part);
  }
  constexpr size_t kMany = 1000;
  ForAll(found.size(), corners > kMany,
         [&](int i) { found[i]->note.triangles = std::make_shared<const Triangles>(*found[i]); });
}

/// Whether one of the items, or of what masks them, has this texture.
bool Show(const Texture& texture, Items items) {
  return std::ranges::any_of(items, [&](const auto& item) {
    return item->texture.get() == &texture || (item->mask.picture && Show(texture, item->mask.picture->Items()));
  });
}

}  // namespace

void PaintPixels(const Picture& picture, Texture& target) {
  Regions all;
  all.Add({0, 0, target.Width(), target.Height()});
  PaintPixels(picture, target, all);
}

void PaintPixels(const Picture& picture, Texture& target, const Regions& parts) {
  if (Show(target, picture.Items())) {  // whoever sees the own picture sees it as it was, however many cores paint
    const Vector2 size = target.Size();
    const auto next = target.Cut({0, 0, size.x, size.y});
    PaintPixels(picture, *next, parts);
    std::ranges::copy(next->Pixels(), target.Edit().begin());
    return;
  }
  const Region all{0, 0, target.Width(), target.Height()};
  std::vector<Sight> tiles = Divide(parts, all);
  if (tiles.empty()) return;
  for (Sight& tile : tiles) FindCover(picture.Items(), all, tile);
  MakeTriangles(tiles);
  Pixel* pixels = target.Edit().data();
  int64_t size = 0;
  for (const Sight& tile : tiles) size += int64_t{tile.part.Width()} * tile.part.Height();
  constexpr int64_t kLarge = 64 * 64;
  ForAll(tiles.size(), size > kLarge, [&](int i) {
    const auto& [tile, part, items, around] = tiles[i];
    Pixel* first = pixels + static_cast<ptrdiff_t>(part.bottom) * target.Width() + part.left;
    if (around == part) return Filler(tile, part, first, target.Width()).Paint(items);
    const int width = around.Width();
    const auto own = std::make_unique_for_overwrite<Pixel[]>(static_cast<size_t>(width) * around.Height());
    Filler(tile, around, own.get(), width).Paint(items);
    const Pixel* from = &own[static_cast<size_t>(part.bottom - around.bottom) * width + part.left - around.left];
    for (int y = part.bottom; y < part.top; ++y, from += width, first += target.Width()) {
      std::copy_n(from, part.Width(), first);
    }
  });
}

}  // namespace engine
