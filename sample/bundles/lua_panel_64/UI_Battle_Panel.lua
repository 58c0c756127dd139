-- What one sees over a battle: how strong everybody is, numbers that pop up, and skills to choose from.
UI_Battle_Panel = {}

local kColors = { "#2FA39A", "#F2715B" }  -- of the two sides
local panel, clicks, numbers
local bars, answer, is_closed, is_paused

local function Text(id, ...)
  return LanguageService.Instance:GetFromFileWithParam(TextType.SKILL, id, { ... })
end

local function Write(path, text) panel:Find(path):Get("Text").text = text end

-- ---- Strength

local function AddBar(fighter)
  local bar = panel:Find("Bars/Bar"):Copy()
  bar.name = fighter.figure .. fighter.slot
  bar:SetActive(true)
  local follow = bar:Get("HPBarFollow")
  follow.target = fighter.actor:GetRoot(RootType.NAME_01)
  bar:Find("Name"):Get("Text").text = Text(fighter.name)
  bar:Find("Track/Fill"):Get("Image").color = kColors[fighter.side]
  bars[fighter] = bar
end

local function ShowStrength(fighter)
  local part = fighter.left / fighter.strength
  local fill = bars[fighter]:Find("Track/Fill")
  fill:Get("Area").anchorMax = Engine.Vector2.New(math.max(part, 0.12), 1)  -- no shorter than its round ends
  fill:SetActive(part > 0)
end

--- Above 0 it has cost strength, below it has given some.
function UI_Battle_Panel.ShowNumber(fighter, amount, is_great)
  local bar = bars[fighter]
  if amount < 0 then
    numbers:DisplayTextRecover(amount, bar)
  elseif is_great then
    numbers:DisplayTexCritical(amount, bar)
  else
    numbers:DisplayTextDamage(amount, bar)
  end
  ShowStrength(fighter)
end

-- ---- How fast

local function ShowPause(paused)
  if paused == is_paused then return end
  is_paused = paused
  Write("Buttons/Pause/Label", Text(paused and 37 or 36))
  BattleTime.Pause(paused)
  for fighter in pairs(bars) do fighter.actor:Pause(paused) end
  OrmunBattleEngine.CameraLookAtPos(paused and 5 or 2, false)  -- a look from above
end

local function SetPace(pace)
  Write("Buttons/Pace/Label", "x" .. pace)
  LuaFramework.LuaHelper.GetGameManager():SetTimeScale(pace)
end

-- ---- Turns

function UI_Battle_Panel.ShowTurn(fighter)
  numbers:ResetDamageOffset()
  Write("Turn/Label", Text(31, Text(fighter.name)))
  local turn = panel:Find("Turn")
  turn:SetActive(true)
  turn:Get("Image").color = kColors[fighter.side]
  for other, bar in pairs(bars) do bar:Find("Mark"):SetActive(other == fighter) end
end

function UI_Battle_Panel.ShowSkill(fighter, skill)
  Write("Turn/Label", Text(38, Text(fighter.name), Text(skill.name)))
end

local kDeeds = { foe = 41, foes = 42, friend = 43, friends = 44 }  -- the texts for whom a skill is meant

local function ShowChoice(button, skill, rests)
  button:Find("Label"):Get("Text").text = Text(skill.name)
  button:Find("Words"):Get("Text").text =
    rests > 0 and Text(rests == 1 and 45 or 46, rests) or Text(kDeeds[skill.aim], math.abs(skill.tires))
  button:Get("CanvasGroup").alpha = rests > 0 and 0.5 or 1
  UITools.SetImageSprite(button:Find("Picture"):Get("Image"), 1, skill.icon)
  clicks:AddClick(button, function()
    if rests > 0 then return end
    answer = skill
    ShowPause(false)  -- a choice also ends the pause
  end)
end

function UI_Battle_Panel.Ask(fighter, skills)
  answer = nil
  local list = panel:Find("Skills")
  for i = 0, list.childCount - 1 do
    local button, skill = list:Child(i), skills[i + 1]
    button:SetActive(skill ~= nil)
    if skill then ShowChoice(button, skill, fighter.rests[skill.id] or 0) end
  end
  list:SetActive(true)
  panel:Find("Clock"):SetActive(true)
end

--- How long the player may think about it.
function UI_Battle_Panel.ShowTime(seconds) Write("Clock/Label", tostring(math.ceil(seconds))) end

function UI_Battle_Panel.Answer() return answer end

function UI_Battle_Panel.TakeAnswer()
  panel:Find("Skills"):SetActive(false)
  panel:Find("Clock"):SetActive(false)
  return answer
end

-- ---- The end

function UI_Battle_Panel.ShowResult(won)
  Write("Result/Window/Title", Text(won and 32 or 34))
  Write("Result/Window/Words", Text(won and 33 or 35))
  for _, part in ipairs({ "Turn", "Bars", "Buttons" }) do panel:Find(part):SetActive(false) end
  panel:Find("Result"):SetActive(true)
end

function UI_Battle_Panel.IsClosed() return is_closed end

-- ---- Opening and closing

function UI_Battle_Panel.Open(fighters, opened)
  Panels.Open("UI_Battle_Panel", function()
    UI_Evening_Panel.Show(false)
    for _, fighter in ipairs(fighters) do
      AddBar(fighter)
      ShowStrength(fighter)
    end
    opened()
  end)
end

function UI_Battle_Panel.Close()
  if IsNone(panel) then return end
  SetPace(1)
  UI_Evening_Panel.Show(true)
  Panels.Close(panel)
end

function UI_Battle_Panel.Awake(object)
  panel, clicks, bars, is_closed = object, object:Get("LuaBehaviour"), {}, false
  numbers = panel:Find("Numbers"):Get("TextHPValueCtrl")
  local pace = 1
  is_paused = false
  clicks:AddClick(panel:Find("Buttons/Pause"), function() ShowPause(not is_paused) end)
  clicks:AddClick(panel:Find("Buttons/Pace"), function()
    pace = 3 - pace
    SetPace(pace)
  end)
  clicks:AddClick(panel:Find("Result/Window/Ok"), function() is_closed = true end)
  Write("Buttons/Pause/Label", Text(36))
  Write("Result/Window/Ok/Label", Text(39))
end

function UI_Battle_Panel.OnDestroy()
  BattleTime.End()  -- players may leave in the middle of a fight
  panel, clicks, numbers, bars = nil, nil, nil, nil
end
