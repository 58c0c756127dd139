-- The hall of the harbour guild, which mostly drinks tea.
Guild = {}

local kMe = 9  -- among those in the hall
local members = {
  { name = "Mira", words = 79 },
  { name = "Bram", words = 80 },
  { name = "Pip", words = 81 },
}
local words = { Fire = 75, Tea = 76, Tea2 = 76, Tea3 = 76, Bench = 77, Bench2 = 77, Barrel = 78, Barrel2 = 78 }
local hall

local function Say(who, text) hall:SetOnePlayerHeadWord(who, Words[text], 3.5, true) end

--- The captain goes to what was touched. A member who was touched says something, and the captain does about a thing.
local function Touched()
  local thing, place = Hands.Touch()
  if not thing or not Hands.AreFree() then return end
  hall:OnePlayerGoto(kMe, place)
  local member = tonumber(thing.name:match("^OtherPlayer_(%d)"))
  if members[member] then
    Say(member, members[member].words)
  elseif words[thing.name] then
    Say(kMe, words[thing.name])
  end
end

function Guild.Enter()
  View.Fit(44)
  hall = GameGuildSceneControl.GetInst()
  for i, member in ipairs(members) do
    local place = SceneSchedulerNative.Find("Hall/Place" .. i)
    hall:SetSceneObjPos(i, place)
    hall:CreateOtherPlayer(member.name, 100, i, Labels.Of(member.name), place.position, true, 15, false)
  end
  local me = LuaFramework.LuaHelper.GetMe()
  hall:CreateOtherPlayer("Captain", 100, kMe, me.NickName, Engine.Vector3.New(0.9, 0, -3.6), false, 15, true)
  hall.GetClickObjFun = Touched
end

function Guild.Hint() return 15 end

function Guild.Leave() hall:Release() end
