-- The player's hands, and what they can reach. While a panel or a message box lies over the world, the world can't be
-- touched, and the captain waits: if Hands.AreFree() then ... end
Hands = {}

-- These panels leave the world free. All others lie over it.
local beside = {
  UI_Evening_Panel = true, UI_MessageInfo_Panel = true, UI_Tutorial_Panel = true,
  UI_FadeInOut_Panel = true,  -- stays after a fade, and catches touches by itself during one
}

function Hands.AreFree()
  if SceneSchedulerNative.IsBusy() then return false end
  local panels = Engine.Scenes.Find("UICanvas/GUIRoot")
  for i = 0, panels.childCount - 1 do
    local panel = panels:Child(i)
    if panel.activeSelf and not beside[panel.name] then return false end
  end
  return true
end

--- Returns the nearest thing below the finger and the point where the finger meets it, or nil.
function Hands.Touch()
  local eye, finger = Engine.Camera.Main(), Engine.Input.position
  local from = eye.object.position
  local way = eye:ScreenToWorld(Engine.Vector3.New(finger.x, finger.y, 1)) - from
  local hit = Engine.Physics.Raycast(from, way, 100, 0xFFFFFFFF)
  if hit then return Names.Owner(hit.object), hit.point end
end
