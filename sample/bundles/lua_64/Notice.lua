-- A line that rises, stays a moment and fades: Notice.Show("The tide turns")
Notice = {}
local notice

function Notice.Show(text)
  if notice then return notice:SetMessageInfoText(text) end
  LuaFramework.PanelManager.CreatePanel("UI_MessageInfo_Panel", function(_, panel)
    notice = panel:Get("UI_MessageInfo_Update")
    notice:SetMessageInfoText(text)
  end, nil)
end
