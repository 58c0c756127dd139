-- What the player has found, as the table normal/Items lists it. The server keeps how many of each he has, and what lies
-- on the shelf at home.
Bag = {}

local kBag, kShelf = 1, 2  -- kinds of numbers that the server keeps by the item's id
local changed = {}         -- what the server hasn't confirmed yet

function Bag.Items()
  return Tables.Rows("normal/Items")
end

local function Find(name)
  for _, item in ipairs(Bag.Items()) do
    if item.name == name then return item end
  end
end

local function Get(kind, id)
  local key = kind * 1000 + id
  return changed[key] or tonumber(LuaFramework.LuaHelper.GetMe():GetVar(kind, id)) or 0
end

local function Set(kind, id, count)
  changed[kind * 1000 + id] = count
  Rpc.Call("Keep", kind, id, count)
end

function Bag.Count(item) return Get(kBag, item.id) end

function Bag.Add(name)
  local item = Find(name)
  Set(kBag, item.id, Get(kBag, item.id) + 1)
end

function Bag.PutOnShelf(item)
  Set(kBag, item.id, Get(kBag, item.id) - 1)
  Set(kShelf, item.id, 1)
end

function Bag.IsOnShelf(name) return Get(kShelf, Find(name).id) > 0 end
function Bag.Forget() changed = {} end  -- somebody else plays
