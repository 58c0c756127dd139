-- Opens panels, each once: Panels.Open("UI_Bag_Panel", function(panel) ... end). Who asks for one that is on its way is
-- left alone.
Panels = {}

local open = {}  -- by name; true for one that is on its way

function Panels.Open(name, opened)
  if open[name] == true then return end
  if not IsNone(open[name]) then return opened and opened(open[name]) end
  open[name] = true
  LuaFramework.PanelManager.CreatePanel(name, function(_, panel)
    open[name] = panel
    Labels.Translate(panel)
    if opened then opened(panel) end
  end, nil)
end
