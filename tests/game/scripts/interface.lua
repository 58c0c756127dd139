-- What panels are made of.
local Vector2, Vector3 = Engine.Vector2, Engine.Vector3

function Test.LayoutsPlaceTheirChildren()
  local shelf, area, grid = New(Panel(), "Area", "GridLayout")
  area.sizeDelta, grid.cellSize, grid.spacing = Vector2.New(220, 200), Vector2.New(100, 50), Vector2.New(20, 10)
  for _ = 1, 3 do New(shelf, "Area") end
  WaitForEndOfFrame()
  WaitForEndOfFrame()
  Expect(shelf:Child(1).localPosition.x - shelf:Child(0).localPosition.x, 120)
  Expect(shelf:Child(2).localPosition.y - shelf:Child(0).localPosition.y, -60)
  shelf:Destroy()

  for name, way in pairs({ HorizontalLayout = "x", VerticalLayout = "y" }) do
    local line, _, layout, fit = New(Panel(), "Area", name, "ContentFit")
    layout.spacing, layout.sizesWidth, layout.sizesHeight, fit.width, fit.height = 10, true, true, true, true
    for _ = 1, 2 do
      local _, _, wish = New(line, "Area", "LayoutElement")
      wish.preferred = Vector2.New(40, 30)
    end
    WaitForEndOfFrame()
    WaitForEndOfFrame()
    Expect(math.abs(line:Child(1).localPosition[way] - line:Child(0).localPosition[way]), way == "x" and 50 or 40)
    Expect(line:Get("Area").rect.width, way == "x" and 90 or 40)
    line:Destroy()
  end
end

function Test.ControlsTellWhatHasChanged()
  local heard
  local function Hear(value) heard = value end

  local pulled, _, slider = New(Panel(), "Area", "Slider")
  slider.max, slider.whole = 10, true
  slider.onChanged:Add(Hear)
  slider.value = 6.7
  Expect(heard, 7)

  local _, _, bar = New(pulled, "Area", "ScrollBar")
  bar.onChanged:Add(Hear)
  bar.value = 0.5
  Expect(heard, 0.5)

  local _, _, choice = New(pulled, "Area", "DropDown")
  choice.options = { { text = "Tea" }, { text = "More tea" } }
  choice.onChanged:Add(Hear)
  choice.value = 1
  Expect(heard, 1)

  local _, group = New(pulled, "ToggleGroup")
  local _, _, tea = New(pulled, "Area", "Toggle")
  local _, _, coffee = New(pulled, "Area", "Toggle")
  tea.group, coffee.group = group, group
  tea.isOn = true
  coffee.isOn = true
  Expect(tea.isOn, false)
  Expect(group.allowsNone, false)
  pulled:Destroy()
end

function Test.ViewsScroll()
  for _, name in ipairs({ "ScrollView", "ReScrollRect" }) do
    local view, area, scroll = New(Panel(), "Area", name)
    local _, content = New(view, "Area")
    area.sizeDelta, content.sizeDelta = Vector2.New(100, 100), Vector2.New(100, 300)
    scroll.content = content
    scroll.verticalPosition = 0.5
    Expect(scroll.verticalPosition, 0.5)
    scroll:StopMovement()
    view:Destroy()
  end
end

function Test.PagesGoRound()
  local turntable = LuaFramework.ResourceManager.LoadPrefabFromResource("widgets/turntable"):Copy()
  local ring = turntable:Find("Ring"):Get("EnhancedScrollView")
  local has_come
  ring.CenterFunc = function(_, is_there) has_come = is_there end
  ring:InitScroll({ "Page1", "Page2", "Page3" }, 0)
  ring:StartSliding(SlideType.Left)
  Expect(has_come, false)
  WaitForSeconds(ring.playTime + 0.1)
  Expect(has_come, true)
  turntable:Destroy()
end

function Test.PressesMayBeLong()
  local button, press = New(Panel(), "LongPressEventTrigger")
  local count = 0
  press.TimeDelay = 0.2
  press.OnLongPress:Add(function() count = count + 1 end)
  press:OnPointerDown(nil)
  WaitForSeconds(0.5)
  press:OnPointerUp(nil)
  Expect(count, 1)

  local card = button:Add("ClickHandCard")
  card.OnPointerClickFun, card.OnPointerClickParam1 = function(number) count = number end, 12
  card:OnPointerClick(nil)
  Expect(count, 12)
  button:Destroy()
end

