-- What stands on the panels: their templates have it in English, and string/labels in the player's language.
Labels = {}

local known

function Labels.Translate(panel)
  if not known then
    known = {}
    for _, row in ipairs(Tables.Rows("string/labels")) do known[row.english] = row.text end
  end
  for _, label in ipairs(panel:AllBelow("Text")) do
    if known[label.text] then label.text = known[label.text] end
  end
end

--- The client opens it, and everything on it works without scripts.
ui_login_panel = { Awake = Labels.Translate }
