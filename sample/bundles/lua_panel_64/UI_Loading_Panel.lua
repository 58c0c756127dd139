-- Between two scenes a boat crosses the sea.
UI_Loading_Panel = {}

local boat, frames

function UI_Loading_Panel.Awake(panel)
  boat, frames = panel:Find("Image_Boat"):Get("Area"), 0
end

-- Every frame.
function UI_Loading_Panel.Update()
  frames = frames + 1
  boat.anchoredPosition = Engine.Vector2.New(frames * 2 % 1400 - 700, 130 + 6 * math.sin(frames / 20))
end

function UI_Loading_Panel.Close()
  boat = nil
end
