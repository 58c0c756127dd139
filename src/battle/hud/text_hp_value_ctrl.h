#pragma once

#include <map>
#include <string>

#include "engine/object/behaviour.h"
#include "ui/item_template.h"

namespace pelm {

class BattleTextPoolCtrl;

/// Shows what happens to fighters: numbers and texts that pop up over them. How one moves and fades stands in its
/// template.
class TextHPValueCtrl : public engine::Behaviour {
 public:
  // One for each kind, with a BattleTextPoolCtrl on it.
  ItemTemplate m_kTextDamage, m_kTextRecover, m_kTextCritical, m_kTextAbsorb, m_kImgDefense;
  ItemTemplate m_kTextSkillDescribe, m_kTextBuffBenefit, m_kTextBuffHarmful;
  ItemTemplate m_kImageBuffIcon;  // which scripts take from the pool "Image_BuffIcon" themselves
  void SetPoolItemData();         // makes the first copy of each
  void ClearPools();

  void DisplayTextDamage(int value, engine::SceneObject& target);  // several on one target stand over each other
  void ResetDamageOffset() { damages_.clear(); }                   // the next one stands at its usual place again
  engine::Vector3 m_damageOffset{0, 0, 0};                         // from one damage to the next above it
  void DisplayTextRecover(int value, engine::SceneObject& target);
  void DisplayTexCritical(int value, engine::SceneObject& target);
  void DisplayTexAbsorb(const std::string& text, engine::SceneObject& target);
  void DisplayImgDefense(int picture, engine::SceneObject& target);
  void DisplayTexSkillDescribe(const std::string& text, engine::SceneObject& target);  // moves with it
  void DisplayTexBuffBenefit(int text, engine::SceneObject& target);                   // the numbers of skill texts
  void DisplayTexBuffHarmful(int text, engine::SceneObject& target);

  static void Describe(engine::TypeOf<TextHPValueCtrl>& type);

 private:
  struct Kind {
    const char* pool;
    ItemTemplate TextHPValueCtrl::*original;
  };
  static const Kind kDamage, kRecover, kCritical, kAbsorb, kDefense, kSkill, kBenefit, kHarmful, kIcon;
  static const Kind* const kKinds[];

  /// A copy at the target, ready to be filled; nullptr if the kind has no template.
  BattleTextPoolCtrl* Spawn(const Kind& kind, const engine::SceneObject& target,
                            engine::Vector3 offset = engine::kZero);
  void OnDestroy() override { ClearPools(); }

  std::map<int32_t, int> damages_;  // numbers that each target has had
};

}  // namespace pelm
