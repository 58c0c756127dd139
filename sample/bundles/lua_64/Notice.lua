-- A line that rises, stays a moment and fades: Notice.Show("The tide turns")
Notice = {}
local panel

function Notice.Show(text)
  if IsNone(panel) then
    Panels.Open("UI_MessageInfo_Panel", function(opened)
      panel = opened
      Notice.Show(text)
    end)
    return
  end
  panel.siblingIndex = panel.parent.childCount - 1  -- above all others
  panel:Get("UI_MessageInfo_Update"):SetMessageInfoText(text)
end
