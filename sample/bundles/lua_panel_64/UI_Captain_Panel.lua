-- Asks new players for the name of their role.
UI_Captain_Panel = {}

local panel

function UI_Captain_Panel.Awake(object)
  panel = object
  local clicks = panel:Get("LuaBehaviour")
  clicks:AddClick(panel:Find("Paper/Button_Ok"), function()
    local name = panel:Find("Paper/Name"):Get("InputField").text
    if name == "" then return Notice.Show(Labels.Of("A captain needs a name")) end
    RoleController.Instance:CreateRole(name, 1)
  end)
  clicks:AddClick(panel:Find("Paper/Button_Close"), function()
    UI_Captain_Panel.Close()
    LoginManager.Instance:UnLogin()
  end)
end

function UI_Captain_Panel.Close()
  Panels.Close(panel)
end

function UI_Captain_Panel.OnDestroy()
  panel = nil
end
