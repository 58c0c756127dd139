-- What scripts expect of System, besides the DateTime: kinds of callbacks, and lists.
local host = ...

local system = host.Module("System")

--- Action, Action_int, Func_bool, … are made when somebody asks for them: their names follow a rule.
setmetatable(system, {
  __index = function(module, name)
    local kind = tostring(name):match("^%a+")
    if kind ~= "Action" and kind ~= "Func" and kind ~= "Predicate" and kind ~= "Comparison" then return end
    local make = host.MakeDelegate("System." .. name)
    rawset(module, name, make)
    return make
  end,
})

-- Lists are tables that count from 1, so they go wherever the client wants a list.
local List = {}

function List:Add(item) self[#self + 1] = item end
function List:Insert(place, item) table.insert(self, place, item) end
function List:RemoveAt(place) table.remove(self, place) end

function List:Clear()
  for i = #self, 1, -1 do self[i] = nil end
end

--- The place of an item, or nothing.
function List:IndexOf(item)
  for i = 1, #self do
    if self[i] == item then return i end
  end
end

function List:Contains(item) return self:IndexOf(item) ~= nil end

function List:Remove(item)
  local place = self:IndexOf(item)
  if place then table.remove(self, place) end
  return place ~= nil
end

local meta = {
  __index = function(list, name)
    if name == "Count" then return #list end
    return List[name]
  end,
}
local generic = host.Module("System.Collections.Generic")
for _, kind in ipairs { "List_int", "List_string" } do
  generic[kind] = { New = function() return setmetatable({}, meta) end }
end
