-- Where the player can be: Places.Go("Town"). Each place is a scene, and a module in Scene/ with its name:
-- Enter(from) when one sees it, Leave() before one doesn't any more.
Places = {}

local names = { "Town", "Home", "Guild", "Coast", "Beach", "Isle" }
local now

for number, name in ipairs(names) do require("Scene/" .. name) end

--- The player is in the game.
function Places.Begin()
  now = nil
  Story.Forget()
  Bag.Forget()
  SceneSchedulerNative.ClearScene()
  for number, name in ipairs(names) do
    SceneSchedulerNative.AddScene(number, name)
    SceneSchedulerNative.SetMainScene(number, name)
  end
  Places.Go("Town")
end

local function NumberOf(wanted)
  for number, name in ipairs(names) do
    if name == wanted then return number end
  end
end

function Places.Go(name)
  if name == now or SceneSchedulerNative.IsBusy() then return end
  local from = now
  Places.Leave()
  SceneSchedulerNative.Goto(NumberOf(name), nil, function()
    now = name
    _G[name].Enter(from)
    UI_Evening_Panel.Refresh()
  end, nil, 0)
end

function Places.Leave()
  Tutorial.Close()
  if now then _G[now].Leave() end
  now = nil
end

--- Nothing before the first way, and when the client has gone back to the login.
function Places.Now() return now == Engine.Scenes.active and now or nil end
function Places.NameOf(name) return Words[NumberOf(name)] end
