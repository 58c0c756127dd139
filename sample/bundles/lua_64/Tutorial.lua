-- Shows a new player what to touch: Tutorial.Point("UI_Evening_Panel/Buttons/Bag", Words[30], function() ... end)
Tutorial = {}

local panel
local hints = 0  -- so many have been wanted, or ended

local function Show(shown)
  local all = panel:Get("CanvasGroup")
  all.alpha, all.blocksPointer = shown and 1 or 0, shown
end

--- The words stand above the hole, or below it where there is no room, and never beyond the sides.
local function PlaceWords(helper)
  local screen, hole, paper = panel:Get("Area").rect, panel:Find("Hole"), panel:Find("Arrow/Paper"):Get("Area")
  local x, top = hole.localPosition.x, hole.localPosition.y + hole:Get("Area").size.y / 2
  local is_above = top + paper.size.y + 40 < screen.height / 2
  local room = (screen.width - paper.size.x) / 2 - 16
  local height = 20 + paper.size.y / 2
  paper.anchoredPosition = Engine.Vector2.New(math.max(-room, math.min(x, room)) - x, is_above and height or -height)
  panel:Find("Arrow/Tail").localEuler = Engine.Vector3.New(0, 0, is_above and 0 or 180)
  helper:ArrowFollow(is_above and ElementSide.Top or ElementSide.Bottom)
end

--- Darkens all but an object, which may be on a panel or in the scene, until the player has touched it. Nothing happens
--- before that object is there.
function Tutorial.Point(name, words, touched)
  hints = hints + 1
  local this = hints
  Panels.Open("UI_Tutorial_Panel", function(opened)
    panel = opened
    if this ~= hints then return Tutorial.Close() end  -- too late
    Show(false)
    local helper = panel:Get("TutorialHelper")
    panel:Find("Arrow/Paper/Words"):Get("Text").text = words
    helper.FindAction = function(object)
      if not object then return Tutorial.Close() end
      Show(true)
      helper:SetTarget(object, true)
      PlaceWords(helper)
      helper.AnyClickAction = function()
        Tutorial.Close()
        if touched then touched() end
      end
    end
    helper:FindGameObject(name, 0.2, 10, false)
  end)
end

function Tutorial.Close()
  hints = hints + 1
  Panels.Close(panel)
  panel = nil
end
