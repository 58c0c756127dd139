-- Every widget on a page of its own, to try with the finger and the wheel.
UI_Widgets_Panel = {}

local panel, clicks, ships
local shown, prepared  -- the page in view, and those that have been there

local function Write(object, path, text)
  object:Find(path):Get("Text").text = tostring(text)
end

local function Ship(index)
  return ships[index % #ships + 1]
end

local function ShowCargo(item, index)
  UITools.SetImageSprite(item:Find("Picture"):Get("Image"), 1, Ship(index).cargo)
end

-- ---- What each page does when it is first seen

local pages = {}

function pages.Rows(page)
  local rows, grid = page:Find("Rows"):Get("UIWarpContent"), page:Find("Grid"):Get("UIWarpContent")
  rows.onInitializeItemLua = function(item, index)
    item:Find("Cargo"):Get("Image").color = Ship(index).color
    UITools.SetImageSprite(item:Find("Cargo/Picture"):Get("Image"), 1, Ship(index).cargo)
    Write(item, "Name", Ship(index).name)
    Write(item, "Note", "Entry " .. index + 1 .. " of the log book")
  end
  rows:Init(10000)
  grid.onInitializeItemLua = function(item, index)
    item:Get("Image").color = Ship(index).color
    ShowCargo(item, index)
    Write(item, "Name", "Crate " .. index + 1)
  end
  grid:Init(1000)
end

function pages.Groups(page)
  local groups = page:Find("Groups"):Get("UIGroupWarpContent")
  groups.onInitializeItemLua = function(item, template, index, is_open)
    if template == "Header" then
      Write(item, "Name", Ship(index).name .. " (" .. groups:GetGroupCount(index) .. ")")
      item:Find("Arrow").localEuler = Engine.Vector3.New(0, 0, is_open and 90 or 180)
      clicks:AddClick(item, function() groups:ClickHeader(index) end)
    else
      item:Find("Cargo"):Get("Image").color = Ship(groups:GetItemGroupId(index)).color
      UITools.SetImageSprite(item:Find("Cargo/Picture"):Get("Image"), 1, Ship(index).cargo)
      Write(item, "Name", "Crate " .. groups:GetItemIndexInGroup(index) + 1)
      Write(item, "Note", "Number " .. index + 1 .. " in the harbour")
    end
  end
  groups:Init({ 6, 3, 12, 40, 2, 9, 7 })
  groups:ClickHeader(0)
end

function pages.Chat(page)
  local chat, words = page:Find("Chat"):Get("UIDiffSizeWarpContent"), {}
  chat.onInitializeItemLua = function(item, index)
    local word = words[index + 1]
    Write(item, "Paper/Words", word.text)
    item:Find("Paper"):Get("Area").anchoredPosition = Engine.Vector2.New(word.mine and 48 or 0, 0)
    item:Find("Paper"):Get("Image").color = word.mine and "#FFF1D6" or "#E6F3F1"
    item:Get("Area").sizeDelta = Engine.Vector2.New(378, word.height)
  end
  local function Word(text, mine)
    return { text = text, mine = mine, height = 40 + 26 * math.ceil(#text / 34) }
  end
  local function Say(text, mine)
    words[#words + 1] = Word(text, mine)
    chat:AddItem(#words - 1, Engine.Vector2.New(378, words[#words].height))
  end

  -- Pull the chat down at its top for older words.
  local older = 0
  chat.onLoadHistoryItemLua = function()
    for i = 0, 4 do
      older = older + 1
      local word = Word("What was said " .. older .. " hours ago", i % 2 == 0)
      table.insert(words, 1, word)
      chat:AddItem(i, Engine.Vector2.New(378, word.height), 0)
    end
  end

  for _, ship in ipairs(ships) do
    Say(ship.greeting .. " This is the " .. ship.name .. " from " .. ship.port .. ".")
    Say("Welcome to the harbour! Where would you like to moor, and for how long will you stay?", true)
  end
  clicks:AddClick(page:Find("Send"), function() Say("Fair winds!", true) end)
end

function pages.Wheel(page)
  local wheel = page:Find("Wheel"):Get("UIRingWrapContent")
  wheel.onInitializeItemLua = function(_, item, index)
    item:Get("Image").color = Ship(index).color
    ShowCargo(item, index)
    Write(item, "Number", index + 1)
  end
  wheel:InitItem(30)
end

function pages.Cards(page)
  local strip = page:Find("Cards/Strip")
  local cards = strip:Get("EnhancedScrollView2D")
  cards.onInitializeItemLua = function(card, index)
    ShowCargo(card, index)
    card:Find("Picture"):Get("Image").color = Ship(index).color
    Write(card, "Name", ships[index + 1] and ships[index + 1].name or "")
  end
  cards.onItemSelectedLua = function(card, _, selected)
    card:Find("Name"):Get("Text").color = selected and "#F2715B" or "#2B3A55"
  end
  cards:InitItems(#ships)
  for i = 0, strip.childCount - 1 do
    local card = strip:Child(i)
    clicks:AddClick(card, function() cards:OnItemClicked(card.name) end)
  end
  clicks:AddClick(page:Find("Up"), function() cards:OnButtonClicked(1) end)
  clicks:AddClick(page:Find("Down"), function() cards:OnButtonClicked(2) end)
end

function pages.Pages(page)
  local tool = page:Find("Pages"):Get("PageScrollTool")
  tool.onInitBottomItemLua = function(mark, index)
    clicks:AddClick(mark, function() tool:OnBottomClick(index) end)
  end
  tool.OnShowBottomItemLua = function(mark, _, is_current)
    mark:Get("Image").color = is_current and "#2FA39A" or "#C9D2DA"
  end
  tool:InitPages(4)
  clicks:AddClick(page:Find("Left"), function() tool:OnLeftClick() end)
  clicks:AddClick(page:Find("Right"), function() tool:OnRightClick() end)
end

function pages.Strip(page)
  local strip = page:Find("Strip"):Get("ScrollViewLayout")
  for i = 0, 11 do
    strip:Create(function(item)
      item:Get("Image").color = Ship(i).color
      ShowCargo(item, i)
      Write(item, "Number", i + 1)
    end)
  end
  strip:SetRefreshFunc(function() Write(page, "Words", Ship(strip.anchorIndex).name) end)
end

function pages.Drags(page)
  ShowCargo(page:Find("Drags/Crate"), 1)
  local crate, buoy = page:Find("Drags/Crate"):Get("UIDragCtrl"), page:Find("Drags/Buoy"):Get("MyDragObject")
  local over
  crate.OnSweepObject = function(_, slot)
    if over then over:Get("Image").color = "#E3E9ED" end
    over = slot
    if over then over:Get("Image").color = "#BFE3DF" end
  end
  crate.OnDragEnd = function()
    Notice.Show(over and over:Find("Name"):Get("Text").text .. ": one crate" or "Into the water!")
  end
  buoy.DragUpFunc = function() end
end

function pages.Notices(page)
  local count = 0
  local function Fill(item)
    count = count + 1
    Write(item, "Words", Ship(count).greeting .. " (" .. count .. ")")
  end
  local one, few = page:Find("OneByOne"):Get("UIDisplayOneByOne"), page:Find("Few"):Get("UIReplaceDisplayItem")
  one.OnShowItem, few.OnShowNext = Fill, Fill
  clicks:AddClick(page:Find("Say"), function() one:ShowOne() end)
  clicks:AddClick(page:Find("Get"), function() few:AddOne() end)
end

function pages.Tabs(page)
  local winds = page:Find("Winds"):Get("DropDownHelper")
  for i, wind in ipairs({ "North wind", "West wind", "South wind", "East wind" }) do winds:AddOption(wind, i == 1, i == 4) end
  winds.OnOptionsChanged = function(index) Notice.Show("The wind has turned: " .. index) end
  local tip = page:Find("Tip")
  for i = 1, 5 do
    local button = page:Find("Tip" .. i)
    clicks:AddClick(button, function()
      Write(tip, "Words", Ship(i).port .. " is " .. i * 120 .. " miles away")
      tip:SetActive(true)
      tip:Get("PreferredAutoSize"):UpdateSize()
      tip:Get("UIScreenAdapter"):AdaptScreen(button)
    end)
  end
end

-- ---- The ring of pages stands in space, below the interface and far from the world

local turntable
local eye  -- the camera of the world, if there is one

local function ShowTurntable(is_shown)
  for _, part in ipairs({ "Scenery", "Window/Paper", "Window/Shade" }) do panel:Find(part):SetActive(not is_shown) end
  local harbour = panel.parent:Find("UI_Harbour_Panel")
  if harbour then harbour:SetActive(not is_shown) end
  UI_Evening_Panel.Show(not is_shown)
  if not IsNone(eye) then
    eye.object.tag = is_shown and "" or "MainCamera"  -- touches are seen by the ring's own one
    LuaFramework.LuaHelper.GetGameManager():GetGameModule("CameraModule").Enable = not is_shown  -- which stays there
  end
  if turntable then turntable:SetActive(is_shown) end
end

function pages.Turntable()
  eye = Engine.Camera.Main()
  turntable = LuaFramework.ResourceManager.LoadPrefabFromResource("widgets/turntable"):Copy()
  local ring = turntable:Find("Ring"):Get("EnhancedScrollView")
  ring.ClickFunc = function(page) Notice.Show(page.name) end
  ring:InitScroll({ "Page1", "Page2", "Page3", "Page4", "Page5" }, 0)
end

-- ---- The panel

local titles = {
  { "Rows", "Rows and grids" }, { "Groups", "Groups" }, { "Chat", "Different sizes" }, { "Wheel", "A ring" },
  { "Cards", "Cards" }, { "Pages", "Pages" }, { "Strip", "A strip that snaps" }, { "Turntable", "A ring in space" },
  { "Drags", "Things to drag" }, { "Tweens", "Tweens" }, { "Notices", "Queues" }, { "Tabs", "Tabs and tips" },
}

local function Show(name, title)
  local page = panel:Find("Window/Page/" .. name)
  if shown then shown:SetActive(false) end
  shown = page
  shown:SetActive(true)
  Write(panel, "Window/Title", title)
  if pages[name] and not prepared[name] then
    prepared[name] = true
    pages[name](page)
  end
  ShowTurntable(name == "Turntable")
end

function UI_Widgets_Panel.Awake(object)
  panel, clicks, ships, prepared = object, object:Get("LuaBehaviour"), Tables.Rows("client/Ships"), {}
  clicks:AddClick(panel:Find("Window/Close"), function()
    ShowTurntable(false)
    Panels.Close(panel)
  end)
end

function UI_Widgets_Panel.Start()
  local menu = panel:Find("Window/Menu"):Get("UIWarpContent")
  menu.onInitializeItemLua = function(item, index)
    local name, title = unpack(titles[index + 1])
    Write(item, "Name", title)
    clicks:AddClick(item, function() Show(name, title) end)
  end
  menu:Init(#titles)
  Show(unpack(titles[1]))
end

function UI_Widgets_Panel.OnDestroy()
  if turntable then turntable:Destroy() end
  panel, clicks, shown, turntable, eye = nil, nil, nil, nil, nil
end
