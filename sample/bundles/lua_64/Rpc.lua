-- What the scripts here and those of the game server (world/World.lua) say to each other, as JSON: a name, and what
-- belongs to it. Rpc.Call("Say", "Ahoy!")
Rpc = {}
local json = require "cjson"

function Rpc.Call(...) LuaFramework.LuaHelper.GetMe():CallServerScript(json.encode({ ... })) end

local calls = {}  -- by the server

function calls.Arrived(name)
  if name ~= LuaFramework.LuaHelper.GetMe().NickName then Notice.Show(Labels.Of("%s has come to the harbour", name)) end
end
function calls.Left(name) Notice.Show(Labels.Of("%s has left the harbour", name)) end
function calls.Say(name, text) Notice.Show(name .. ": " .. text) end
function calls.Paid(coins) Notice.Show(Labels.Of("You have earned %s coins", coins)) end

function Rpc.OnCallScript(bytes)
  local call = json.decode(bytes)
  local answer = calls[call[1]] or error("there is no function calls." .. tostring(call[1]))
  answer(unpack(call, 2))
end
