-- The time of a battle: frames, twenty in a second of the game. None is left out, however few pictures a phone shows, so a
-- battle goes the same way everywhere. Its course is a function that waits.
--
--     BattleTime.Run(function() BattleTime.Wait(1.5) ... end)
BattleTime = { kRate = 20 }

local helper = LuaFramework.LuaHelper
local course  -- the coroutine
local now, wakes_at, is_paused = 0, 0, false

local function AwaitNextFrame()
  helper.RegisterScalableTimePoint(1)
end

local function GoOn()
  local thread = course
  local fine, problem = coroutine.resume(thread)
  if not fine then Debug.LogError(debug.traceback(thread, problem)) end
  if coroutine.status(thread) == "dead" and course == thread then course = nil end
end

helper.RegesiterTimerCallBack(System.Action_double_bool(function(_, follows_the_game)
  if not follows_the_game or not course then return end
  AwaitNextFrame()
  if is_paused then return end
  now = now + 1
  if now >= wakes_at then GoOn() end
end))

--- Begins a battle, and ends the one before.
function BattleTime.Run(body)
  course, now, wakes_at, is_paused = coroutine.create(body), 0, 0, false
  AwaitNextFrame()
end

function BattleTime.End() course = nil end

function BattleTime.Wait(seconds)
  wakes_at = now + math.max(1, math.floor(seconds * BattleTime.kRate + 0.5))
  coroutine.yield()
end

--- Seconds since the battle began.
function BattleTime.Now() return now / BattleTime.kRate end

--- Also halts skills and effects, or lets them go on.
function BattleTime.Pause(paused)
  is_paused = paused
  OrmunBattleEngine.Pause(paused)
end
