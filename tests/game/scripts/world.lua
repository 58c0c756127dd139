-- Things in the world: shapes and rays, walkers, clips, particles, materials.
local Vector3 = Engine.Vector3
local kAll = 4294967295  -- layers

function Test.RaysMeetColliders()
  local shapes = { BoxCollider = 4.5, SphereCollider = 4.5, CapsuleCollider = 4, MeshCollider = 4.5 }  -- metres up to them
  for name, way in pairs(shapes) do
    local thing, collider = New(nil, name)
    thing.position = Vector3.New(500, 0, 0)
    if name == "MeshCollider" then collider.mesh = Engine.Mesh.Cube() end
    local hit = Engine.Physics.Raycast(Vector3.New(500, -5, 0), Vector3.New(0, 1, 0), 10, kAll)
    Expect(hit.object, thing)
    Expect(hit.distance, way)
    thing:DestroyNow()
  end
  Expect(#Engine.Physics.RaycastAll(Vector3.New(500, -5, 0), Vector3.New(0, 1, 0), 10, kAll), 0)
end

function Test.WalkersGoRoundWhatIsInTheWay()
  Engine.Scenes.Load("Town")
  repeat WaitForSeconds(0.1) until Engine.Scenes.active == "Town"
  WaitForSeconds(0.1)
  local walker, agent = New(nil, "Agent")
  Expect(agent:Warp(Vector3.New(0, 0, -6)), true)
  Expect(agent:SetDestination(Vector3.New(4, 0, -6)), true)
  agent.speed = 8
  WaitForSeconds(2)
  Expect(walker.position.x, 4)
  Expect(agent.remainingDistance, 0)
  local gate = Engine.Scenes.Find("Door_Obstacle"):Get("Obstacle")
  Expect(gate.size.y, 2)
  local view = Engine.Scenes.Find("PF_Home"):Get("HeadLookCameraConfigObj")
  view.m_Config.m_Distance = 9  -- as scripts bring the camera nearer
  Expect(view.m_Config.m_Distance, 9)

  local is_ground = GameTownSceneControl.RandomPoint(walker.position)
  Expect(is_ground, true)
  GameTownSceneControl.GetInst():SetPetFollow(1)
end

function Test.FiguresOnTheIsleAreCalledByNumber()
  local isle, _, _, control = New(nil, "HeadLookCameraConfigObj", "HeadLookCamera", "IsleOfConquestSceneControl")
  control:PlayPlayerAnime(1, AnimType.IDLE)  -- there is none
  control:PlayPlayerAnime(1, AnimType.IDLE, true)
  isle:Destroy()
end

function Test.RenderersHaveLooksOfTheirOwn()
  local thing, renderer = New(nil, "MeshRenderer")
  renderer.mesh = Engine.Mesh.Sphere()
  renderer:SetSharedMaterial(MaterialTool.LoadFromResource("DefaultGray"))
  renderer:OwnMaterial():SetColor("_Color", "#FF0000")
  Expect(renderer:OwnMaterial():GetColor("_Color").r, 1)

  local sorter = thing:Add("SortingLayerController")
  sorter.sortingOrder = 7
  sorter:Apply()
  Expect(renderer.order, 7)

  local holder = thing:Add("MaterialHolder")
  holder.Render, holder.Mats = renderer, { renderer:SharedMaterial() }
  holder:SetRenderMat(0)
  thing:DestroyNow()
end

function Test.EffectsPlayAndEnd()
  local spray, particles = New(nil, "ParticleSystem")
  particles:Stop()
  particles.loops, particles.duration = false, 0.2
  particles:Play()
  Expect(particles.isPlaying, true)
  WaitForSeconds(0.5)
  Expect(particles.isPlaying, false)
  particles:Clear()

  local _, trail = New(spray, "TrailRenderer")
  trail.width = 0.5
  trail:Clear()
  local _, picture = New(spray, "SpriteRenderer")
  picture.flipX = true
  Expect(picture.flipX, true)
  spray:Destroy()
end

function Test.CamerasDrawIntoTextures()
  local texture = Engine.RenderTexture.Take(64, 32, 16)
  Expect(texture.width / texture.height, 2)
  local eye, camera = New(nil, "Camera")
  camera.target = texture
  camera:Render()
  camera.target = nil
  Engine.RenderTexture.GiveBack(texture)

  local _, preview = New(Panel(), "RawImage", "CameraPreview")
  preview = preview.object:Get("CameraPreview")
  preview:SetCamera(camera)
  WaitForSeconds(0.1)
  Expect(preview.object:Get("RawImage").texture ~= nil, true)
  preview.object:Destroy()
  eye:Destroy()
end

function Test.CamerasGlideToPlaces()
  local place = New(nil)
  place.position = Vector3.New(1, 2, 3)
  local _, glide = New(nil, "LerpMoveCamera")
  local has_arrived = false
  glide.OnMoveFinished = function() has_arrived = true end
  glide:MoveTo(place)
  for _ = 1, 400 do
    if has_arrived then break end
    WaitForEndOfFrame()
  end
  Expect(has_arrived, true)
end

function Test.CurvesLeadTweens()
  local a, b, c = Vector3.New(0, 0, 0), Vector3.New(1, 2, 0), Vector3.New(2, 0, 0)
  Expect(uTools.uTweenBezier.GetBezierPoint(0.5, a, b, c).y, 1)
  local thing = New(nil)
  local shake = uTools.uTweenShake.Begin(thing, Vector3.New(1, 0, 0), 0.1, 0)
  Expect(shake.target, thing)
  WaitForSeconds(0.3)
  local path = thing:Add("uTweenPath")
  path.path = { a, b, c }
  Expect(#path.path, 3)
  thing:Destroy()
end

function Test.CurvesOfDesignersCanBeAsked()
  local thing, helper = New(nil, "AnimationCurveHelper")
  helper.curve = { { 0, 0 }, { 1, 4 } }
  Expect(helper:Evaluate(1), 4)
  thing:Destroy()
end

function Test.SoundsAreHeardByAListener()
  local thing, source = New(nil, "SoundSource", "Listener")
  source.clip = Engine.Resources.Load("sounds/horn", "SoundClip")
  Expect(source.clip.length > 0, true)
  source:Play()
  Expect(source.isPlaying, true)
  source:Stop()
  thing:Destroy()
end

function Test.WhatMovesIsARigidBody()
  local thing, body = New(nil, "RigidBody")
  body.usesGravity, body.constraints = false, 14
  Expect(body.constraints, 14)
  thing:Destroy()
end

function Test.PlacesHaveNumbersAndLooks()
  local place, part = New(nil, "DungeonMapPect")
  Expect(part.AreaPect, -1)
  local range = place:Add("NodeRange")
  range.first, range.last = 2, 5
  Expect(range.last - range.first, 3)
  place:Add("GameTownShaderControl")
  Expect(GameTownShaderControl.GetInst().object, place)
  place:Destroy()
end

function Test.DoorsHaveStates()
  local door, machine = New(nil, "StateMachine")
  Expect(machine:IsOn("Open"), false)
  door:Destroy()
end

function Test.ArrowsLeadThroughTheTown()
  local guide, way = New(nil, "TutorialNav")
  way.Distance = 2
  way:Hide()
  guide:Destroy()
end
