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

local hints = { Home = 14, Guild = 15, Coast = 16, Isle = 18 }  -- what a place is there for

--- What the player might do next.
function Story.Hint()
  if Story.At() == Story.Asked and Places.Now() == "Beach" then return Words[17] end
  return Words[hints[Places.Now()] or 10 + Story.At()]
end
