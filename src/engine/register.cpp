#include "engine/register.h"

#include "engine/physics/register.h"
#include "engine/render/register.h"

namespace engine {

void RegisterEngine() {
  RegisterPhysics();
  RegisterRender();
}

}  // namespace engine
