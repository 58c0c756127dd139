#include "update/ask_to_try_again.h"

#include <stdexcept>

#include "script/boxes/question.h"
#include "update/resource_update_module.h"

namespace pelm {

StillPictures::StillPictures() : were_playing_(false) {
  ResourceUpdateModule* update = ResourceUpdateModule::GetInst();
  if (!update || !update->Panel()) return;
  were_playing_ = update->Panel()->IsPlaying();
  update->PausePlayLoadingImage();
}

StillPictures::~StillPictures() {
  if (!were_playing_) return;
  if (ResourceUpdateModule* update = ResourceUpdateModule::GetInst()) update->StartPlayLoadingImage(false);
}

engine::Routine AskToTryAgain(std::string text) {
  const StillPictures still;
  const bool pressed = co_await Confirm(text);
  if (!pressed) throw std::runtime_error("nobody has answered: " + text);
}

}  // namespace pelm
