-- What scripts do every frame, and how they wait.
local host = ...

--- Calls all who were added, in that order. They may come and go meanwhile.
local function Beat()
  local listeners = {}
  local beat = {}

  local function Copy(but)
    local copy = {}
    for _, listener in ipairs(listeners) do
      if listener ~= but then copy[#copy + 1] = listener end
    end
    return copy
  end

  function beat:Add(callback, object)
    if type(callback) ~= "function" then error("a beat needs a function to call", 2) end
    listeners = Copy()
    listeners[#listeners + 1] = { callback = callback, object = object }
  end

  function beat:Remove(callback, object)
    for _, listener in ipairs(listeners) do
      if listener.callback == callback and listener.object == object then
        listener.has_left = true
        listeners = Copy(listener)
        return
      end
    end
  end

  function beat:Clear()
    for _, listener in ipairs(listeners) do listener.has_left = true end
    listeners = {}
  end

  function beat.Run(...)
    for _, listener in ipairs(listeners) do
      if not listener.has_left then
        local fine, problem
        if listener.object == nil then
          fine, problem = xpcall(listener.callback, debug.traceback, ...)
        else
          fine, problem = xpcall(listener.callback, debug.traceback, listener.object, ...)
        end
        if not fine then Debug.LogError(problem) end
      end
    end
  end

  return beat
end

UpdateBeat = Beat()  -- gets the frame's seconds of game time, and of real time
LateUpdateBeat = Beat()
FixedUpdateBeat = Beat()  -- gets the fixed step

-- ---- Waiting, in a coroutine.

local waiting = {}  -- what each coroutine waits for

local function Resume(thread, ...)
  local fine, problem = coroutine.resume(thread, ...)
  if not fine then Debug.LogError(debug.traceback(thread, problem)) end
end

--- `start` is given a function that lets the coroutine go on.
local function Wait(start)
  local thread = coroutine.running()
  if not thread then error("only a coroutine can wait", 3) end
  local ticket = {}
  waiting[thread] = ticket
  start(function()
    if waiting[thread] ~= ticket then return end
    waiting[thread] = nil
    Resume(thread)
  end)
  coroutine.yield()
end

function WaitForSeconds(seconds)
  Wait(function(go) host.CallAfter(seconds, go) end)
end

function WaitForEndOfFrame()
  Wait(host.CallAtEndOfFrame)
end

function WaitForFixedUpdate()
  Wait(function(go)
    local function Once()
      FixedUpdateBeat:Remove(Once)
      go()
    end
    FixedUpdateBeat:Add(Once)
  end)
end

--- Waits for the next frame, or for an operation of the engine that says `isDone`.
function Yield(operation)
  repeat WaitForSeconds(0) until IsNone(operation) or operation.isDone ~= false
end

--- A coroutine that waits doesn't go on any more.
function StopCoroutine(thread)
  waiting[thread] = nil
end

--- Makes a function that may wait: calling it starts a coroutine, and gives it for StopCoroutine.
function WrapLuaCoroutine(body)
  return function(...)
    local thread = coroutine.create(body)
    Resume(thread, ...)
    return thread
  end
end
