/*
 * Sets the size of areas from what they contain or from how another area changes.
 * PreferredAutoSize collects its parts when created and afterwards only adds up their sizes, so
 * parts that come later count after ForceUpdate. ResetWidth measures its label every frame, while
 * AutoLayoutGridView computes its cells once at the start. AdjustRotateUIObj compares its size
 * with the last one it handled, every frame, and passes a change on to its followers.
 */
#include "ui/layout/size_by_content.h"

#include "engine/object/scene_object.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/grid_layout.h"

namespace pelm {

using engine::Area;
using engine::Ref;
using engine::Vector2;

// ---- PreferredAutoSize

void PreferredAutoSize::FindParts() {
  // T follows from the vector passed in, so one search serves both kinds. A flag that is off
  // leaves its list empty.
  const auto found = [this]<class T>(bool counts, std::vector<Ref<T>>& parts) {
    parts.clear();
    if (!counts) return;
    for (T* part : object().AllBelow<T>()) {
      // The size set here would otherwise flow back into the next sum, and the frame would grow
      // with each measurement.
      if (&part->object() != &object()) parts.emplace_back(part);
    }
  };
  found(FindImage, images_);
  found(FindText, texts_);
}

void PreferredAutoSize::OnEnable() {
  UpdateSize();
  // ForceUpdate comes through here as well, so it also gets the second measurement.
  if (DelayUpdate) CallAfter(0, [this] { UpdateSize(); });
}

void PreferredAutoSize::ForceUpdate() {
  FindParts();
  if (IsActive()) OnEnable();
}

void PreferredAutoSize::Update() {
  if (NeedUpdate) UpdateSize();
}

void PreferredAutoSize::UpdateSize() {
  Vector2 size{0, 0};
  for (const auto& image : images_) {
    // Sizes add up along both axes: images of 100x20 and 50x30 make 150x50. The reference is
    // checked first because a part may be gone since it was collected.
    if (image && image->object().IsActive()) size += image->area().SizeDelta();
  }
  for (const auto& text : texts_) {
    if (text && text->object().IsActive()) size += Vector2(text->PreferredWidth(), text->PreferredHeight());
  }
  // This depends on the flags, not on what was found: with a flag set and no visible part, the
  // size stays zero before the defaults and Offset.
  if (!FindImage && !FindText && object().ChildCount() > 0) {
    if (const Area* child = Area::Of(object().Child(0))) size = child->SizeDelta();
  }
  if (!ApplyWidth) size.x = DefaultSize.x;
  if (!ApplyHeight) size.y = DefaultSize.y;
  // Offset is added last, so it also widens an axis that took its length from DefaultSize.
  Area::On(object()).SetSizeDelta(size + Offset);
}

void PreferredAutoSize::Describe(engine::TypeOf<PreferredAutoSize>& type) {
  type.Field<&PreferredAutoSize::FindImage>()
      .Field<&PreferredAutoSize::FindText>()
      .Field<&PreferredAutoSize::DefaultSize>()
      .Field<&PreferredAutoSize::Offset>()
      .Field<&PreferredAutoSize::ApplyWidth>()
      .Field<&PreferredAutoSize::ApplyHeight>()
      .Field<&PreferredAutoSize::NeedUpdate>()
      .Field<&PreferredAutoSize::DelayUpdate>()
      .Method<&PreferredAutoSize::ForceUpdate>()
      .Method<&PreferredAutoSize::UpdateSize>();
}

// ---- ResetWidth

void ResetWidth::OnStart() {
  text_ = object().GetBelow<engine::Text>();
  UpdateSize();
}

void ResetWidth::UpdateSize() {
  if (!text_) return;
  const Vector2 area = text_->area().SizeDelta();
  Vector2 size = area + Vector2(m_Offset, m_High);
  // A preferred width of 120 with m_Offset 10 and m_High 30 gives 130x30, whatever the size of the
  // text's area.
  if (m_IsMutil) size = m_SetHeight ? area : Vector2(text_->PreferredWidth() + m_Offset, m_High);
  Area::On(object()).SetSizeDelta(size);
}

void ResetWidth::Describe(engine::TypeOf<ResetWidth>& type) {
  type.Field<&ResetWidth::m_Offset>()
      .Field<&ResetWidth::m_High>()
      .Field<&ResetWidth::m_SetHeight>()
      .Field<&ResetWidth::m_IsMutil>()
      .Method<&ResetWidth::UpdateSize>();
}

// ---- AutoLayoutGridView

void AutoLayoutGridView::OnStart() {
  auto* grid = object().Get<engine::GridLayout>();
  // An area of 300x200 with col 3 and row 2 gets cells of 100x100. Counts of zero or less leave
  // the grid as it is, which also avoids a division by zero.
  if (grid && col > 0 && row > 0) grid->SetCellSize(Area::On(object()).Size() / Vector2(col, row));
}

void AutoLayoutGridView::Describe(engine::TypeOf<AutoLayoutGridView>& type) {
  type.Field<&AutoLayoutGridView::col>().Field<&AutoLayoutGridView::row>();
}

// ---- AdjustRotateUIObj

void AdjustRotateUIObj::OnCreate() {
  last_size_ = Area::On(object()).SizeDelta();
  for (auto* followers : {&horObjs, &verObjs}) {
    for (UIRotateObj& follower : *followers) {
      if (follower.uiRt) follower.initSize = follower.uiRt->SizeDelta();
    }
  }
}

void AdjustRotateUIObj::Update() {
  const Vector2 size = Area::On(object()).SizeDelta();
  for (int axis : {engine::kHorizontal, engine::kVertical}) {
    const auto& followers = axis == engine::kHorizontal ? horObjs : verObjs;
    // An axis without followers leaves last_size_ alone, so the other axis is still compared with
    // the old size.
    if (size[axis] == last_size_[axis] || followers.empty()) continue;
    // A previous length of zero has no ratio, so it counts as unstretched.
    const float stretched = last_size_[axis] == 0 ? 1 : size[axis] / last_size_[axis];
    for (const UIRotateObj& follower : followers) {
      if (!follower.uiRt) continue;
      Vector2 now = follower.uiRt->SizeDelta();
      if (axis == engine::kHorizontal)
        now.y = stretched * follower.initSize.y;
      else
        now = {stretched * now.x, follower.initSize.y};
      follower.uiRt->SetSizeDelta(now);
    }
    last_size_ = size;  // the other axis too: one step is enough for both
  }
}

void UIRotateObj::Describe(engine::TypeOf<UIRotateObj>& type) { type.Field<&UIRotateObj::uiRt>(); }

void AdjustRotateUIObj::Describe(engine::TypeOf<AdjustRotateUIObj>& type) {
  type.Field<&AdjustRotateUIObj::horObjs>().Field<&AdjustRotateUIObj::verObjs>();
}

}  // namespace pelm
