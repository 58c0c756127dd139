-- The player's room, and what he has put on the shelf.
Home = {}

function Home.Enter()
  local home = GameHomeSceneControl.GetInst()
  home:CreateHomePlayer("Captain", 100, 1, "", Engine.Vector3.New(0, 0, 0))
  for _, item in ipairs(Bag.Items()) do
    SceneSchedulerNative.Find("Room/" .. item.name):SetActive(Bag.IsOnShelf(item.name))
  end
end

function Home.Leave() GameHomeSceneControl.GetInst():ReleaseObj() end
