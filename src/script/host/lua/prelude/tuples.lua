-- What is made of a few numbers: Engine.Vector3.New(1, 2, 3). Scripts get copies.
local host = ...

local function Text(tuple, ...)
  local numbers = { ... }
  for i, name in ipairs(numbers) do numbers[i] = tostring(tuple[name]) end
  return "(" .. table.concat(numbers, ", ") .. ")"
end

local function Equal(a, b, ...)
  for _, name in ipairs { ... } do
    if a[name] ~= b[name] then return false end
  end
  return true
end

--- A class of tuples whose numbers have these names. Its own functions are methods of the tuples.
local function Tuple(make, ...)
  local names = { ... }
  local class = {}
  class.__index = class
  class.__tostring = function(tuple) return Text(tuple, unpack(names)) end
  class.__eq = function(a, b) return Equal(a, b, unpack(names)) end
  class.New = function(a, b, c, d) return setmetatable(make(a or 0, b or 0, c or 0, d), class) end
  return class
end

local Vector2 = Tuple(function(x, y) return { x = x, y = y } end, "x", "y")
local Vector3 = Tuple(function(x, y, z) return { x = x, y = y, z = z } end, "x", "y", "z")
local Vector4 = Tuple(function(x, y, z, w) return { x = x, y = y, z = z, w = w or 0 } end, "x", "y", "z", "w")
local Quaternion = Tuple(function(x, y, z, w) return { x = x, y = y, z = z, w = w or 1 } end, "x", "y", "z", "w")
local Color = Tuple(function(r, g, b, a) return { r = r, g = g, b = b, a = a or 1 } end, "r", "g", "b", "a")
local Rect = Tuple(function(x, y, width, height)
  return { x = x, y = y, width = width, height = height or 0 }
end, "x", "y", "width", "height")

-- ---- What one can do with a direction or a place.

function Vector2.__add(a, b) return Vector2.New(a.x + b.x, a.y + b.y) end
function Vector2.__sub(a, b) return Vector2.New(a.x - b.x, a.y - b.y) end
function Vector2.__unm(a) return Vector2.New(-a.x, -a.y) end
function Vector2.__mul(a, by) return Vector2.New(a.x * by, a.y * by) end
function Vector2.__div(a, by) return Vector2.New(a.x / by, a.y / by) end
function Vector2.Dot(a, b) return a.x * b.x + a.y * b.y end

function Vector3.__add(a, b) return Vector3.New(a.x + b.x, a.y + b.y, a.z + b.z) end
function Vector3.__sub(a, b) return Vector3.New(a.x - b.x, a.y - b.y, a.z - b.z) end
function Vector3.__unm(a) return Vector3.New(-a.x, -a.y, -a.z) end
function Vector3.__mul(a, by) return Vector3.New(a.x * by, a.y * by, a.z * by) end
function Vector3.__div(a, by) return Vector3.New(a.x / by, a.y / by, a.z / by) end
function Vector3.Dot(a, b) return a.x * b.x + a.y * b.y + a.z * b.z end

for _, class in ipairs { Vector2, Vector3 } do
  function class:Length() return math.sqrt(self:Dot(self)) end

  function class:Normalized()  -- zero stays zero
    local length = self:Length()
    return length > 0 and self / length or self
  end

  function class.Distance(a, b) return (a - b):Length() end

  function class.Lerp(from, to, part) return from + (to - from) * math.max(0, math.min(part, 1)) end
end

local engine = host.Module("Engine")
host.tuples = { Vector2 = Vector2, Vector3 = Vector3, Vector4 = Vector4, Quaternion = Quaternion, Color = Color, Rect = Rect }
for name, class in pairs(host.tuples) do engine[name] = class end
