-- What is made of a few numbers: Engine.Vector3.New(1, 2, 3). Scripts get copies.
local host = ...

host.numbers = {}  -- by class: a function that returns the numbers of a tuple

--- A class of tuples, whose own functions are methods of the tuples.
local function Tuple(Numbers)
  local class = {}
  class.__index = class
  function class.__eq(a, b)
    local a1, a2, a3, a4 = Numbers(a)
    local b1, b2, b3, b4 = Numbers(b)
    return a1 == b1 and a2 == b2 and a3 == b3 and a4 == b4
  end
  function class.__tostring(tuple)
    local texts = { Numbers(tuple) }
    for i = 1, select("#", Numbers(tuple)) do texts[i] = tostring(texts[i]) end
    return "(" .. table.concat(texts, ", ") .. ")"
  end
  host.numbers[class] = Numbers
  return class
end

local Vector2 = Tuple(function(v) return v.x, v.y end)
local Vector3 = Tuple(function(v) return v.x, v.y, v.z end)
local Vector4 = Tuple(function(v) return v.x, v.y, v.z, v.w end)
local Quaternion = Tuple(function(q) return q.x, q.y, q.z, q.w end)
local Color = Tuple(function(c) return c.r, c.g, c.b, c.a end)
local Rect = Tuple(function(r) return r.x, r.y, r.width, r.height end)

-- Scripts make thousands of them in a frame. So what makes one does it by itself, and calls none of the others. And it
-- puts brackets around its result: else it would be a tail call, and LuaJIT compiles no operator that ends in one.
local setmetatable = setmetatable
function Vector2.New(x, y) return (setmetatable({ x = x or 0, y = y or 0 }, Vector2)) end
function Vector3.New(x, y, z) return (setmetatable({ x = x or 0, y = y or 0, z = z or 0 }, Vector3)) end
function Vector4.New(x, y, z, w) return (setmetatable({ x = x or 0, y = y or 0, z = z or 0, w = w or 0 }, Vector4)) end
function Quaternion.New(x, y, z, w)
  return (setmetatable({ x = x or 0, y = y or 0, z = z or 0, w = w or 1 }, Quaternion))
end
function Color.New(r, g, b, a) return (setmetatable({ r = r or 0, g = g or 0, b = b or 0, a = a or 1 }, Color)) end
function Rect.New(x, y, width, height)
  return (setmetatable({ x = x or 0, y = y or 0, width = width or 0, height = height or 0 }, Rect))
end

-- ---- What one can do with a direction or a place.

function Vector2.__add(a, b) return (setmetatable({ x = a.x + b.x, y = a.y + b.y }, Vector2)) end
function Vector2.__sub(a, b) return (setmetatable({ x = a.x - b.x, y = a.y - b.y }, Vector2)) end
function Vector2.__unm(a) return (setmetatable({ x = -a.x, y = -a.y }, Vector2)) end
function Vector2.__mul(a, b)
  if type(a) == "number" then a, b = b, a end
  return (setmetatable({ x = a.x * b, y = a.y * b }, Vector2))
end
function Vector2.__div(a, by) return (setmetatable({ x = a.x / by, y = a.y / by }, Vector2)) end
function Vector2.Dot(a, b) return a.x * b.x + a.y * b.y end

function Vector3.__add(a, b) return (setmetatable({ x = a.x + b.x, y = a.y + b.y, z = a.z + b.z }, Vector3)) end
function Vector3.__sub(a, b) return (setmetatable({ x = a.x - b.x, y = a.y - b.y, z = a.z - b.z }, Vector3)) end
function Vector3.__unm(a) return (setmetatable({ x = -a.x, y = -a.y, z = -a.z }, Vector3)) end
function Vector3.__mul(a, b)
  if type(a) == "number" then a, b = b, a end
  return (setmetatable({ x = a.x * b, y = a.y * b, z = a.z * b }, Vector3))
end
function Vector3.__div(a, by) return (setmetatable({ x = a.x / by, y = a.y / by, z = a.z / by }, Vector3)) end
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
