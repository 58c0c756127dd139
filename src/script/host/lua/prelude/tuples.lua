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
function Vector2.__mul(a, b)
  if type(a) == "number" then a, b = b, a end
  return Vector2.New(a.x * b, a.y * b)
end
function Vector2.__div(a, by) return Vector2.New(a.x / by, a.y / by) end
function Vector2.Dot(a, b) return a.x * b.x + a.y * b.y end

function Vector3.__add(a, b) return Vector3.New(a.x + b.x, a.y + b.y, a.z + b.z) end
function Vector3.__sub(a, b) return Vector3.New(a.x - b.x, a.y - b.y, a.z - b.z) end
function Vector3.__unm(a) return Vector3.New(-a.x, -a.y, -a.z) end
function Vector3.__mul(a, b)
  if type(a) == "number" then a, b = b, a end
  return Vector3.New(a.x * b, a.y * b, a.z * b)
end
function Vector3.__div(a, by) return Vector3.New(a.x / by, a.y / by, a.z / by) end
function Vector3.Dot(a, b) return a.x * b.x + a.y * b.y + a.z * b.z end
function Vector3.Cross(a, b)
  return Vector3.New(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x)
end

--- A rotation turns a vector, and joins with another one, which turns first.
function Quaternion.__mul(turn, b)
  local x, y, z, w = turn.x, turn.y, turn.z, turn.w
  if getmetatable(b) == Vector3 then
    local axis = Vector3.New(x, y, z)
    local half = axis:Cross(b)
    return b + 2 * (w * half + axis:Cross(half))
  end
  return Quaternion.New(
    w * b.x + x * b.w + y * b.z - z * b.y,
    w * b.y + y * b.w + z * b.x - x * b.z,
    w * b.z + z * b.w + x * b.y - y * b.x,
    w * b.w - x * b.x - y * b.y - z * b.z)
end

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
