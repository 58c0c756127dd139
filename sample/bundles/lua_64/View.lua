-- What the camera of a place sees. Narrow windows show as much at the sides as wide ones, and more above and below.
View = {}

local kWide = 1334 / 750
local eye, wanted, follower
local shape  -- of the window that the view was made for

local function Shape() return Engine.Screen.width / Engine.Screen.height end

local function Fit()
  shape = Shape()
  local slope = math.tan(math.rad(wanted / 2)) * math.max(1, kWide / shape)
  local degrees = math.deg(2 * math.atan(slope))
  eye.fieldOfView = degrees
  LuaFramework.LuaHelper.GetGameManager():GetGameModule("CameraModule").Fov = degrees
  if follower then SceneSchedulerNative.Find(follower):Get("HeadLookCameraConfigObj").m_Config.m_CameraFOV = degrees end
end

--- View.Fit(40) is for a view that is 40 degrees high in a wide window. Where a HeadLookCamera follows the player, its
--- object is named, too.
function View.Fit(degrees, follows)
  eye, wanted, follower = Engine.Camera.Main(), degrees, follows
  Fit()
end

-- The player may drag the window's edge.
UpdateBeat:Add(function()
  if shape and shape ~= Shape() and eye == Engine.Camera.Main() then Fit() end
end)
