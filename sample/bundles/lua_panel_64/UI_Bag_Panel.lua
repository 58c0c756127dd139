-- What the player has found. A thing that is touched, or dragged onto the shelf, stands in the captain's room until it
-- is taken back in the same way.
UI_Bag_Panel = {}

local kColumns, kRowHeight = 3, 142
local panel, clicks

--- The child of that number; there are more of them once they are needed.
local function Nth(list, number)
  while list.childCount < number do list:Child(0):Copy(list).name = tostring(list.childCount) end
  return list:Child(number - 1)
end

local function Show(card, item, moves)
  UITools.SetImageSprite(card:Find("Picture"):Get("Image"), 1, item.icon)
  local drag = card:Get("DragHandCard")
  drag.DragParam = item.id
  drag:SetParent(panel)
  clicks:AddClick(card, function() moves(item) end)
end

local Refresh

local function PutOnShelf(item)
  Bag.PutOnShelf(item)
  Refresh()
end

local function TakeFromShelf(item)
  Bag.TakeFromShelf(item)
  Refresh()
end

local function ShowSlots()
  local slots, items, on_shelf = panel:Find("Window/Slots"), {}, 0
  for _, item in ipairs(Bag.Items()) do
    if Bag.Count(item) > 0 then items[#items + 1] = item end
    if Bag.IsOnShelf(item) then on_shelf = on_shelf + 1 end
  end
  local rows = math.max(2, math.ceil(#items / kColumns), 1 + math.ceil(on_shelf / kColumns))
  panel:Find("Window"):Get("Area").sizeDelta = Engine.Vector2.New(800, 136 + kRowHeight * rows)
  for i = 1, math.max(slots.childCount, kColumns * rows) do
    local slot, item = Nth(slots, i), items[i]
    local card = slot:Find("Card")
    slot:SetActive(i <= kColumns * rows)
    card:SetActive(item ~= nil)
    if item then
      Show(card, item, PutOnShelf)
      card:Find("Name"):Get("Text").text = Words[item.text]
      card:Find("Count"):Get("Text").text = Bag.Count(item) > 1 and "×" .. Bag.Count(item) or ""
    end
  end
end

local function ShowShelf()
  local things = panel:Find("Window/Shelf/Things")
  for i, item in ipairs(Bag.Items()) do
    local thing = Nth(things, i)
    thing:SetActive(Bag.IsOnShelf(item))
    Show(thing, item, TakeFromShelf)
  end
end

function Refresh()
  ShowSlots()
  ShowShelf()
  if Places.Now() == "Home" then Home.Refresh() end
end

function UI_Bag_Panel.Awake(object)
  panel, clicks = object, object:Get("LuaBehaviour")
  panel:Find("Window/Title"):Get("Text").text = Words[21]
  panel:Find("Window/Shelf/Words"):Get("Text").text = Words[55]
  panel:Find("Window/Shelf"):Get("DropHandCard").GetDropFun = function(id) PutOnShelf(Bag.Items()[id]) end
  panel:Find("Window/Slots"):Get("DropHandCard").GetDropFun = function(id) TakeFromShelf(Bag.Items()[id]) end
  clicks:AddClick(panel:Find("Window/Close"), function() Panels.Close(panel) end)
  Refresh()
end

function UI_Bag_Panel.OnDestroy() panel, clicks = nil, nil end
