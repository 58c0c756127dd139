-- The crew. A touch on a name shows that person closely, and a finger turns them about.
UI_Crew_Panel = {}

local panel
local models    -- the number of each figure on the panel, by the name of its model
local portrait  -- that of the large picture

RTCameraCtrl.antiAliasing = 2  -- the large pictures have smooth edges

local function Write(path, text)
  panel:Find("Window/" .. path):Get("Text").text = text
end

local function NameOf(who)
  return who.model == "Captain" and LuaFramework.LuaHelper.GetMe().NickName or Labels.Of(who.model)
end

local function Show(who)
  local shown = ShowUIModel.GetInst()
  if portrait then shown:RemoveModelDoll(portrait) end
  local picture = panel:Find("Window/Portrait/Picture")
  local place, look = Engine.Vector3.New(0, -0.68, 2.3), Engine.Vector3.New(0, 160, 0)
  portrait = shown:CreateUIModelRT(1, who.model, true, 100, place, look, nil, 420, 420, picture:Get("RawImage"), false,
    function(doll)
      local finger = panel:Get("PelmoraRotateController")
      finger.rotateGameObject, finger.RTTextureObj = doll, picture
    end)
  shown:ModifyLight(101, 0.5, 0)  -- the one for pictures: it isn't the only one
  Write("Portrait/Name", NameOf(who))
  Write("Portrait/Trade", Words[who.trade])
  Write("Words", Words[who.words])
end

function UI_Crew_Panel.Awake(object)
  panel, models = object, {}
  UI_Evening_Panel.Show(false)
  Town.Rest(true)
  Write("Title", Words[60])

  local clicks, shown = panel:Get("LuaBehaviour"), ShowUIModel.GetInst()
  for i, who in ipairs(Tables.Rows("client/Crew")) do
    local stand = panel:Find("Window/Stands/" .. i)
    stand:Find("Name/Label"):Get("Text").text = NameOf(who)
    models[who.model] = shown:CreateUIModel(1, who.model, 50, 0, 120, stand, Engine.Vector3.New(0, 165, 0))
    clicks:AddClick(stand:Find("Name"), function()
      Show(who)
      shown:ModelPlayAnimation(models[who.model], AnimType[who.trick])
    end)
    if i == 1 then Show(who) end
  end
  clicks:AddClick(panel:Find("Window/Close"), function() Panels.Close(panel) end)
end

function UI_Crew_Panel.OnDestroy()
  ShowUIModel.GetInst():ClearAllModeDoll()
  if Places.Now() == "Town" then Town.Rest(false) end
  UI_Evening_Panel.Show(true)
  panel, models, portrait = nil, nil, nil
end
