-- Which ships are at the quay. The harbour and its office both tell them to stay or to set sail.
Ships = {}

local told = {}  -- by name: whether she stays

function Ships.Tell(name, stays)
  told[name] = stays
  UI_Harbour_Panel.Refresh()
end

--- All that have been told anything this evening: whether each stays, by her name.
function Ships.Told() return told end

--- Those of the table client/Ships that are at the quay. Four are there from the beginning.
function Ships.Here()
  local here = {}
  for i, ship in ipairs(Tables.Rows("client/Ships")) do
    local stays = told[ship.name]
    if stays or stays == nil and i <= 4 then here[#here + 1] = ship end
  end
  return here
end

function Ships.Forget() told = {} end  -- somebody else plays
