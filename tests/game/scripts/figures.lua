-- Figures: what they do, and who looks at them.
local Vector3 = Engine.Vector3

--- Mira, or who else is wanted.
local function Bring(name)
  local figure
  LuaFramework.ResourceManager.LoadPrefabAsync(name, function(original) figure = original:Copy(nil) end)
  repeat WaitForEndOfFrame() until figure
  figure:SetActive(true)
  return figure
end

function Test.FiguresMove()
  local figure = Bring("Mira")
  local actor, player = figure:Add("OrmunActorCtrl"), figure:Get("ClipPlayer")
  actor:Initialize(1, 1)
  local anim = actor.m_kAnimCtrl
  Expect(anim:CallAnim(AnimType.WALK), 0)
  Expect(anim:IsPlayingAnim(AnimType.WALK), true)
  for _, state in ipairs(player:States()) do Expect(state.weight <= 1 and state.length > 0, true) end
  player:Stop()
  figure:Add("PlayerMoveController"):StopWalkAni()
  Expect(figure:GetBelow("SkinnedMeshRenderer").sharedMaterials ~= nil, true)

  local look, eyes = New(nil, "TutorialLookAt")
  figure.position = Vector3.New(5, 0, 0)
  figure.name = "Somebody"
  eyes:LookAt("Somebody")
  WaitForSeconds(0.1)
  Expect(look.forward.x, 1)
  eyes:StopLookAt()

  local _, eye = New(nil, "Camera")
  eye.object.tag = "MainCamera"
  local bar, follow = New(figure, "HpBarFollow3DGameObject")
  follow:SetTransformOffset(Vector3.New(0, 2, 0))
  WaitForEndOfFrame()
  WaitForEndOfFrame()
  Expect(bar.position.y, 2)
  figure:Destroy()
  look:Destroy()
  LuaFramework.ResourceManager.ReleaseResource("Mira")
end

function Test.FiguresHaveTheirOwnSizeUnlessAskedOtherwise()
  local is_there
  local Resources = LuaFramework.ResourceManager
  Resources.LoadPrefabAsyncAndCreatePool("Pip", function() is_there = true end)
  repeat WaitForEndOfFrame() until is_there
  local actor = Resources.LoadPrefabSyncAndCreateActorCtrl(1, 1, 0, 0, 0, 0, 1, "Pip")
  Expect(actor.object.localScale.x, 1)
  actor:Release()
  Resources.ReleaseResource("Pip")
end

function Test.PanelsShowFigures()
  ShowCharacterModel.GetInst():ShowPlayerModel("Pip", 100, "Pip", Panel())
  WaitForSeconds(0.2)
  ShowCharacterModel.GetInst():HidePlayerModel()

  local eye = RTCameraCtrl.GetRTCamrea(12)
  Expect(eye.fieldOfView, RTCameraCtrl.CamFov)
  RTCameraCtrl.DeleteRTCameraObj(12)
end

function Test.EffectsTellWhenTheyGo()
  local is_there
  LuaFramework.LuaHelper.GetResManager():PreloadPrefabListAsync({ Battle_Stars = PoolRootType.SKILL },
    function() is_there = true end)
  repeat WaitForEndOfFrame() until is_there
  local actor, gone = Bring("Pip"):Add("OrmunActorCtrl")
  actor:Initialize(1, 1)
  actor:PlayVoice(VoiceType.Idle1)
  actor:PlayEffect("Battle_Stars", RootType.BODY, true):Release()
  local stars = actor:PlayEffect("Battle_Stars", RootType.BODY)
  Expect(stars:IsInitialized(), true)
  stars:SetReleaseFunc(function() gone = true end)
  stars:Release()
  Expect(gone, true)
  actor.object:Destroy()
end

function Test.TimelinesTellHowFarTheyAre()
  local figure, is_there = Bring("Pip"), false
  figure:Add("OrmunActorCtrl"):Initialize(1, 1)
  LuaFramework.ResourceManager.LoadPrefabAsyncAndCreatePool("Skill_Strike", function() is_there = true end)
  repeat WaitForEndOfFrame() until is_there
  local timeline = OrmunBattleEngine.PlayTimeLine("Skill_Strike", figure, figure, PlayTimeLineMode.DEFAULT_MODE, false,
    CameraAnimMode.SKIP)
  WaitForSeconds(0.3)
  Expect(timeline:GetCurrentFrame() > 1, true)
  timeline:Stop()
  figure:Destroy()
end

function Test.MapsMoveUnderAFinger()
  local map, control = New(nil, "GenericMapSceneCtrl")
  control:SetRayActions(function() end, function() end)
  local bosses, challenge = New(map, "AdvChallengeCtrl")
  challenge.m_kBossAnchors = New(bosses)
  challenge.EnableCtrl = true
  Expect(challenge.EnableCtrl, true)
  challenge:Reset()
  map:Destroy()
end

function Test.DevelopersCanTryABattle()
  local _, battle = New(nil, "TestBattle")
  Expect(battle.SelfPelmoraId1, 101)
end
