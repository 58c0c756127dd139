-- What scripts do in every frame, and how they wait.
local host = ...

--- Calls all listeners in the order in which they were added. They may come and go meanwhile: a new one is called from the
--- next time on, and one that was removed isn't called again.
local function Beat()
  local listeners, count = {}, 0
  local latest = {}  -- the last listener of each object, or of each callback that has no object
  local has_gaps, running = false, 0
  local beat = {}

  function beat:Add(callback, object)
    if type(callback) ~= "function" then error("a beat needs a function to call", 2) end
    local owner = object == nil and callback or object
    local listener = { callback = callback, object = object, former = latest[owner] }
    latest[owner] = listener
    count = count + 1
    listeners[count] = listener
  end

  function beat:Remove(callback, object)
    local owner = object == nil and callback or object
    local listener, later = latest[owner], nil
    while listener and listener.callback ~= callback do
      listener, later = listener.former, listener
    end
    if not listener then return end
    listener.has_left, has_gaps = true, true
    if later then later.former = listener.former else latest[owner] = listener.former end
  end

  function beat:Clear()
    for i = 1, count do listeners[i].has_left = true end
    listeners, count, latest = {}, 0, {}
  end

  local function Tidy()
    local kept = 0
    for i = 1, count do
      local listener = listeners[i]
      listeners[i] = nil
      if not listener.has_left then
        kept = kept + 1
        listeners[kept] = listener
      end
    end
    count, has_gaps = kept, false
  end

  function beat.Run(...)
    running = running + 1
    local called = listeners
    for i = 1, count do
      local listener = called[i]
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
    running = running - 1
    if has_gaps and running == 0 then Tidy() end
  end

  return beat
end

UpdateBeat = Beat()  -- gets the frame's seconds of game time, and of real time
LateUpdateBeat = Beat()
FixedUpdateBeat = Beat()  -- gets the fixed step

-- ---- Waiting, in a coroutine.

local waiting = {}  -- what each coroutine waits for: a ticket, which counts only as long as it stands here

local function Resume(thread, ...)
  local fine, problem = coroutine.resume(thread, ...)
  if not fine then Debug.LogError(debug.traceback(thread, problem)) end
  if coroutine.status(thread) == "dead" then waiting[thread] = nil end
end

local function GoOn(ticket)
  if waiting[ticket.thread] ~= ticket then return end
  waiting[ticket.thread] = false  -- and not nil: most wait again at once
  Resume(ticket.thread)
end

--- Returns a new ticket of the running coroutine. The coroutine yields then, until somebody calls GoOn with the ticket.
local function TakeTicket()
  local thread = coroutine.running()
  if not thread then error("only a coroutine can wait", 3) end
  local ticket = { thread = thread, time = 0, frame = 0 }
  waiting[thread] = ticket
  return ticket
end

-- Tickets that wait for a time: the new ones in their order, the others in a heap with the earliest on top.
local new, heap = {}, {}

local function Push(ticket)
  local place = #heap + 1
  while place > 1 do
    local above = math.floor(place / 2)
    if heap[above].time <= ticket.time then break end
    heap[place], place = heap[above], above
  end
  heap[place] = ticket
end

local function Pop()
  local top, last = heap[1], table.remove(heap)
  if last == top then return top end
  local place, size = 1, #heap
  while place * 2 <= size do
    local below = place * 2
    if below < size and heap[below + 1].time < heap[below].time then below = below + 1 end
    if last.time <= heap[below].time then break end
    heap[place], place = heap[below], below
  end
  heap[place] = last
  return top
end

local asked  -- the frame in which the next call was asked for

--- Is called once a frame while a coroutine waits for a time.
local function LetGoOn()
  local now, frame = Engine.Time.time + 1e-5, Engine.Time.frameCount  -- frame times don't add up exactly
  local due, came = {}, new
  new = {}
  while heap[1] and heap[1].time <= now do due[#due + 1] = Pop() end
  for _, ticket in ipairs(came) do
    if ticket.frame == frame then
      new[#new + 1] = ticket  -- it waits for the next frame at least
    elseif ticket.time <= now then
      due[#due + 1] = ticket
    else
      Push(ticket)
    end
  end
  asked = frame
  for _, ticket in ipairs(due) do GoOn(ticket) end
  asked = (new[1] or heap[1]) and frame
  if asked then host.CallAfter(0, LetGoOn) end
end

function WaitForSeconds(seconds)
  local ticket = TakeTicket()
  seconds = seconds > 0 and seconds or 0  -- also for 0/0, which would keep all others from going on
  ticket.time, ticket.frame = Engine.Time.time + seconds, Engine.Time.frameCount
  new[#new + 1] = ticket
  if not asked or asked < ticket.frame - 1 then  -- an older call never came
    asked = ticket.frame
    host.CallAfter(0, LetGoOn)
  end
  coroutine.yield()
end

local at_end = {}

function WaitForEndOfFrame()
  at_end[#at_end + 1] = TakeTicket()
  if not at_end[2] then
    host.CallAtEndOfFrame(function()
      local due = at_end
      at_end = {}
      for _, ticket in ipairs(due) do GoOn(ticket) end
    end)
  end
  coroutine.yield()
end

function WaitForFixedUpdate()
  local ticket = TakeTicket()
  local function Once()
    FixedUpdateBeat:Remove(Once)
    GoOn(ticket)
  end
  FixedUpdateBeat:Add(Once)
  coroutine.yield()
end

--- Waits for the next frame, or for an operation of the engine until its `isDone` is true.
function Yield(operation)
  repeat WaitForSeconds(0) until IsNone(operation) or operation.isDone ~= false
end

--- Keeps a coroutine that waits from going on.
function StopCoroutine(thread)
  waiting[thread] = nil
end

--- Makes a function that may wait. Calling it starts a coroutine and returns it, for StopCoroutine.
function WrapLuaCoroutine(body)
  return function(...)
    local thread = coroutine.create(body)
    Resume(thread, ...)
    return thread
  end
end
