-- The hall of the harbour guild, which mostly drinks tea.
Guild = {}

function Guild.Enter()
  local hall = GameGuildSceneControl.GetInst()
  for i = 1, 3 do hall:SetSceneObjPos(i, SceneSchedulerNative.Find("Hall/Place" .. i)) end
  local members = { "Mira", "Bram", "Pip" }
  for i, name in ipairs(members) do
    local place = SceneSchedulerNative.Find("Hall/Place" .. i).position
    hall:CreateOtherPlayer(name, 100, i, name, place, true, 100, false)
  end
  hall:CreateOtherPlayer("Captain", 100, 9, Words[22], Engine.Vector3.New(0, 0, -3.4), false, 100, true)
end

function Guild.Leave() GameGuildSceneControl.GetInst():Release() end
