-- The map of the coast. The camera travels along it, and a touch on an island leads there.
Coast = {}

local ways = { Beach = "Beach", Isle = "Isle", Harbour = "Town" }
local words = { Beach = 35, Isle = 36, Harbour = 34 }  -- what one finds there

function Coast.Enter()
  View.Fit(40)
  local map = SceneSchedulerNative.Find("Morvane"):Get("AdventureMapCtrl")
  map:InitCallback(function(_, name)
    if ways[name] then Places.Go(ways[name]) end
  end, {})
  map.IsCanMoveCamera = true
  map.CurvePect = 0.5
  for name, place in pairs(ways) do
    SceneSchedulerNative.Find("Coast/" .. name):Get("BubbleInfo"):SetText(Places.NameOf(place), Words[words[name]])
  end
  SceneSchedulerNative.Find("Coast/Beach/Fish"):SetActive(Story.At() < Story.Found)
  if Story.At() == Story.Asked then Tutorial.Point("Coast/Beach/Sign", Words[32], nil) end
end

function Coast.Hint() return 16 end

function Coast.Leave() end
