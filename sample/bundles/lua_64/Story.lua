-- How far the evening has come. The server keeps it.
Story = { Arrived = 0, Asked = 1, Found = 2, Lit = 3 }

local kKey = 60  -- the number of that value
local at

function Story.At()
  at = at or tonumber(LuaFramework.LuaHelper.GetMe():GetValue(kKey)) or Story.Arrived
  return at
end

function Story.Reach(step)
  if step <= Story.At() then return end
  at = step
  Rpc.Call("Reach", step)
  UI_Evening_Panel.Refresh()
end

function Story.Forget() at = nil end  -- somebody else plays

--- What the player might do next. The present place may know something.
function Story.Hint()
  local place = _G[Places.Now()]
  return Words[place and place.Hint and place.Hint() or 10 + Story.At()]
end
