-- Day and night over the harbour.
Light = {}

local day = { sky = "#FFFFFF", hills = "#FFFFFF", sun = "#FFE9C4" }
local night = { sky = "#6472A4", hills = "#5A6CA0", sun = "#DCE6FF" }
local now = day

function Light.IsDay()
  return now == day
end

--- Colours a scenery for the time of day.
function Light.Shine(scenery)
  scenery:Find("Sky"):Get("Image").color = now.sky
  scenery:Find("Hills"):Get("Image").color = now.hills
  scenery:Find("Sun"):Get("Image").color = now.sun
end

--- Calls while the screen is dark, when the other time of day has come.
function Light.Turn(turned)
  local fade = UI_FadeInOut_Manager.GetInst()
  fade:FadeIn(0.4, function()
    now = now == day and night or day
    turned()
    fade:FadeOut(0.6, nil, nil)
  end, nil)
end
