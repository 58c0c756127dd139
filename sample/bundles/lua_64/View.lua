-- What the camera of a place sees.
View = {}

local kWide = 1334 / 750

--- Narrow windows show as much at the sides as wide ones, and more above and below. View.Fit(40) is for a view that is
--- 40 degrees high in a wide window.
function View.Fit(degrees)
  local eye = Engine.Camera.Main()
  local slope = math.tan(math.rad(degrees / 2)) * math.max(1, kWide / eye.aspect)
  eye.fieldOfView = math.deg(2 * math.atan(slope))
end
