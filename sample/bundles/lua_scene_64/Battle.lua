-- A battle on the beach, three against three. Nobody is hurt: fighters without strength sit down.
--
--     Battle.Start(function(won) ... end)
--
-- It goes to the scene Beach_Battle and stays there; its caller leads away again. The tables normal/Fighters and
-- normal/Skills say who fights and what they can do. How a skill looks stands in the timeline that it names.
Battle = {}

local kScene = 20  -- among the groups of scenes
local kOurs, kTheirs = 1, 2
local kStand, kDepth = 1.7, 1.4    -- metres from the middle, and between two of a side
local kPatience = 12               -- seconds for a choice; half as many after one that the player didn't make

local resources = LuaFramework.ResourceManager
local fighters, timelines = {}, {}
local patience

-- ---- The two sides

--- Those in front stand farther out, so that one sees everybody.
local function PlaceOf(side, slot)
  local way = side == kOurs and -1 or 1
  return Engine.Vector3.New(way * (kStand + 0.75 * (3 - slot)), 0, (slot - 2) * kDepth)
end

local function Form()
  OrmunBattleFormation.SetFormationSize(1, 3, 1)
  OrmunBattleFormation.SetPlayerForce(kOurs)
  for side = kOurs, kTheirs do
    for slot = 1, 3 do
      local place = PlaceOf(side, slot)
      OrmunBattleFormation.SetFormationPos(side, slot, place.x, place.y, place.z)
    end
  end
end

local function Enter(fighter)
  local object = fighter.original:Copy(OrmunBattleEngine.GetActorRoot())
  object.position = PlaceOf(fighter.side, fighter.slot)
  object.forward = Engine.Vector3.New(fighter.side == kOurs and 1 or -1, 0, 0)
  object:SetActive(true)
  fighter.object, fighter.actor = object, object:Add("OrmunActorCtrl")
  fighter.actor:Initialize(fighter.slot, fighter.side)
end

--- Gets all that the battle needs. Returns a function that says whether it is there.
local function Load()
  local missing = 0
  local function Get(load, name, arrived)
    missing = missing + 1
    load(name, function(thing)
      missing = missing - 1
      if arrived then arrived(thing) end
    end)
  end

  Battle.Leave()
  fighters, timelines = {}, {}
  for i, row in ipairs(Tables.Rows("normal/Fighters")) do
    local fighter = { left = row.strength, rests = {} }
    for key, value in pairs(row) do fighter[key] = value end
    fighters[i] = fighter
    Get(resources.LoadPrefabAsync, row.figure, function(original) fighter.original = original end)
  end
  for _, skill in ipairs(Tables.Rows("normal/Skills")) do
    if not timelines[skill.timeline] then
      timelines[skill.timeline] = true
      Get(resources.LoadPrefabAsyncAndCreatePool, skill.timeline)
    end
  end
  return function() return missing == 0 end
end

--- Removes what the battle needed. Is called once the screen is dark.
function Battle.Leave()
  if #fighters == 0 then return end
  UI_Battle_Panel.Close()
  OrmunBattleEngine.StopAllTimeLine()
  for _, fighter in ipairs(fighters) do
    if not IsNone(fighter.object) then fighter.object:Destroy() end
    resources.ReleaseResource(fighter.figure)
  end
  for name in pairs(timelines) do resources.ReleaseResource(name) end
  fighters, timelines = {}, {}
end

--- Timelines hide a side, or some of its places, and show it again.
function Battle.ShowPelmora(side, show, slots)
  for _, fighter in ipairs(fighters) do
    local is_meant = not slots
    for _, slot in ipairs(slots or {}) do is_meant = is_meant or slot == fighter.slot end
    if fighter.side == side and is_meant then fighter.actor:Show(show) end
  end
end

-- ---- The rules

local function IsAwake(fighter) return fighter.left > 0 end
local function Part(fighter) return fighter.left / fighter.strength end

