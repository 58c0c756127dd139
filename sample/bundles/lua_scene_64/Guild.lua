-- The hall of the harbour guild, which mostly drinks tea.
Guild = {}

function Guild.Enter()
  local hall = GameGuildSceneControl.GetInst()
  for i = 1, 3 do hall:SetSceneObjPos(i, SceneSchedulerNative.Find("Hall/Place" .. i)) end
  local members = { "Mira", "Bram", "Pip" }
  for i, name in ipairs(members) do
    local place = SceneSchedulerNative.Find("Hall/Place" .. i).position
    hall:CreateOtherPlayer(name, 100, i, Labels.Of(name), place, true, 15, false)
  end
  local me = LuaFramework.LuaHelper.GetMe()
  hall:CreateOtherPlayer("Captain", 100, 9, me.NickName, Engine.Vector3.New(0.9, 0, -3.6), false, 15, true)
end

function Guild.Leave() GameGuildSceneControl.GetInst():Release() end
