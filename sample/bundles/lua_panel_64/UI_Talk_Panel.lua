-- Somebody says something, and the player answers.
UI_Talk_Panel = {}

local panel, typist, answer
local kSpeed = 45  -- characters in a second

function UI_Talk_Panel.Close()
  Panels.Close(panel)
end

local function ShowAnswers(answers)
  for i = 1, 3 do
    local button = panel:Find("Answers/" .. i)
    button:SetActive(answers[i] ~= nil)
    if answers[i] then button:Find("Label"):Get("Text").text = Words[answers[i][1]] end
  end
end

--- Whether a touch leads on.
local function ShowMore(shown) panel:Find("Paper/More"):SetActive(shown) end

--- Calls `chosen` with the step that an answer leads to, or with nil after a tap.
function UI_Talk_Panel.Say(who, words, answers, chosen)
  panel:Find("Paper/Who"):Get("Text").text = who
  local text = panel:Find("Paper/Words")
  text:Get("TextPic").text = ""
  answer = { is_typed = false, answers = answers or {}, chosen = chosen }
  ShowAnswers({})
  ShowMore(false)
  typist:PlayDrama(words, kSpeed)
end

--- Where a figure can stand beside the words.
function UI_Talk_Panel.Speaker() return panel:Find("Speaker") end

local function Typed()
  answer.is_typed = true
  ShowAnswers(answer.answers)
  ShowMore(#answer.answers == 0)
end

local function Tap()
  if not answer then return end
  if not answer.is_typed then return typist:ShowAllText() end
  if #answer.answers == 0 then answer.chosen() end
end

function UI_Talk_Panel.Awake(object)
  panel = object
  UI_Evening_Panel.Show(false)
  typist = panel:Find("Paper/Words"):Get("DramaWordPlay")
  typist.CallFinishedTime = 0.1
  typist.onPlayFinishedLua = Typed
  local clicks = panel:Get("LuaBehaviour")
  clicks:AddClick(panel:Find("Next"), Tap)
  for i = 1, 3 do
    clicks:AddClick(panel:Find("Answers/" .. i), function() answer.chosen(answer.answers[i][2]) end)
  end
end

function UI_Talk_Panel.OnDestroy()
  panel, typist, answer = nil, nil, nil
  UI_Evening_Panel.Show(true)
end
