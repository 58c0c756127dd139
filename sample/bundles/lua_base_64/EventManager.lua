-- Tells listeners what happens: EventManager.Listen("OnWaittingPanelVisible", function(isVisible) ... end)
EventManager = {}
local listeners = {}

function EventManager.Listen(event, listener)
  listeners[event] = listeners[event] or {}
  table.insert(listeners[event], listener)
end

function EventManager.OnGlobalEvent(event, ...)
  for _, listener in ipairs(listeners[event] or {}) do listener(...) end
end
