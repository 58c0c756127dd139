-- The captain's room, and what stands on its shelf.
Home = {}

local words = { Bed = 70, Table = 71, Bench = 72, Chest = 73, Barrel = 74 }  -- about each thing
local home, said
local count = 0

local function Say(text)
  count = count + 1
  local this = count
  said:SetText(text, "")
  said:Set3DUIShowState(true)
  home:SetDelayTimeCallback(3.5, function()
    if this == count then said:Set3DUIShowState(false) end
  end)
end

function Home.Enter()
  View.Fit(46)
  home, said = GameHomeSceneControl.GetInst(), SceneSchedulerNative.Find("Room/Me"):Get("BubbleInfo")
  said:Set3DUIShowState(false)
  home:CreateHomePlayer("Captain", 100, 1, "", Engine.Vector3.New(0, 0, 0))
  home.GetClickObjFun = function(thing)
    if words[thing] and Hands.AreFree() then Say(Words[words[thing]]) end
  end
  Home.Refresh()
end

--- Each thing of the bag stands in the room as an object of its name, which is hidden until it lies on the shelf.
function Home.Refresh()
  for _, item in ipairs(Bag.Items()) do
    local thing = SceneSchedulerNative.Find("Room"):Find(item.name)
    if thing then thing:SetActive(Bag.IsOnShelf(item)) end
  end
end

function Home.Hint() return 14 end

function Home.Leave()
  home:ReleaseObj()
  home:ReleaseAll()
end
