-- A line that rises, stays a moment and fades: Notice.Show("The tide turns")
Notice = {}
local panel

function Notice.Show(text)
  if IsNone(panel) then
    LuaFramework.PanelManager.CreatePanel("UI_MessageInfo_Panel", function(_, opened)
      panel = opened
      Notice.Show(text)
    end, nil)
    return
  end
  panel.siblingIndex = panel.parent.childCount - 1  -- above all others
  panel:Get("UI_MessageInfo_Update"):SetMessageInfoText(text)
end
