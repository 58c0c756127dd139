-- The client has logged in, and knows whether the player has a role in this harbour.
EnterGame = {}

--- Removes the login once something else lies over it, or the screen would be black for a moment.
local function CloseLogin()
  local function IsCovered() return Engine.Scenes.Find("UICanvas/GUIRoot/UI_Loading_Panel") end
  while SceneSchedulerNative.IsBusy() and not IsCovered() do Yield() end
  UI_Waiting_Panel_Manager.GetInstance():CheckAndHideFloatUI()
  UI_Captain_Panel.Close()
  LoginManager.Instance:CloseLogin()
end

function EnterGame.Enter(has_role)
  local waiting = UI_Waiting_Panel_Manager.GetInstance()
  if not has_role then
    waiting:ShowUI(FloatType.NORMALWAITTING)
    Panels.Open("UI_Captain_Panel", function() waiting:HideUI(FloatType.NORMALWAITTING) end)
    return
  end
  Panels.Open("UI_Evening_Panel", function()
    if not Places.Now() then  -- otherwise they had only lost the connection
      UI_Evening_Panel.Show(false)
      Engine.Scenes.Load("Scenes_Harbour")
      Places.Begin()
    end
    WrapLuaCoroutine(CloseLogin)()
  end)
end