--- The fighters who are awake and fulfil the condition, the weakest first.
local function Awake(is_meant)
  local found = {}
  for _, fighter in ipairs(fighters) do
    if IsAwake(fighter) and is_meant(fighter) then found[#found + 1] = fighter end
  end
  table.sort(found, function(a, b)
    if Part(a) ~= Part(b) then return Part(a) < Part(b) end
    return a.slot < b.slot
  end)
  return found
end

local function Aim(fighter, skill)
  local helps = skill.aim:find("friend")
  local all = Awake(function(other) return (other.side == fighter.side) == (helps ~= nil) end)
  return skill.aim:sub(-1) == "s" and all or { all[1] }
end

local function Skills(fighter)
  local skills = {}
  for i, id in ipairs(fighter.skills) do skills[i] = Tables.Rows("normal/Skills")[id] end
  return skills
end

--- The strongest that has rested. Fighters who are well get no help.
local function Choose(fighter)
  local skills = Skills(fighter)
  for i = #skills, 1, -1 do
    local skill = skills[i]
    local is_of_use = skill.tires > 0 or Part(Aim(fighter, skill)[1]) < 0.6
    if is_of_use and (fighter.rests[skill.id] or 0) == 0 then return skill end
  end
end

--- The side that has won, once all of the other sit.
local function Winner()
  for side = kOurs, kTheirs do
    if #Awake(function(fighter) return fighter.side ~= side end) == 0 then return side end
  end
end

-- ---- Its course

local function Tire(fighter, skill)
  local is_great = skill.tires > 0 and math.random(8) == 1
  local amount = skill.tires + math.random(-2, 2)
  if is_great then amount = math.floor(amount * 1.5) end
  fighter.left = math.max(0, math.min(fighter.left - amount, fighter.strength))
  UI_Battle_Panel.ShowNumber(fighter, amount, is_great)
  EventManager.OnGlobalEvent("OnBattleNumber", BattleTime.Now(), fighter.name, amount)
  if not IsAwake(fighter) then
    fighter.actor:PlayAnim(AnimType.DIE)
  elseif amount > 0 then
    fighter.actor:Hurt()
  end
end

local function Act(fighter, skill)
  local targets = Aim(fighter, skill)
  fighter.rests[skill.id] = skill.rest + 1
  UI_Battle_Panel.ShowSkill(fighter, skill)
  local timeline = OrmunBattleEngine.PlayTimeLine(skill.timeline, fighter.object, targets[1].object,
    PlayTimeLineMode.DEFAULT_MODE, false, CameraAnimMode.PLAY)
  BattleTime.Wait(skill.hit)
  for _, target in ipairs(targets) do Tire(target, skill) end
  BattleTime.Wait((timeline and timeline.PersistTime - skill.hit or 0) + 0.3)
end

local function WaitFor(is_so, seconds, tell)
  local end_of_it = BattleTime.Now() + seconds
  while not is_so() and BattleTime.Now() < end_of_it do
    if tell then tell(end_of_it - BattleTime.Now()) end
    BattleTime.Wait(0)
  end
end

--- Lets the player choose.
local function Ask(fighter)
  UI_Battle_Panel.Ask(fighter, Skills(fighter))
  WaitFor(UI_Battle_Panel.Answer, patience, UI_Battle_Panel.ShowTime)
  local answer = UI_Battle_Panel.TakeAnswer()
  patience = answer and kPatience or kPatience / 2
  return answer or Choose(fighter)
end

local function Turn(fighter)
  for id, rounds in pairs(fighter.rests) do fighter.rests[id] = math.max(0, rounds - 1) end
  UI_Battle_Panel.ShowTurn(fighter)
  Act(fighter, fighter.side == kOurs and Ask(fighter) or Choose(fighter))
end

local function Fight()
  local in_order = { unpack(fighters) }
  table.sort(in_order, function(a, b) return a.pace > b.pace end)
  while true do
    for _, fighter in ipairs(in_order) do
      if IsAwake(fighter) then Turn(fighter) end
      if Winner() then return Winner() end
    end
  end
end

local function Course(done)
  OrmunBattleEngine.CameraLookAtPos(1, true)
  BattleTime.Wait(1.2)
  OrmunBattleEngine.CameraLookAtPos(2, false)
  BattleTime.Wait(0.8)

  patience = kPatience
  local won = Fight() == kOurs
  for _, fighter in ipairs(Awake(function() return true end)) do fighter.actor:PlayAnim(AnimType.WIN1) end
  if won then OrmunBattleEngine.CameraLookAtPos(4, false) end
  BattleTime.Wait(1.5)
  UI_Battle_Panel.ShowResult(won)
  WaitFor(UI_Battle_Panel.IsClosed, kPatience)

  if done then done(won) end
end

-- ---- Its beginning

--- So that the way there is short.
function Battle.Prepare()
  SceneSchedulerNative.AddScene(kScene, "Beach_Battle")
  SceneSchedulerNative.SetMainScene(kScene, "Beach_Battle")
  SceneSchedulerNative.SetPreloadScene(kScene)
end

--- Gets everybody to the beach, once they are all there.
local function Gather(gathered)
  local is_loaded, here = Load(), Places.Now()
  local coming = fighters
  local function Arrive()
    Form()
    for _, fighter in ipairs(fighters) do Enter(fighter) end
    OrmunBattleEngine.GetBattleCameraRoot()
    OrmunBattleEngine.ActiveBattleCamera(true)
    View.Fit(34)
    LuaFramework.LuaHelper.GetGameManager():GetGameModule("CameraModule"):CreateBlackCamera()
    gathered()
  end

  WrapLuaCoroutine(function()
    repeat Yield() until is_loaded()
    local is_wanted = fighters == coming and Places.Now() == here  -- the player may have gone elsewhere meanwhile
    if not is_wanted or SceneSchedulerNative.IsBusy() then return end
    if Engine.Scenes.Find("BattleCamera") then return Arrive() end  -- we are still there
    Battle.Prepare()
    SceneSchedulerNative.Goto(kScene, Places.Leave, Arrive, nil, 0)
  end)()
end

function Battle.Start(done)
  Gather(function()
    UI_Battle_Panel.Open(fighters, function()
      BattleTime.Run(function() Course(done) end)
    end)
  end)
end

--- For authors of timelines: plays one without a battle. Battle.Try("Skill_Anvil", "Bram", "Gull")
function Battle.Try(timeline, who, whom)
  local function Find(figure)
    for _, fighter in ipairs(fighters) do
      if fighter.figure == figure then return fighter.object end
    end
    error("there is no fighter " .. tostring(figure))
  end
  local function Play()
    local one, other = Find(who), Find(whom)
    UITools.HideAllUI(true)
    OrmunBattleEngine.CameraLookAtPos(2, true)
    resources.LoadPrefabAsyncAndCreatePool(timeline, function()
      OrmunBattleEngine.PlayTimeLine(timeline, one, other, PlayTimeLineMode.DEFAULT_MODE, false, CameraAnimMode.PLAY)
    end)
  end
  if #fighters > 0 then Play() else Gather(Play) end
end
