-- A small island with somebody on it who is glad of visitors.
Isle = {}

function Isle.Enter()
  local isle = SceneSchedulerNative.Find("Isle"):Get("IsleOfConquestSceneControl")
  isle:CreatePlayer("1", "Pip", 1, nil)
end

function Isle.Leave() end
