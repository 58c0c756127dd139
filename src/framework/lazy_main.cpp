/*
 * Waits two seconds after its start, then switches on the skill object and after it the game
 * manager.
 */
#include "framework/lazy_main.h"

#include "engine/object/scene_object.h"

namespace pelm {

void LazyMain::OnStart() {
  CallAfter(2, [this] {
    skillObj->SetActive(true);
    gameManager->SetActive(true);
  });
}

void LazyMain::Describe(engine::TypeOf<LazyMain>& type) {
  type.Field<&LazyMain::gameManager>().Field<&LazyMain::skillObj>();
}

}  // namespace pelm
