Game = {}

function Game.OnInitOK()
  LuaFramework.PanelManager.CreatePanel("UI_Harbour_Panel", nil, nil)
end

function Game.Clear() end -- before everything is closed and begins anew
