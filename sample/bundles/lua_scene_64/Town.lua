-- The harbour: people to talk to, and the ways to everywhere else.
Town = {}

local kWalk = 1  -- the kind of what is only walked on
local kMe = 1    -- the player's number
local kMarker = "Ui_Arrow_02"       -- lies where the player is heading
local resources = LuaFramework.ResourceManager
local town
local chosen  -- by the touch that is just being told
local goal    -- the person or place that the captain is heading for

local people = {  -- at the places Npc_1 to Npc_3
  { id = 1, model = "Mira", name = "Mira" },
  { id = 2, model = "Bram", name = "Bram" },
  { id = 3, model = "Pip", name = "Pip" },
}

local function TalkToMira()
  local step = Story.At()
  if step == Story.Arrived then
    GL_DialogueCtrl.Talk(1, function()
      Story.Reach(Story.Asked)
      Tutorial.Point("Places/PF_root/PF_AirShip/Sign", Words[30], nil)
    end)
  elseif step == Story.Found then
    GL_DialogueCtrl.Talk(3, function()
      Bag.Remove("Fish")  -- it goes up the lighthouse
      Story.Reach(Story.Lit)
      Town.Light()
    end)
  else
    GL_DialogueCtrl.Talk(step == Story.Lit and 6 or 2, nil)
  end
end

local talks = { TalkToMira, function() GL_DialogueCtrl.Talk(4, nil) end, function() GL_DialogueCtrl.Talk(5, nil) end }

local ways = {
  PF_AirShip = function() Places.Go("Coast") end,
  PF_Home = function()
    town:TryPlayGoHome(1.2, function()
      Places.Go("Home", function() town:EnterTownWithLeaveHomeAni(nil) end)
    end)
  end,
  PF_Businessman = function() Places.Go("Guild") end,
  PF_Institute = function() Panels.Open("UI_Harbour_Panel") end,
}

-- ---- The player

--- The captain has come to what was touched, and waits until the player's hands are free.
local function Meet(object)
  if goal ~= object then return end
  if not Hands.AreFree() then return town:SetDelayTimeCallback(0.2, function() Meet(object) end) end
  goal = nil
  local number = tonumber(object.name:match("^Npc_(%d)"))
  if number then
    talks[number]()
  elseif ways[object.name] then
    ways[object.name]()
  end
end

--- Everything below the finger is told, the nearest first.
local function Touched(_, kind, point, object, id)
  if chosen or not Hands.AreFree() then return end
  object = Names.Owner(object)
  if object.name:find("^Npc_") or ways[object.name] then
    chosen, goal = object, object
    if not town:OwnPlayerGotoObj(object) then Meet(object) end  -- the captain is there already
  elseif kind == kWalk and object.name == "Stones" then  -- what else is in the way hides nothing that one can go to
    chosen, goal = object, nil
    town:CreateGroundEffect(point)
    town:SetOwnPlayerTargetObj(nil)  -- forgets the former goal
    town:OwnPlayerGoto(point)  -- may arrive at once, and set another goal
  end
end

local function WriteSigns()
  for name, words in pairs({ PF_Institute = 26, PF_Businessman = 3, PF_Home = 2, PF_AirShip = 25 }) do
    SceneSchedulerNative.Find("Places/PF_root/" .. name):Get("BubbleInfo"):SetText(Words[words], "")
  end
end

-- ---- The lighthouse

function Town.Light()
  local lamp = SceneSchedulerNative.Find("Scenery/Lighthouse/Shine")
  if lamp then lamp:SetActive(Story.At() == Story.Lit) end
end

-- What can be hidden. The ground itself stays, or people would stand on nothing.
local function Sights()
  local sights, scenery = { SceneSchedulerNative.Find("Places") }, SceneSchedulerNative.Find("Scenery")
  for i = 0, scenery.childCount - 1 do sights[#sights + 1] = scenery:Child(i) end
  return sights
end

-- By itself the town lets only the player cast a shadow of their own shape.
local function CastShadows()
  town:ResetModelShadowCaster()
  for _, person in ipairs(people) do
    local figure = Engine.Scenes.Find("ActorRoot/" .. person.model)
    if figure then ShadowProjector.AddShadowCasterList(figure, true, false) end
  end
end

-- ---- What the way here calls

local function Call()  -- of Mira
  if Story.At() == Story.Arrived then town:SetOneNPCHeadWord(1, Words[31], 6, true) end
end

local function ComeIn(from)
  if from == "Home" then  -- out of the door
    town:SetOwnPlayerShowState(false)
    town:EnterTownWithLeaveHomeAni(nil)
  elseif not from and Story.At() == Story.Arrived then  -- for the first time: the camera shows the harbour before
    UI_Evening_Panel.Show(false)
    town:EnterTownWithFirstEnterTownAni(function()
      UI_Evening_Panel.Show(true)
      Call()
    end)
  else
    town:EnterTownWithNoAni()
    town:SetDelayTimeCallback(2, Call)
  end
end

function Town.Enter(from)
  resources.LoadPrefabAsyncAndCreatePool(kMarker, nil)
  View.Fit(36, "Town")
  town = GameTownSceneControl.GetInst()
  town.OffsetOfDesAndMaster = 1.8  -- metres between two who talk
  town.m_CabHideSceneRoot = Sights()
  Town.Rest(false)  -- a panel may have hidden it while one was leaving
  town:SetPanCheckMoveValue(12, 0.5)  -- a hand may tremble
  local function Told() chosen = nil end
  town:SetClickObjCallbackLuaFunc({}, Touched, Told, function(_, object) Meet(object) end, nil, nil)
  town:SetLoadModelOkFunc(CastShadows)
  for _, person in ipairs(people) do town:CreateNPC(person.model, 100, person.id, Labels.Of(person.name), 15) end
  local name = LuaFramework.LuaHelper.GetMe().NickName
  if name == "" then name = Words[22] end
  town:CreateOwnPlayer("Captain", 100, kMe, name, Engine.Vector3.New(-2, 0, -3), false, true, 15)
  Town.Light()
  WriteSigns()
  ComeIn(from)
end

--- While a panel fills the screen there is nothing behind it that could be seen or touched.
function Town.Rest(rests)
  if town then town:SetCanHideObjShowState(not rests, false, not rests) end
end

--- From the office, which the camera has looked at, back to the captain.
function Town.LookBack() town:ResetCameraTarget() end

function Town.Leave()
  town:Release()
  town, chosen, goal = nil, nil, nil
  resources.ReleaseResource(kMarker)
end
