-- A walk along the beach to the lantern fish. A crab sits in the way, and wants to measure her strength.
Beach = {}

local kCrab = 1  -- the crab's number among those who wait there
local kStep = 6  -- metres that one touch of the sand leads on
local level, wanted
local touched_at   -- the frame
local gone = {}    -- what the player has taken, and whether the crab has given way
local fought_at    -- where the captain stood when the battle began

local function Place(name) return SceneSchedulerNative.Find("Events/" .. name) end
local function IsThere(name) return Story.At() == Story.Asked and not gone[name] end

local function Take(name, words)
  gone[name] = true
  Place(name):SetActive(false)
  Bag.Add(name)
  Notice.Show(Words[words])
end

local function Fight()
  fought_at = level.PlayerMoveObj.position
  Battle.Start(function(won)
    gone.Crab = won
    Places.Go("Beach")
    Notice.Show(Words[won and 44 or 45])
  end)
end

-- What happens once the captain has come to a thing that was touched.
local deeds = {
  Shell = function() Take("Shell", 40) end,
  Bottle = function() Take("Bottle", 41) end,
  Crab = Fight,
  Fish = function()
    Take("Fish", 43)
    Story.Reach(Story.Found)
  end,
}

--- Sends the captain there, and calls `deed` on arrival, once the player's hands are free.
local function Walk(place, deed)
  wanted = deed
  local function Arrive()
    if wanted ~= deed then return end
    if Hands.AreFree() then deed() else level:DelayCallLuaFunction(0.2, Arrive) end
  end
  level:LetOwnPlayerAutoGoTo(place, deed and Arrive)
end

--- Returns how far the captain gets, and what happens there: the crab lets nobody pass before the battle.
local function Reach(place, deed)
  local crab = Place("Crab").position.x - 1.2
  if not IsThere("Crab") or place.x <= crab then return place, deed end
  return Engine.Vector3.New(crab, place.y, place.z), function() Notice.Show(Words[42]) end
end

--- Everything below the finger is told, the nearest first.
local function Touched(object)
  local deed, now = deeds[object.name], Engine.Time.frameCount
  if touched_at == now or not (deed or object.name == "Sand") or not Hands.AreFree() then return end
  touched_at = now
  if deed then return Walk(Reach(object.position - Engine.Vector3.New(1.2, 0, 0), deed)) end
  local side = Engine.Input.position.x < Engine.Screen.width * 0.45 and -1 or 1  -- of the captain
  Walk(Reach(level.PlayerMoveObj.position + Engine.Vector3.New(kStep, 0, 0) * side))
end

function Beach.Enter()
  View.Fit(40)
  level = SceneSchedulerNative.Find("Level"):Get("AdventureLevelCtrl")
  local start = fought_at or Place("Start").position
  fought_at = nil
  level.m_CameraPosOffset = Engine.Vector3.New(-2, -3.7, 13)
  level:SetPanCheckMoveValue(12, 0)  -- a hand may tremble
  level:InitLevel()
  level:ResetCameraPos(start)
  level:SetCameraPosLeftLimitObj(Place("LeftEnd"))
  level:SetCameraPosRightLimitObj(Place("RightEnd"))
  level:CreateOwnPlayer("Captain", 100, 1, "", start, 0, false, false)
  level:SetTapCallbackFunc(Touched)
  for name in pairs(deeds) do Place(name):SetActive(IsThere(name)) end
  if IsThere("Crab") then level:LoadNode("Crab", 100, Place("Crab"), kCrab, false, false, nil) end
end

function Beach.Hint()
  if IsThere("Crab") then return 17 end
  if IsThere("Fish") then return 19 end
  return Story.At() == Story.Arrived and 27 or Story.At() == Story.Lit and 28 or nil
end

function Beach.Leave()
  level:ResetAll()
  level, wanted = nil, nil
end

function Beach.Forget() gone, fought_at = {}, nil end  -- somebody else plays
