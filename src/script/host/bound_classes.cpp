#include "script/host/bound_classes.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/control/commands.h"
#include "engine/data/format.h"
#include "engine/type/type.h"
#include "script/host/lua/runtime.h"

namespace pelm {

using engine::Type;

namespace {

struct Module {
  std::string name;
  std::string_view classes;  // with blanks between them
};

/// Every class that the game's scripts expect. It decides nothing: a class says in its Describe that it is for them.
const std::vector<Module>& Modules() {
  static const std::vector<Module> modules = {
      {"",
       "Debug TestBattle CameraModule OrmunBattleEngine OrmunBattleFormation OrmunActorCtrl "
       "HpBarFollow3DGameObject DelayTimeRemove BattleCountDown SmoothTranslateSortObj TextHPValueCtrl "
       "UITools HPBarFollow RootType AnimType LuaPlayer LuaGuild LuaActor ScrollViewLayout "
       "LongPressEventTrigger CameraPreview PointerTrigger GameTownShaderControl TextPic SceneDollBase "
       "GameTownSceneControl AdventureLevelCtrl SceneSchedulerNative UI_FadeInOut_Manager FloatType "
       "UI_Waiting_Panel_Manager UI_MessageInfo_Update UIWarpContent UIGroupWarpContent UIRingWrapContent "
       "TextType LanguageService OrmunCmtTimeLineCtrl FriendChatTools HighLightHelper UIDiffSizeWarpContent "
       "DramaWordPlay ShowCharacterModel PageScrollTool CaretPosRecorder CountDownTimer ReScrollRect "
       "PrefabHelper EffectPlayer EnhancedScrollView EnhancedScrollView2D UIScreenAdapter SlideType "
       "SortingLayerController FileCacheManager DropDownHelper AnimationCurveHelper GameHomeSceneControl "
       "GameGuildSceneControl DropHandCard DragHandCard ClickHandCard Gradient SDKPushXG AudioManager "
       "SoundType AnimationCtrl SceneTapForLua PlayTimeLineMode CameraAnimMode PelmoraRotateController "
       "IsleOfConquestSceneControl BlurShotManager DialogueMgr DStepInfo DialogueAction ShowUIModel "
       "BubbleInfo NodeRange AdventureMapCtrl DungeonMapPect PelmProfiler PlayerPrefsX Client LoginManager "
       "LanguageMgr TutorialHelper ElementSide TutorialLookAt TutorialNav UI_MaskScreenSwitch_Update "
       "NoDrawBlock DeviceTool AdvChallengeCtrl LerpMoveCamera RoleController ShrinkText UIIsleCtrl "
       "UIReplaceDisplayItem UIDisplayOneByOne ShadowProjector GenericMapSceneCtrl MapCameraCtrl "
       "UIImageText MaterialTool MaterialHolder DeviceLevel PlayerMoveController PoolRootType DelayLuaFun "
       "EmojiText FTPTool DailyFlag HeadLookCameraConfigObj HeadLookCameraConfig RTCameraCtrl DebugConfig "
       "VoiceType UICharLimit ClientConfig UIDragCtrl OrmunBattleVersion DynamicResolution DESHelper View "
       "Base Manager GameModule SceneCharCtrl JsonConfigBase"},
      {"Engine",
       "Application Time Screen Input Resources Scenes SceneObject Texture RenderTexture Sprite Material "
       "Mesh Camera Light Renderer MeshRenderer SkinnedMeshRenderer SpriteRenderer TrailRenderer "
       "ParticleSystem Physics Collider BoxCollider SphereCollider CapsuleCollider MeshCollider RigidBody "
       "ClipPlayer ClipState StateMachine SoundSource SoundClip Listener Template Key"},
      {"Engine.UI",
       "Area Canvas CanvasScaler CanvasGroup Mask Graphic Image RawImage TouchArea Text Shadow Outline "
       "Button Toggle ToggleGroup Slider ScrollBar ScrollView InputField DropDown HorizontalLayout "
       "VerticalLayout GridLayout ContentFit LayoutElement HollowOutMask"},
      {"Engine.Events", "EventSystem PointerEvent"},
      {"Engine.Navigation", "Agent Obstacle"},
      {"LuaFramework",
       "Util AppConst LuaHelper LuaBehaviour GameManager LuaManager PanelManager ThreadManager "
       "ResourceManager DownloadManager"},
      {"GameBase", "PoolCtrl"},
      {"uTools",
       "MyDragObject uTweenFloat uTweenText uTweenImage uTweenPosition uTweenRect uTweenSliderExt "
       "uTweenWorldPosition uTweenLocalPosition uTweenGameObjectTranslate "
       "uTweenGameObjectTranslatePosToScreen uTweenPath uTweenBezier EaseType uTweenScale uTweenAlpha "
       "uTweenScrollbar uTweenShake uTween_float uTweener uTween_Engine_Vector3 uTween_Engine_Vector2 "
       "uTween_Engine_SceneObject"},
      {"LanguageMgr", "Config"},
  };
  return modules;
}

/// Kinds of callbacks, which scripts make of a function. Those of System are in "prelude/system.lua".
const std::vector<Module>& Delegates() {
  static const std::vector<Module> delegates = {
      {"GameBase.PoolCtrl", "ReleaseFunc"},
      {"OrmunBattleEngine", "PauseEvent StopEvent"},
      {"UIWarpContent", "OnInitializeItem OnStopFun OnStartDragFun"},
      {"UIGroupWarpContent", "OnInitializeItem OnStopFun OnStartDragFun"},
      {"UIRingWrapContent", "OnInitializeItem"},
      {"UIDiffSizeWarpContent", "OnInitializeItem OnLoadHistoryItem"},
      {"ReScrollRect",
       "OnScrollBeginDrag OnScrollBeginDragWithParam OnScrollEndDrag OnScrollEndDragWithParam OnScrollDrag "
       "OnScrollDragWithParam OnScrollExit OnScrollExitWithParam"},
  };
  return delegates;
}

const Type* FindClass(const Module& module, const std::string& name) {
  const Type* type = Type::Find(module.name.empty() ? name : module.name + "." + name);
  return type && type->IsForScripts() && type->Module() == module.name ? type : nullptr;
}

void ForEachName(const std::vector<Module>& modules,
                 const std::function<void(const Module& module, const std::string& name)>& visit) {
  for (const Module& module : modules) {
    for (std::string_view name : engine::Split(module.classes, ' ')) visit(module, std::string(name));
  }
}

}  // namespace

void BindClasses(lua::Runtime& runtime) {
  const double start = engine::The<engine::Clock>().RealTime();
  for (const Type* type : Type::Registered()) {
    if (type->IsForScripts()) runtime.Bind(*type);
  }
  ForEachName(Delegates(),
              [&](const Module& module, const std::string& name) { runtime.BindDelegate(name, module.name); });
  const double seconds = engine::The<engine::Clock>().RealTime() - start;
  engine::The<engine::Log>().Info(engine::Format("Register lua type cost time: {0}", seconds));
}

/// What scripts expect, but nobody has registered.
static engine::RoutineOf<std::string> ListMissing(engine::Words) {
  std::string missing;
  ForEachName(Modules(), [&](const Module& module, const std::string& name) {
    if (!FindClass(module, name)) missing += (module.name.empty() ? "" : module.name + ".") + name + "\n";
  });
  co_return missing;
}

void AddMissingCommand() {
  engine::The<engine::Commands>().Add("missing", "", "lists the classes that scripts expect and that aren't there yet",
                                      ListMissing);
}

}  // namespace pelm
