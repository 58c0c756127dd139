-- The harbour office, with one of each control: a ship with a name can moor, and set sail again.
UI_Office_Panel = {}
local panel, ships

--- Writes whether a ship is at the quay, or has set sail. One that the list doesn't know yet comes first.
local function Show(name, is_here)
  local line = ships:Find(name)
  if not line then
    line = ships:Child(0):Copy(ships)
    line.name = name
    line.siblingIndex = 0
    local label = line:Find("Name"):Get("Text")
    label.rich, label.text = false, name
  end
  local state = line:Find("State"):Get("Text")
  state.text, state.color = Labels.Of(is_here and "at the quay" or "at sea"), is_here and "#2FA39A" or "#8D9AAB"
end

--- The name that the player has given, or nothing and a word about it.
local function GivenName()
  local name = panel:Find("Window/Orders/ShipName"):Get("InputField").text
  if name ~= "" then return name end
  Notice.Show(Labels.Of("She needs a name first"))
end

local function Moor()
  local name = GivenName()
  if not name then return end
  Ships.Tell(name, true)
  Show(name, true)
  Notice.Show(Labels.Of("%s is at the quay", name))
end

local function SetSail()
  local name = GivenName()
  if not name then return end
  if not ships:Find(name) then return Notice.Show(Labels.Of("There is no %s here", name)) end
  Ships.Tell(name, false)
  Show(name, false)
  Notice.Show(Labels.Of("Fair winds, %s!", name))
end

function UI_Office_Panel.Awake(object)
  panel = object
  Light.Shine(panel:Find("Scenery"))
  ships = panel:Find("Window/Harbour/Ships/Window/Content")
  for name, is_here in pairs(Ships.Told()) do Show(name, is_here) end
  local clicks = panel:Get("LuaBehaviour")
  clicks:AddClick(panel:Find("Window/Harbour/Buttons/Stay"), Moor)
  clicks:AddClick(panel:Find("Window/Harbour/Buttons/Leave"), SetSail)
  -- Also just after another click.
  clicks:AddClick(panel:Find("Window/Close"), function() Panels.Close(panel) end, false)
end
