-- What is always there: where one is, what one might do, the bag, and the way back.
UI_Evening_Panel = {}

local panel

function UI_Evening_Panel.Refresh()
  if IsNone(panel) then return end
  local place = Places.Now()
  panel:Find("Sign"):SetActive(place ~= nil)
  panel:Find("Buttons/Back"):SetActive(place ~= nil and place ~= "Town")
  panel:Find("Buttons/Leave"):SetActive(place == "Town")
  panel:Find("Buttons/Crew"):SetActive(place == "Town")
  if not place then return end
  panel:Find("Sign/Place"):Get("Text").text = Places.NameOf(place)
  panel:Find("Sign/Hint"):Get("Text").text = Story.Hint()
end

function UI_Evening_Panel.Awake(object)
  panel = object
  panel:Find("Buttons/Back/Label"):Get("Text").text = Words[20]
  panel:Find("Buttons/Bag/Label"):Get("Text").text = Words[21]
  panel:Find("Buttons/Leave/Label"):Get("Text").text = Words[23]
  panel:Find("Buttons/Crew/Label"):Get("Text").text = Words[24]
  local clicks = panel:Get("LuaBehaviour")
  clicks:AddClick(panel:Find("Buttons/Back"), function() Places.Go("Town") end)
  clicks:AddClick(panel:Find("Buttons/Leave"), function() LoginManager.Instance:AccountChange() end)
  for _, name in ipairs({ "Bag", "Crew" }) do
    clicks:AddClick(panel:Find("Buttons/" .. name), function() Panels.Open("UI_" .. name .. "_Panel") end)
  end
  UI_Evening_Panel.Refresh()
end

--- A panel that wants all of the player's attention hides it, with the names over people and places.
function UI_Evening_Panel.Show(shown)
  if not IsNone(panel) then panel:SetActive(shown) end
  BubbleInfo.SetUICanvas3DObjShow(shown)
end

function UI_Evening_Panel.OnDestroy()
  panel = nil
end
