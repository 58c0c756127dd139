-- The harbour office, with one of each control: a ship with a name can moor, and set sail again.
UI_Office_Panel = {}
local panel, ships

local function Line(name)
  return ships:Find(name)
end

local function SetState(name, state)
  Line(name):Find("State"):Get("Text").text = Labels.Of(state)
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
  if not Line(name) then
    local line = ships:Child(0):Copy(ships)
    line.name = name
    line.siblingIndex = 0
    local label = line:Find("Name"):Get("Text")
    label.rich, label.text = false, name
  end
  SetState(name, "at the quay")
  Notice.Show(Labels.Of("%s is at the quay", name))
end

local function SetSail()
  local name = GivenName()
  if not name then return end
  if not Line(name) then return Notice.Show(Labels.Of("There is no %s here", name)) end
  SetState(name, "at sea")
  Notice.Show(Labels.Of("Fair winds, %s!", name))
end

function UI_Office_Panel.Awake(object)
  panel = object
  Light.Shine(panel:Find("Scenery"))
  ships = panel:Find("Window/Harbour/Ships/Window/Content")
  local clicks = panel:Get("LuaBehaviour")
  clicks:AddClick(panel:Find("Window/Harbour/Buttons/Stay"), Moor)
  clicks:AddClick(panel:Find("Window/Harbour/Buttons/Leave"), SetSail)
  -- Also just after another click.
  clicks:AddClick(panel:Find("Window/Close"), function() Panels.Close(panel) end, false)
end
