-- What one sees of a dialogue: GL_DialogueCtrl.Talk(1, function() ... end) calls when it is over.
--
-- The table normal/DialogueBase says which entries a dialogue has, normal/DialogueWords what is said in each: who, the
-- number of the text, and answers {text, step}. Without answers a tap leads on to `next`: a step, 0 for the following one,
-- -1 for the end.
GL_DialogueCtrl = {}

local kNextStep, kCloseStage = 1, 2
local over

--- The row of an entry, and its number, which is shown where words are missing.
local function WordsOf(action)
  local info = action:GetStepInfo()
  local id = info.stage_id * 1000 + info.step_index
  for _, row in ipairs(Tables.Rows("normal/DialogueWords")) do
    if row.id == id then return row, id end
  end
  return {}, id
end

local function IsThere(stage)
  for _, row in ipairs(Tables.Rows("normal/DialogueBase")) do
    if row.id == tonumber(stage) and row.step_index then return true end
  end
end

local function GoOn(action, step)
  if step < 0 then action:DialogueFireEvent(kCloseStage) else action:DialogueFireEvent(kNextStep, step) end
end

function GL_DialogueCtrl.Talk(stage, callback)
  local dialogue = LuaFramework.LuaHelper.GetDialogueMgr()
  dialogue:OnReset()  -- there is one at a time
  if not IsThere(stage) then
    Debug.LogError("There is no dialogue " .. tostring(stage))
    return callback and callback()
  end
  Panels.Open("UI_Talk_Panel", function()
    over = callback
    dialogue:PlayStage(stage)
  end)
end

-- ---- What the client calls

function GL_DialogueCtrl.OnStartCallBack(action)
  local words, id = WordsOf(action)
  UI_Talk_Panel.Say(Labels.Of(words.who or "?"), Words[words.text or id], words.answers, function(step)
    GoOn(action, step or words.next or 0)
  end)
end

function GL_DialogueCtrl.OnEndCallBack(stage, entry) end

function GL_DialogueCtrl.OnCloseUICallBack()
  UI_Talk_Panel.Close()
  local callback = over
  over = nil
  if callback then callback() end
end
