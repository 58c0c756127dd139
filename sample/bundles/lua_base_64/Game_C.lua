Game = {}

-- Everything is there: the player may log in.
function Game.OnInitOK()
  LuaFramework.GameManager.IsPrivacyOk = true
end

function Game.Clear() end -- before everything is closed and begins anew
