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
local function Tuple(...)
  local names = { ... }
  local class = {}
  class.__index = class
  class.__tostring = function(tuple) return Text(tuple, unpack(names)) end
  class.__eq = function(a, b) return Equal(a, b, unpack(names)) end
  return class
end

local Vector2, Vector3, Vector4 = Tuple("x", "y"), Tuple("x", "y", "z"), Tuple("x", "y", "z", "w")
local Quaternion, Color, Rect = Tuple("x", "y", "z", "w"), Tuple("r", "g", "b", "a"), Tuple("x", "y", "width", "height")

-- Scripts make thousands of them in a frame. So what makes one does it by itself, and calls none of the others.
local setmetatable = setmetatable
function Vector2.New(x, y) return setmetatable({ x = x or 0, y = y or 0 }, Vector2) end
function Vector3.New(x, y, z) return setmetatable({ x = x or 0, y = y or 0, z = z or 0 }, Vector3) end
function Vector4.New(x, y, z, w) return setmetatable({ x = x or 0, y = y or 0, z = z or 0, w = w or 0 }, Vector4) end
function Quaternion.New(x, y, z, w)
  return setmetatable({ x = x or 0, y = y or 0, z = z or 0, w = w or 1 }, Quaternion)
end
function Color.New(r, g, b, a) return setmetatable({ r = r or 0, g = g or 0, b = b or 0, a = a or 1 }, Color) end
function Rect.New(x, y, width, height)
  return setmetatable({ x = x or 0, y = y or 0, width = width or 0, height = height or 0 }, Rect)
end

-- ---- What one can do with a direction or a place.

function Vector2.__add(a, b) return setmetatable({ x = a.x + b.x, y = a.y + b.y }, Vector2) end
function Vector2.__sub(a, b) return setmetatable({ x = a.x - b.x, y = a.y - b.y }, Vector2) end
function Vector2.__unm(a) return setmetatable({ x = -a.x, y = -a.y }, Vector2) end
function Vector2.__mul(a, b)
  if type(a) == "number" then a, b = b, a end
  return setmetatable({ x = a.x * b, y = a.y * b }, Vector2)
end
function Vector2.__div(a, by) return setmetatable({ x = a.x / by, y = a.y / by }, Vector2) end
function Vector2.Dot(a, b) return a.x * b.x + a.y * b.y end

function Vector3.__add(a, b) return setmetatable({ x = a.x + b.x, y = a.y + b.y, z = a.z + b.z }, Vector3) end
function Vector3.__sub(a, b) return setmetatable({ x = a.x - b.x, y = a.y - b.y, z = a.z - b.z }, Vector3) end
function Vector3.__unm(a) return setmetatable({ x = -a.x, y = -a.y, z = -a.z }, Vector3) end
function Vector3.__mul(a, b)
  if type(a) == "number" then a, b = b, a end
  return setmetatable({ x = a.x * b, y = a.y * b, z = a.z * b }, Vector3)
end
function Vector3.__div(a, by) return setmetatable({ x = a.x / by, y = a.y / by, z = a.z / by }, Vector3) end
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
