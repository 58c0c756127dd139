-- A small island with somebody on it who is glad of visitors. A finger pushes the view about.
Isle = {}

local isle
local rounds = { 3, 0, -1, 2, 0, -4, -3, 0, -4, 0, 0, 0 }  -- that Pip makes: x, y and z of each corner

local function Walk()
  isle:MovePlayer("1", rounds, function() isle:SetDelayTimeCallback(2, Walk) end)
end

function Isle.Enter()
  View.Fit(40, "Isle")
  isle = IsleOfConquestSceneControl.Instance
  isle:CreatePlayer("1", "Pip", 1, Walk)
  IsleOfConquestSceneControl.Lua_InitSceneBound({ -9, -9, 9, -9, 9, 9, -9, 9 })
  IsleOfConquestSceneControl.Lua_CameraFollowTarget(SceneSchedulerNative.Find("Figures"))
  isle.BubbleUIOffset = Engine.Vector3.New(0, 0.45, 0)
  isle:ShowPlayerQuickChat("1", Words[33], 8)
end

function Isle.Hint() return 18 end

function Isle.Leave()
  isle:Clear()
  isle = nil
end
