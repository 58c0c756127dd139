-- A walk along the beach to the lantern fish. Whoever sits in the way wants to measure his strength.
Beach = {}

local kCrab = 1  -- the number of who waits there
local level
local touched_at  -- the frame
local gone = {}  -- what he has taken, and who has given way

local function Place(name) return SceneSchedulerNative.Find("Events/" .. name) end
local function IsThere(name) return Story.At() == Story.Asked and not gone[name] end

local function Take(name, words)
  gone[name] = true
  Place(name):SetActive(false)
  Bag.Add(name)
  Notice.Show(Words[words])
end

-- What the player does with what he touches, once he is there.
local deeds = {
  Shell = function() Take("Shell", 40) end,
  Bottle = function() Take("Bottle", 41) end,
  Crab = function()
    Places.Leave()
    Battle.Start(function(won)
      gone.Crab = won
      Places.Go("Beach")
      Notice.Show(Words[won and 44 or 45])
    end)
  end,
  Fish = function()
    if not gone.Crab then return Notice.Show(Words[42]) end
    Take("Fish", 43)
    Story.Reach(Story.Found)
  end,
}

--- On along the sand, to the side on which he has touched it.
local function Walk()
  local side = Engine.Input.position.x < Engine.Screen.width * 0.45 and -1 or 1
  level:LetOwnPlayerAutoGoTo(level.PlayerMoveObj.position + Engine.Vector3.New(6, 0, 0) * side, nil)
end

--- Everything below the finger is told, the nearest first.
local function Touched(object)
  local deed, now = deeds[object.name], Engine.Time.frameCount
  if not level or touched_at == now or not (deed or object.name == "Sand") then return end
  touched_at = now
  if not deed then return Walk() end
  level:LetOwnPlayerAutoGoTo(object.position - Engine.Vector3.New(1.2, 0, 0), deed)
end

function Beach.Enter()
  level = SceneSchedulerNative.Find("Level"):Get("AdventureLevelCtrl")
  local start = Place(gone.Crab and "Crab" or "Start").position  -- where he has come to
  level.m_CameraPosOffset = Engine.Vector3.New(-2, -3.7, 13)
  level:InitLevel()
  level:ResetCameraPos(start)
  level:SetCameraPosLeftLimitObj(Place("LeftEnd"))
  level:SetCameraPosRightLimitObj(Place("RightEnd"))
  level:CreateOwnPlayer("Captain", 100, 1, "", start, 0, false, false)
  level:SetTapCallbackFunc(Touched)
  for name in pairs(deeds) do Place(name):SetActive(IsThere(name)) end
  if IsThere("Crab") then level:LoadNode("Crab", 100, Place("Crab"), kCrab, false, false, nil) end
end

function Beach.Leave()
  level:ResetAll()
  level = nil
end
