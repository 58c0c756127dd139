/*
 * Pops up numbers, words and pictures over fighters, each taken from a pool of its kind. A Kind
 * ties the name of a pool to the template field it is copied from. The Display methods go through
 * Spawn, which places a copy at the target, and then fill it; the filling also starts the time
 * after which the copy returns to its pool. Scripts can fill the pools early with SetPoolItemData,
 * and ClearPools runs at the latest when the object is destroyed.
 */
#include "battle/hud/text_hp_value_ctrl.h"

#include "assets/pools/pool_module.h"
#include "battle/hud/battle_text_pool_ctrl.h"
#include "framework/game_modules.h"
#include "text/language_service.h"

namespace pelm {

using engine::SceneObject;
using Self = TextHPValueCtrl;

// The second part is a pointer to a member, so one shared table serves each instance with its own
// templates.
const Self::Kind Self::kDamage{"Text_Damage", &Self::m_kTextDamage};
const Self::Kind Self::kRecover{"Text_Recover", &Self::m_kTextRecover};
const Self::Kind Self::kCritical{"Text_Critical", &Self::m_kTextCritical};
const Self::Kind Self::kAbsorb{"Text_Absorb", &Self::m_kTextAbsorb};
const Self::Kind Self::kDefense{"Img_Defense", &Self::m_kImgDefense};
const Self::Kind Self::kSkill{"Text_SkillDescribe", &Self::m_kTextSkillDescribe};
const Self::Kind Self::kBenefit{"Text_BuffBenefit", &Self::m_kTextBuffBenefit};
const Self::Kind Self::kHarmful{"Text_BuffHarmful", &Self::m_kTextBuffHarmful};
const Self::Kind Self::kIcon{"Image_BuffIcon", &Self::m_kImageBuffIcon};
// SetPoolItemData and ClearPools walk this list. A kind left out could still be spawned, but its
// pool would be neither prepared nor cleared here.
const Self::Kind* const Self::kKinds[] = {&kDamage, &kRecover, &kCritical, &kAbsorb, &kDefense,
                                          &kSkill,  &kBenefit, &kHarmful,  &kIcon};

void TextHPValueCtrl::SetPoolItemData() {
  for (const Kind* kind : kKinds) {
    if (const ItemTemplate& original = this->*kind->original)
      Module<PoolModule>().CreatePool(kind->pool, original.Get(), 1, false, &object());
  }
}

void TextHPValueCtrl::ClearPools() {
  // Asked for as a pointer that may be null, because this also runs from OnDestroy, when the pools
  // may be gone before it.
  auto* pools = engine::The<GameModules>().Get<PoolModule>();
  for (const Kind* kind : kKinds) {
    if (pools && pools->CheckPoolExist(kind->pool)) pools->Clear(false, kind->pool);
  }
}

BattleTextPoolCtrl* TextHPValueCtrl::Spawn(const Kind& kind, const SceneObject& target, engine::Vector3 offset) {
  const ItemTemplate& original = this->*kind.original;
  if (!original) return nullptr;
  // Asks for the pool at each call, so a text can appear without SetPoolItemData having run
  // before.
  const auto pool = Module<PoolModule>().CreatePool(kind.pool, original.Get(), 1, false, &object());
  constexpr bool kPausesWithBattle = false;
  auto* text = Lend<BattleTextPoolCtrl>(*pool, target.Position() + offset, target.Rotation(), kPausesWithBattle);
  if (text) text->object().SetLocalScale(engine::kOne);
  return text;
}

void TextHPValueCtrl::DisplayTextDamage(int value, SceneObject& target) {
  // Counts after reading, so the first number stands at the target itself. With an offset of 0.5
  // upwards, the second stands at 0.5 and the third at 1. The count goes on until
  // ResetDamageOffset, even when earlier numbers have vanished.
  const auto shown = static_cast<float>(damages_[target.InstanceId()]++);
  if (auto* text = Spawn(kDamage, target, m_damageOffset * shown)) text->SetImageNum(value);
}

void TextHPValueCtrl::DisplayTextRecover(int value, SceneObject& target) {
  if (auto* text = Spawn(kRecover, target)) text->SetImageNum(value);
}

void TextHPValueCtrl::DisplayTexCritical(int value, SceneObject& target) {
  if (auto* text = Spawn(kCritical, target)) text->SetImageNum(value);
}

void TextHPValueCtrl::DisplayTexAbsorb(const std::string& words, SceneObject& target) {
  if (auto* text = Spawn(kAbsorb, target)) text->SetValue(words);
}

void TextHPValueCtrl::DisplayImgDefense(int picture, SceneObject& target) {
  if (auto* text = Spawn(kDefense, target)) text->SetSprite(picture);
}

void TextHPValueCtrl::DisplayTexSkillDescribe(const std::string& words, SceneObject& target) {
  BattleTextPoolCtrl* text = Spawn(kSkill, target);
  if (!text) return;
  text->object().SetParent(&target);
  // The local scale is relative to the parent, so it is set again after the parent has changed.
  text->object().SetLocalScale(engine::kOne);
  text->SetValue(words);
}

void TextHPValueCtrl::DisplayTexBuffBenefit(int id, SceneObject& target) {
  // The id is looked up among the skill texts, so the popup shows words and not the number.
  if (auto* text = Spawn(kBenefit, target))
    text->SetValue(LanguageService::Instance().GetFromFile(TextType::SKILL, id));
}

void TextHPValueCtrl::DisplayTexBuffHarmful(int id, SceneObject& target) {
  if (auto* text = Spawn(kHarmful, target))
    text->SetValue(LanguageService::Instance().GetFromFile(TextType::SKILL, id));
}

void TextHPValueCtrl::Describe(engine::TypeOf<TextHPValueCtrl>& type) {
  type.ForScripts()
      .Field<&Self::m_kTextDamage>()
      .Field<&Self::m_kTextRecover>()
      .Field<&Self::m_kTextCritical>()
      .Field<&Self::m_kTextAbsorb>()
      .Field<&Self::m_kImgDefense>()
      .Field<&Self::m_kTextSkillDescribe>()
      .Field<&Self::m_kTextBuffBenefit>()
      .Field<&Self::m_kTextBuffHarmful>()
      .Field<&Self::m_kImageBuffIcon>()
      .Field<&Self::m_damageOffset>();

  type.Method<&Self::SetPoolItemData>()
      .Method<&Self::ClearPools>()
      .Method<&Self::ResetDamageOffset>()
      .Method<&Self::DisplayTextDamage>()
      .Method<&Self::DisplayTextRecover>()
      .Method<&Self::DisplayTexCritical>()
      .Method<&Self::DisplayTexAbsorb>()
      .Method<&Self::DisplayImgDefense>()
      .Method<&Self::DisplayTexSkillDescribe>()
      .Method<&Self::DisplayTexBuffBenefit>()
      .Method<&Self::DisplayTexBuffHarmful>();
}

}  // namespace pelm
