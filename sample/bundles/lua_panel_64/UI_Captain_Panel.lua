-- Asks new players for the name of their role.
UI_Captain_Panel = {}

local panel

function UI_Captain_Panel.Awake(object)
  panel = object
  local clicks, field = panel:Get("LuaBehaviour"), panel:Find("Paper/Name"):Get("InputField")
  field.onEndEdit:Add(function() field:Edit() end)  -- they may have to try again
  field:Edit()
  clicks:AddClick(panel:Find("Paper/Button_Ok"), function()
    if field.text == "" then return Notice.Show(Labels.Of("A captain needs a name")) end
    RoleController.Instance:CreateRole(field.text, 1)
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
