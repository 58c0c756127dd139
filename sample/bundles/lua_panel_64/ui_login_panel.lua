-- Stands between the launch and the harbour.
ui_login_panel = {}

function ui_login_panel.Awake(panel)
  panel:Get("LuaBehaviour"):AddClick(panel:Find("Button_Enter"), function()
    LuaFramework.PanelManager.CreatePanel("UI_Harbour_Panel", function()
      LuaFramework.PanelManager.ClosePanelUI(panel)
    end, nil)
  end)
end
