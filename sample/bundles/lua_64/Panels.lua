-- Opens panels, each once: Panels.Open("UI_Bag_Panel", function(panel) ... end). A call for a
-- panel that is still loading does nothing.
Panels = {}

local open = {}  -- by name; true for one that is on its way

function Panels.Open(name, opened)
  if open[name] == true then return end
  if not IsNone(open[name]) then return opened and opened(open[name]) end
  open[name] = true
  LuaFramework.PanelManager.CreatePanel(name, function(_, panel)
    Panels.Opened(panel)
    if opened then opened(panel) end
  end, nil)
end

--- The client calls this for a panel that the command "panel" has opened.
function Panels.Opened(panel)
  open[panel.name] = panel
  Labels.Translate(panel)
end

--- It goes at the end of this frame, and can be opened again at once.
function Panels.Close(panel)
  if IsNone(panel) then return end
  if open[panel.name] == panel then open[panel.name] = nil end
  LuaFramework.PanelManager.ClosePanelUI(panel)
end
