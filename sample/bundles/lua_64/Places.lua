-- Where the player can be: Places.Go("Town"). Each place is a scene, and a module in Scene/ with its name: Enter(from)
-- before one sees it, Leave() once one doesn't any more, and perhaps Hint(), which says what there is to do.
Places = {}

local names = { "Town", "Home", "Guild", "Coast", "Beach", "Isle" }
local now

for number, name in ipairs(names) do require("Scene/" .. name) end

--- The player is in the game.
function Places.Begin()
  now = nil
  Story.Forget()
  Bag.Forget()
  Ships.Forget()
  Beach.Forget()
  SceneSchedulerNative.ClearScene()
  SceneSchedulerNative.SetFadeDuration(0.3)
  SceneSchedulerNative.SetNeedLoading(true, true)  -- each way goes through the dark
  for number, name in ipairs(names) do
    SceneSchedulerNative.AddScene(number, name)
    SceneSchedulerNative.SetMainScene(number, name)
    SceneSchedulerNative.SetPreloadScene(number)  -- so that only the first way shows the loading picture
  end
  Battle.Prepare()
  Places.Go("Town", function() LoginManager.Instance:JumpToCheckUpdate() end)
end

local function NumberOf(wanted)
  for number, name in ipairs(names) do
    if name == wanted then return number end
  end
  error("there is no place " .. tostring(wanted))
end

--- `stayed` is called if that place can't be loaded. The player then stays, and has read why.
function Places.Go(name, stayed)
  if name == now or SceneSchedulerNative.IsBusy() then return end
  local from = now
  Tutorial.Close()
  SceneSchedulerNative.Goto(NumberOf(name), function()
    Places.Leave()
    Battle.Leave()
  end, function()
    now = name
    UI_Evening_Panel.Show(true)
    _G[name].Enter(from)
    UI_Evening_Panel.Refresh()
  end, nil, 0)
  if not stayed then return end
  WrapLuaCoroutine(function()
    repeat Yield() until not SceneSchedulerNative.IsBusy()
    if Places.Now() ~= from then return end
    repeat Yield() until Hands.AreFree()
    stayed()
  end)()
end

--- Is called once the screen is dark, also by a way that leads to none of these places.
function Places.Leave()
  if now then _G[now].Leave() end
  now = nil
end

--- Nothing before the first way, and when the client has gone back to the login.
function Places.Now() return now == Engine.Scenes.active and now or nil end
function Places.NameOf(name) return Words[NumberOf(name)] end
