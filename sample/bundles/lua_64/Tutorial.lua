-- Shows a new player what to touch: Tutorial.Point("UI_Evening_Panel/Buttons/Bag", Words[30], function() ... end)
Tutorial = {}

local panel
local hints = 0  -- so many have been wanted, or ended

local function Show(shown)
  local all = panel:Get("CanvasGroup")
  all.alpha, all.blocksPointer = shown and 1 or 0, shown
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
    panel:Find("Arrow/Words"):Get("Text").text = words
    helper.FindAction = function(object)
      if not object then return Tutorial.Close() end
      Show(true)
      helper:SetTarget(object, true)
      helper:ArrowFollow(ElementSide.Top)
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
  if not IsNone(panel) then LuaFramework.PanelManager.ClosePanelUI(panel) end
  panel = nil
end
