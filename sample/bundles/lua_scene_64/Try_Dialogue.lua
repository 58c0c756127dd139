-- For authors of dialogues: the scene Try_Dialogue shows how everybody looks in one. The commands Next and Pre go from one
-- to the other. TamerMode in its file shows players' figures, which are pictures, and not the crew.

local function FigureOf(list, id)
  for _, row in ipairs(Tables.Rows(list)) do
    if row.id == id then return row.figure end
  end
end

local function HideAllBut(panel)
  for i = 0, panel.parent.childCount - 1 do
    local other = panel.parent:Child(i)
    other:SetActive(other == panel)
  end
end

local function ShowPicture(figure, speaker, size, place, detail, stand, look)
  local area = speaker:Get("Area")
  area.sizeDelta, area.anchoredPosition = size, place
  ShowUIModel.GetInst():CreateUIModelRT(1, figure, true, 100, stand, look, nil, size.x * detail, size.y * detail,
    speaker:Get("RawImage"), false, nil)
end

--- Only one of `unit` and `tamer` isn't 0.
function GL_DialogueCtrl.CustomPlayStage(stage, unit, x, y, scale, tamer, size, place, detail, stand, turn)
  Panels.Open("UI_Talk_Panel", function()
    local dialogue, models = LuaFramework.LuaHelper.GetDialogueMgr(), ShowUIModel.GetInst()
    local speaker, look = UI_Talk_Panel.Speaker(), Engine.Vector3.New(0, turn, 0)
    HideAllBut(speaker.parent)
    models:ClearAllModeDoll()
    speaker:Get("RawImage").enabled = tamer ~= 0
    if unit ~= 0 then models:CreateUIModel(1, FigureOf("normal/Unit", unit), scale, x, y, speaker, look) end
    if tamer ~= 0 then
      ShowPicture(FigureOf("normal/Tamer", tamer), speaker, size, place, detail, stand, look)
    end
    if dialogue:GetCurStepActionCount() < 1 then dialogue:PlayStage(stage) end
  end)
end
