-- What the player has found. What he drags onto the shelf stands in his room from then on.
UI_Bag_Panel = {}

local panel

local function Have()
  local items = {}
  for _, item in ipairs(Bag.Items()) do
    if Bag.Count(item) > 0 then items[#items + 1] = item end
  end
  return items
end

local function Refresh()
  local items = Have()
  for i = 1, 6 do
    local slot = panel:Find("Window/Slots/" .. i)
    local card, item = slot:Find("Card"), items[i]
    card:SetActive(item ~= nil)
    if item then
      UITools.SetImageSprite(card:Find("Picture"):Get("Image"), 1, item.icon)
      card:Find("Name"):Get("Text").text = Words[item.text]
      card:Find("Count"):Get("Text").text = Bag.Count(item) > 1 and "×" .. Bag.Count(item) or ""
      card:Get("DragHandCard").DragParam = item.id
      card:Get("DragHandCard"):SetParent(panel)
    end
  end
  for i, item in ipairs(Bag.Items()) do
    panel:Find("Window/Shelf/" .. i):SetActive(Bag.IsOnShelf(item.name))
  end
end

function UI_Bag_Panel.Awake(object)
  panel = object
  panel:Find("Window/Title"):Get("Text").text = Words[21]
  panel:Find("Window/Shelf/Words"):Get("Text").text = Words[55]
  panel:Find("Window/Shelf"):Get("DropHandCard").GetDropFun = function(id)
    Bag.PutOnShelf(Bag.Items()[id])
    Refresh()
  end
  panel:Get("LuaBehaviour"):AddClick(panel:Find("Window/Close"), function()
    LuaFramework.PanelManager.ClosePanelUI(panel)
  end)
  Refresh()
end

function UI_Bag_Panel.OnDestroy() panel = nil end
