-- What the game server does. Its clients' scripts (bundles/lua_64/Rpc.lua) talk to it in JSON: a name, and what belongs
-- to it.
World = {}

local json = require "cjson"
local players = {}  -- who is in the game, by the role's id
local items = {}    -- those that the game has, by id

local kGold, kStory = 2, 60  -- numbers of values that clients know
local kBag, kShelf = 1, 2    -- kinds of numbers that are kept for each item
local kLongestLine = 300     -- bytes

local function Tell(player, name, ...) player:Call(json.encode({ name, ... })) end

local function TellAll(name, ...)
  for _, player in pairs(players) do Tell(player, name, ...) end
end

-- ---- What players can ask for

local requests = {}

--- Everybody hears a line, so it is no more than that.
function requests.Say(player, text)
  if type(text) == "string" and #text <= kLongestLine then TellAll("Say", player.Name, text) end
end

function requests.Work(player)
  local coins = 10
  player:SetValue(kGold, player:GetValue(kGold) + coins)
  Tell(player, "Paid", coins)
end

function requests.Reach(player, step)  -- of the story, one after the other
  if step == player:GetValue(kStory) + 1 then player:SetValue(kStory, step) end
end

function requests.Keep(player, kind, id, count)  -- an item in the bag, or on the shelf: one comes or goes at a time
  if not items[id] or (kind ~= kBag and kind ~= kShelf) then return end
  if count >= 0 and math.abs(count - player:GetVar(kind, id)) == 1 then player:SetVar(kind, id, count) end
end

-- ---- What the server calls

--- At the beginning, with the folder of the game's sources.
function World.OnStart(sample)
  local file = assert(io.open(sample .. "/bundles/lua_config_normal/Items.json"))
  for _, id in ipairs(json.decode(file:read("*a")).id) do items[id] = true end
  file:close()
end

function World.OnEnter(player)
  players[player.Id] = player
  TellAll("Arrived", player.Name)
end

function World.OnLeave(player)
  players[player.Id] = nil
  TellAll("Left", player.Name)
end

function World.OnCall(player, bytes)
  local request = json.decode(bytes)
  local answer = requests[request[1]] or error("there is no function requests." .. tostring(request[1]))
  answer(player, unpack(request, 2))
end
