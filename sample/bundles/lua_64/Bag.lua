-- What the player has found, as the table normal/Items lists it. The server keeps how many of each there are, and
-- what lies on the shelf at home.
Bag = {}

local kBag, kShelf = 1, 2  -- kinds of numbers that the server keeps by the item's id
local changed = {}         -- what the server hasn't confirmed yet

function Bag.Items()
  return Tables.Rows("normal/Items")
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

function Bag.IsOnShelf(item) return Get(kShelf, item.id) > 0 end

local function Find(name)
  for _, item in ipairs(Bag.Items()) do
    if item.name == name then return item end
  end
  error("there is no item " .. tostring(name))
end

function Bag.Add(name)
  local item = Find(name)
  Set(kBag, item.id, Bag.Count(item) + 1)
end

--- Also if it lies on the shelf.
function Bag.Remove(name)
  local item = Find(name)
  Bag.TakeFromShelf(item)
  Set(kBag, item.id, math.max(0, Bag.Count(item) - 1))
end

--- One of each has room there.
function Bag.PutOnShelf(item)
  if Bag.IsOnShelf(item) or Bag.Count(item) == 0 then return end
  Set(kBag, item.id, Bag.Count(item) - 1)
  Set(kShelf, item.id, 1)
end

function Bag.TakeFromShelf(item)
  if not Bag.IsOnShelf(item) then return end
  Set(kShelf, item.id, 0)
  Set(kBag, item.id, Bag.Count(item) + 1)
end

function Bag.Forget() changed = {} end  -- somebody else plays
