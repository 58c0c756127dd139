-- The player's room, and what he has put on the shelf.
Home = {}

function Home.Enter()
  local home = GameHomeSceneControl.GetInst()
  home:CreateHomePlayer("Captain", 100, 1, "", Engine.Vector3.New(0, 0, 0))
  SceneSchedulerNative.Find("Room/Lantern"):SetActive(Bag.IsOnShelf("Fish"))
end

function Home.Leave() GameHomeSceneControl.GetInst():ReleaseObj() end
