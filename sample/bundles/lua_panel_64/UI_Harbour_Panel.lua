-- The first panel: ships come and go, and their captains say hello.
UI_Harbour_Panel = {}

local panel, clicks, list
local lines    -- of the ships at the quay, by their names
local greeter  -- the ship whose captain has said hello

local function Write(object, path, text)
  object:Find(path):Get("Text").text = text
end

local function Greet(ship)
  greeter = ship
  panel:Find("Greeting"):SetActive(ship ~= nil)
  if not ship then return end
  Write(panel, "Greeting/Words", ship.greeting)
  Write(panel, "Greeting/Captain", ship.name .. ", " .. ship.port)
end

-- ---- Coming and going

local function Leave(ship)
  Ships.Tell(ship.name, false)
  Audio.Play(Audio.Horn)
  Notice.Show(Labels.Of("Fair winds, %s!", ship.name))
end

local function AddLine(ship)
  local line = list:Find("Ship"):Copy(list)
  line.name = ship.name
  line:SetActive(true)
  Write(line, "Name", ship.name)
  Write(line, "Port", ship.port)
  line:Find("Cargo"):Get("Image").color = ship.color
  UITools.SetImageSprite(line:Find("Cargo/Picture"):Get("Image"), 1, ship.cargo)

  clicks:AddClick(line, function() Greet(ship) end)
  clicks:AddClick(line:Find("Leave"), function()
    UI_Question_Panel.Ask(Labels.Of("Shall %s set sail?", ship.name), function() Leave(ship) end)
  end)
  return line
end

function UI_Harbour_Panel.Refresh()
  if IsNone(panel) then return end
  local ships, former = Ships.Here(), lines
  lines = {}
  for _, ship in ipairs(ships) do
    lines[ship.name] = former[ship.name] or AddLine(ship)
    former[ship.name] = nil
  end
  for _, line in pairs(former) do line:Destroy() end
  Write(panel, "Quay/Count", Labels.Of(#ships == 1 and "%s ship" or "%s ships", #ships))
  if not greeter or not lines[greeter.name] then Greet(ships[1]) end
end

local function Welcome()
  for _, ship in ipairs(Tables.Rows("client/Ships")) do
    if not lines[ship.name] then
      Ships.Tell(ship.name, true)
      Greet(ship)
      return Audio.Play(Audio.Bell)
    end
  end
  Notice.Show(Labels.Of("All ships are here"))
end

local function ShowLight()
  Light.Shine(panel:Find("Scenery"))
  Write(panel, "Buttons/Light/Label", Labels.Of(Light.IsDay() and "Night falls" or "Day breaks"))
end

-- ---- What the client calls

function UI_Harbour_Panel.Awake(object)
  panel, clicks, lines = object, object:Get("LuaBehaviour"), {}
  list = panel:Find("Quay/Ships/Window/Content")
  clicks:AddClick(panel:Find("Quay/Welcome"), Welcome)
  clicks:AddClick(panel:Find("Leave"), function() Panels.Close(panel) end)
  clicks:AddClick(panel:Find("Buttons/Horn"), function() Audio.Play(Audio.Horn) end)
  clicks:AddClick(panel:Find("Buttons/Light"), function() Light.Turn(ShowLight) end)
  clicks:AddClick(panel:Find("Widgets"), function() Panels.Open("UI_Widgets_Panel") end)
  clicks:AddClick(panel:Find("Buttons/Office"), function() Panels.Open("UI_Office_Panel") end)
end

function UI_Harbour_Panel.Start()
  UI_Harbour_Panel.Refresh()
  ShowLight()
end

function UI_Harbour_Panel.OnDestroy()
  if Places.Now() == "Town" then Town.LookBack() end
  panel, clicks, list, lines, greeter = nil, nil, nil, nil, nil
end
