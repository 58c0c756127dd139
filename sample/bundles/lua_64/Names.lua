-- Names over heads and doors never lie on each other: a later one hides as long as there is no room for it. So the
-- captain's is made last; the player knows it. Who speaks needs no name.
Names = {}

-- The captain's, in the harbour and in the guild hall. Fingers reach what is behind it.
local own = { OwnPlayer_doll_BubblePlayerName = true, OtherPlayer_9_doll_BubblePlayerName = true }

--- A finger that is on a name means whoever has it. Returns all else as it is.
function Names.Owner(touched)
  if touched.name ~= "Text_UserName" then return touched end
  local owner = touched.parent.parent.name:gsub("_BubblePlayerName$", "")
  return Engine.Scenes.Find(owner) or touched
end

--- Where a name is on the screen: its middle, and half of its size. Nothing if it is behind the camera.
local function Look(label, text, eye, scale)
  local place = eye:WorldToScreen(label.position)
  if place.z <= 0 then return end
  local metre = Engine.Screen.height / (2 * place.z * math.tan(math.rad(eye.fieldOfView / 2)))  -- in pixels
  local half = metre * scale / 2
  return { x = place.x, y = place.y, width = text.preferredWidth * half, height = text.preferredHeight * half }
end

local function Meet(one, other)
  local gap = one.height  -- or both would read as one
  return math.abs(one.x - other.x) < one.width + other.width + gap
    and math.abs(one.y - other.y) < one.height + other.height
end

local function HasRoom(name, shown)
  for _, other in ipairs(shown) do
    if Meet(name, other) then return false end
  end
  return true
end

--- Whether there are words over the head that has this name.
local function Speaks(bubble)
  return not IsNone(bubble.parent:Find((bubble.name:gsub("PlayerName$", "Word"))))
end

UpdateBeat:Add(function()
  local canvas, eye = Engine.Scenes.Find("3DGUINodeRoot/3DGUIRoot"), Engine.Camera.Main()
  if IsNone(canvas) or not canvas.active or IsNone(eye) then return end
  local shown = {}
  for i = 0, canvas.childCount - 1 do
    local bubble = canvas:Child(i)
    local label = bubble.activeSelf and bubble:Find("Node_Bubble/Text_UserName")
    if label then
      local text = label:Get("Text")
      local name = Look(label, text, eye, canvas.localScale.y * bubble.localScale.y)
      text.enabled = name ~= nil and not Speaks(bubble) and HasRoom(name, shown)
      if text.enabled then shown[#shown + 1] = name end
      local box = label:Get("BoxCollider")  -- for fingers
      box.size = Engine.Vector3.New(text.preferredWidth, text.preferredHeight, 1)
      box.enabled = text.enabled and not own[bubble.name]
    end
  end
end)
