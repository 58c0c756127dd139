#include "login/login_scene_ctrl.h"

#include "config/log/debug_log.h"

namespace pelm {

static engine::Ref<LoginSceneCtrl> instance;

LoginSceneCtrl* LoginSceneCtrl::GetInst() { return instance.Get(); }

void LoginSceneCtrl::OnCreate() {
  instance = this;
  DebugLog::LogFormat("LoginSceneCtrl Awake");
}

void LoginSceneCtrl::OnStart() { DebugLog::LogFormat("LoginSceneCtrl Start"); }

}  // namespace pelm
