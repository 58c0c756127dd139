-- A walk along the beach to the lantern fish. Whoever sits in the way wants to measure his strength.
Beach = {}

local kCrab = 1  -- the number of who waits there
local level, is_busy

local function Place(name) return SceneSchedulerNative.Find("Events/" .. name) end

local function Take(name, words)
  Place(name):SetActive(false)
  Bag.Add(name)
  Notice.Show(Words[words])
end

-- What the player does with what he touches, once he is there.
local deeds = {
  Shell = function() Take("Shell", 40) end,
  Bottle = function() Take("Bottle", 41) end,
  Crab = function()
    Battle.Start(function(won)
      if not won then return Notice.Show(Words[45]) end
      Place("Crab"):SetActive(false)
      level:RemoveNode(kCrab)
      Notice.Show(Words[44])
    end)
  end,
  Fish = function()
    if Place("Crab").activeSelf then return Notice.Show(Words[42]) end
    Take("Fish", 43)
    Story.Reach(Story.Found)
  end,
}

local function Touched(object)
  local deed = deeds[object.name]
  if is_busy or not deed then return end
  is_busy = true
  level:LetOwnPlayerAutoGoTo(object.position - Engine.Vector3.New(1.2, 0, 0), function()
    is_busy = false
    deed()
  end)
end

function Beach.Enter()
  is_busy = false
  level = SceneSchedulerNative.Find("Level"):Get("AdventureLevelCtrl")
  local start = Place("Start").position
  level:InitLevel()
  level:ResetCameraPos(start)
  level:SetCameraPosLeftLimitObj(Place("LeftEnd"))
  level:SetCameraPosRightLimitObj(Place("RightEnd"))
  level:CreateOwnPlayer("Captain", 100, 1, "", start, 0, false, false, false)
  level:SetTapCallbackFunc(Touched)
  local is_new = Story.At() == Story.Asked
  for name in pairs(deeds) do Place(name):SetActive(is_new) end
  if is_new then level:LoadNode("Crab", 100, Place("Crab"), kCrab, false, false, nil) end
end

function Beach.Leave()
  level:ResetAll()
  level = nil
end
