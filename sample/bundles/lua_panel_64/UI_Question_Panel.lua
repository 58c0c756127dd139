-- Asks the player: UI_Question_Panel.Ask("Shall we?", function() ... end) calls the function after a yes.
UI_Question_Panel = {}

local question, agreed

function UI_Question_Panel.Ask(text, callback)
  question, agreed = text, callback
  Panels.Open("UI_Question_Panel")
end

function UI_Question_Panel.Awake(panel)
  panel:Find("Window/Question"):Get("Text").text = question
  local clicks = panel:Get("LuaBehaviour")
  local function Close() Panels.Close(panel) end

  clicks:AddClick(panel:Find("Window/Buttons/No"), Close)
  clicks:AddClick(panel:Find("Window/Buttons/Yes"), function()
    Close()
    agreed()
  end)
end
