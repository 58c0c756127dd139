-- Which ships are at the quay. The harbour and its office both tell them to stay or to set sail.
Ships = {}

local told = {}   -- by name: whether she stays
local named = {}  -- by the player, as rows like those of the table client/Ships

local function IsInTable(name)
  for _, ship in ipairs(Tables.Rows("client/Ships")) do
    if ship.name == name then return true end
  end
end

function Ships.Tell(name, stays)
  if told[name] == nil and not IsInTable(name) then
    named[#named + 1] = { name = name, port = Words[1], greeting = "Ahoy there!", cargo = 1, color = "#2B3A55" }
  end
  told[name] = stays
  UI_Harbour_Panel.Refresh()
end

--- All that have been told anything this evening: whether each stays, by her name.
function Ships.Told() return told end

--- Those that are at the quay. Four of the table client/Ships are there from the beginning.
function Ships.Here()
  local here = {}
  for i, ship in ipairs(Tables.Rows("client/Ships")) do
    local stays = told[ship.name]
    if stays or stays == nil and i <= 4 then here[#here + 1] = ship end
  end
  for _, ship in ipairs(named) do
    if told[ship.name] then here[#here + 1] = ship end
  end
  return here
end

function Ships.Forget() told, named = {}, {} end  -- somebody else plays
