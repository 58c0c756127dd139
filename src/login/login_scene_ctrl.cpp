/*
 * Keeps a reference to the LoginSceneCtrl that was created last, for GetInst to return; a newer
 * one replaces it.
 */
#include "login/login_scene_ctrl.h"

#include "config/log/debug_log.h"

namespace pelm {

static engine::Ref<LoginSceneCtrl> login_scene;

LoginSceneCtrl* LoginSceneCtrl::GetInst() { return login_scene.Get(); }

void LoginSceneCtrl::OnCreate() {
  login_scene = this;
  DebugLog::LogFormat("LoginSceneCtrl Awake");
}

void LoginSceneCtrl::OnStart() { DebugLog::LogFormat("LoginSceneCtrl Start"); }

}  // namespace pelm