function Test.TextsAndPicturesHaveEffects()
  local words, _, text, outline, gradient = New(Panel(), "Area", "EmojiText", "Outline", "Gradient")
  text.text = "Tea [smile]"
  outline.color = "#FF0000"
  gradient:SetColors("#FFFFFF", "#000000")
  Expect(gradient.bottom.r, 0)

  local _, _, field, caret = New(words, "Area", "InputField", "CaretPosRecorder")
  caret:Insert("Ahoy")
  Expect(field.text, "Ahoy")
  Expect(tostring(field.onEndEdit):match("^%S+"), "ComponentEvent")

  local _, touch, mask = New(words, "TouchArea")
  Expect(touch.catchesPointer, true)
  _, mask = New(words, "HollowOutMask")
  mask:SetTarget(words:Get("Area"))
  mask.IsHollowEvent = true

  local _, _, count, down = New(words, "Area", "Text", "BattleCountDown")
  down:SetStartTime(3)
  WaitForSeconds(1.1)
  Expect(tonumber(count.text) < 4, true)
  words:Destroy()
end

function Test.TweensEndWhereTheyShould()
  local thing, area, image = New(Panel(), "Area", "Image")
  local _, _, text = New(thing, "Area", "ShrinkText")
  local _, _, slider = New(thing, "Area", "Slider")
  local _, _, bar = New(thing, "Area", "ScrollBar")
  local here, there, far = New(thing, "NoDrawBlock"), New(thing), Vector3.New(3, 4, 0)
  local plans = {
    uTweenPosition = { thing, Vector3.New(0, 0, 0), far },
    uTweenWorldPosition = { thing, Vector3.New(0, 0, 0), far },
    uTweenScale = { thing, Vector3.New(1, 1, 1), far },
    uTweenGameObjectTranslate = { thing, here, there },
    uTweenGameObjectTranslatePosToScreen = { thing, here, there },
    uTweenAlpha = { thing, 0, 0.5 },
    uTweenFloat = { thing, 0, 0.5 },
    uTweenImage = { image, 0, 0.5 },
    uTweenText = { text, 0, 0.5 },
    uTweenSliderExt = { slider, 0, 0.5 },
    uTweenScrollbar = { bar, 0, 0.5 },
  }
  local tweens = {}
  for name, plan in pairs(plans) do tweens[name] = uTools[name].Begin(plan[1], plan[2], plan[3], 0.1, 0) end
  WaitForSeconds(0.3)
  for name, tween in pairs(tweens) do Expect(tostring(tween.to), tostring(plans[name][3])) end
  Expect(image.fillAmount, 0.5)
  thing:Destroy()
end

function Test.CardsLieInARow()
  local hand, row = New(Panel(), "SmoothTranslateSortObj")
  New(hand, "Area")
  New(hand, "Area")
  row.m_cardOffset, row.m_cardWidth = 0, 50
  row:SmoothTranslateSort(true)
  Expect(hand:Child(1).localPosition.x, 50)
  hand:Child(0):Add("HighLightHelper").highlight_obj = hand:Child(1)
  hand:Destroy()
end

function Test.ABlurredScreenStandsBehindAPanel()
  local panel = New(Panel(), "Area")
  BlurShotManager.Instance:Snapshot()
  BlurShotManager.Instance:Mount(panel, 0)
  Expect(panel.childCount, 1)
  BlurShotManager.Instance:Remove(false)
  panel:Destroy()
end

function Test.NumbersArePicturesAndNamesAreShort()
  local score, number = New(Panel(), "UIImageText")
  Expect(number.spacing, 0)
  local _, _, field, limit = New(score, "Area", "InputField", "UICharLimit")
  limit.limit = 3
  field.text = "Captain"
  Expect(field.text, "Cap")
  score:Destroy()
end

function Test.ScreensChange()
  local cover, mask = New(Panel(), "UI_MaskScreenSwitch_Update")
  _, mask.m_ImageMask = New(cover, "Image")
  local is_covered = false
  mask:TryPlay(function() is_covered = true end)
  WaitForSeconds(0.3)
  Expect(is_covered, true)
  cover:Destroy()
  Expect(Engine.Scenes.Find("UICanvas"):Get("CanvasScaler").reference.x, 1334)
end

function Test.IconsFlyToWhereTheyBelong()
  local icon, flight = New(Panel(), "EffectPlayer")
  flight.toTrans = New(icon, "Area")
  Expect(flight.toTrans.parent, icon)
  icon:Destroy()
end

function Test.TheIsleHasPointers()
  local isle, control = New(Panel(), "UIIsleCtrl")
  control.CellScrolledAction = function() end
  Expect(control._pointerPrefab, nil)
  isle:Destroy()
end

function Test.WhatIsAskedAfterAnAnswerIsSeen()
  local function Answer()
    repeat WaitForEndOfFrame() until Panel():Find("UI_Question_Panel")
    WaitForSeconds(0.3)  -- two clicks at once count as one
    Panel():Find("UI_Question_Panel/Window/Buttons/Yes"):Get("Button"):Click()
    WaitForEndOfFrame()
  end
  local is_sure = false
  UI_Question_Panel.Ask("Shall we?", function()
    UI_Question_Panel.Ask("Really?", function() is_sure = true end)
  end)
  Answer()
  Answer()
  Expect(is_sure, true)
end
