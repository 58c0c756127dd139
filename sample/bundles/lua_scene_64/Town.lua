-- The harbour: people to talk to, and the ways to everywhere else.
Town = {}

local kWalk, kPlace = 1, 2  -- kinds of things that can be touched
local kMarker = "Ui_Arrow_02"       -- lies where the player is heading
local resources = LuaFramework.ResourceManager
local town, chosen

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
    GL_DialogueCtrl.Talk(3, function() Story.Reach(Story.Lit) Town.Light() end)
  else
    GL_DialogueCtrl.Talk(step == Story.Lit and 6 or 2, nil)
  end
end

local talks = { TalkToMira, function() GL_DialogueCtrl.Talk(4, nil) end, function() GL_DialogueCtrl.Talk(5, nil) end }

local ways = {
  PF_AirShip = function() Places.Go("Coast") end,
  PF_Home = function()
    town:TryPlayGoHome(1.2, function() Places.Go("Home") end)
  end,
  PF_Businessman = function() Places.Go("Guild") end,
  PF_Institute = function() Panels.Open("UI_Harbour_Panel") end,
}

-- ---- The player

local function Meet(object)
  local number = tonumber(object.name:match("^Npc_(%d)"))
  if number then return talks[number]() end
  if ways[object.name] then ways[object.name]() end
end

local function Touched(_, kind, point, object, id)
  if chosen or not town then return end  -- the nearest thing counts, and nothing on the way out
  if object.name:find("^Npc_") or ways[object.name] then
    chosen = object
    if not town:OwnPlayerGotoObj(object) then Meet(object) end  -- he is there already
  elseif kind == kWalk and object.name == "Stones" then  -- what else is in the way hides nothing that one can go to
    chosen = object
    town:CreateGroundEffect(point)
    town:OwnPlayerGoto(point)  -- he may be there already, and gone on to elsewhere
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

-- What can be hidden. The ground itself stays, or nobody would know where he stands.
local function Sights()
  local sights, scenery = { SceneSchedulerNative.Find("Places/PF_root") }, SceneSchedulerNative.Find("Scenery")
  for i = 0, scenery.childCount - 1 do sights[#sights + 1] = scenery:Child(i) end
  return sights
end

-- Everybody casts one of his own shape, but the town itself knows only of the player's.
local function CastShadows()
  town:ResetModelShadowCaster()
  for _, person in ipairs(people) do
    local figure = Engine.Scenes.Find("ActorRoot/" .. person.model)
    if figure then ShadowProjector.AddShadowCasterList(figure, true, false) end
  end
end

-- ---- What the way here calls

function Town.Enter(from)
  resources.LoadPrefabAsyncAndCreatePool(kMarker, nil)
  town = GameTownSceneControl.GetInst()
  town.OffsetOfDesAndMaster = 1.8  -- metres between two who talk
  town.m_CabHideSceneRoot = Sights()
  Town.Rest(false)  -- a panel may have hidden it while one was leaving
  town:SetClickObjCallbackLuaFunc({}, Touched, function() chosen = nil end, function(_, object) Meet(object) end, nil, nil)
  town:SetLoadModelOkFunc(CastShadows)
  local me = LuaFramework.LuaHelper.GetMe()
  local born = Engine.Vector3.New(-2, 0, -3)
  town:CreateOwnPlayer("Captain", 100, 1, me.NickName ~= "" and me.NickName or Words[22], born, false, true, 15)
  for _, person in ipairs(people) do town:CreateNPC(person.model, 100, person.id, Labels.Of(person.name), 15) end
  if from == "Home" then  -- he comes out of the door
    town:SetOwnPlayerShowState(false)
    town:EnterTownWithLeaveHomeAni(nil)
  else
    town:EnterTownWithNoAni()
  end
  Town.Light()
  WriteSigns()
  if Story.At() == Story.Arrived then
    town:SetDelayTimeCallback(2, function() town:SetOneNPCHeadWord(1, Words[31], 6, true) end)
  end
end

--- While a panel fills the screen there is nothing behind it that could be seen or touched.
function Town.Rest(rests)
  if town then town:SetCanHideObjShowState(not rests, false, not rests) end
end

function Town.Leave()
  town:Release()
  town = nil
  resources.ReleaseResource(kMarker)
end
