-- The client has logged in, and knows whether the player has a role in this harbour.
EnterGame = {}

function EnterGame.Enter(has_role)
  local waiting = UI_Waiting_Panel_Manager.GetInstance()
  if not has_role then
    waiting:ShowUI(FloatType.NORMALWAITTING)
    Panels.Open("UI_Captain_Panel", function() waiting:HideUI(FloatType.NORMALWAITTING) end)
    return
  end
  Panels.Open("UI_Evening_Panel", function()
    waiting:CheckAndHideFloatUI()
    UI_Captain_Panel.Close()
    LoginManager.Instance:CloseLogin()
    if Places.Now() then return end  -- he had only lost the connection
    Engine.Scenes.Load("Scenes_Harbour")
    Places.Begin()
  end)
end
