/*
 * Registers the engine's types by calling one function for each folder; a new folder with such
 * types needs its header included and its call added here.
 */
#include "engine/register.h"

#include "engine/animation/register.h"
#include "engine/asset/register.h"
#include "engine/audio/register.h"
#include "engine/input/register.h"
#include "engine/material/register.h"
#include "engine/navigation/register.h"
#include "engine/physics/register.h"
#include "engine/render/register.h"
#include "engine/ui/register.h"

namespace engine {

void RegisterEngine() {
  RegisterAnimation();
  RegisterAsset();
  RegisterAudio();
  RegisterInput();
  RegisterMaterial();
  RegisterNavigation();
  RegisterPhysics();
  RegisterRender();
  RegisterUi();
}

}  // namespace engine
