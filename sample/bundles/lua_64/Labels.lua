-- What stands on the panels and what the scripts say is written in English; string/labels has it in the player's language.
Labels = {}

local known

--- Labels.Of("Fair winds, %s!", ship.name)
function Labels.Of(text, ...)
  if not known then
    known = {}
    for _, row in ipairs(Tables.Rows("string/labels")) do known[row.english] = row.text end
  end
  return (known[text] or text):format(...)
end

function Labels.Translate(panel)
  for _, label in ipairs(panel:AllBelow("Text")) do
    local text = label.text
    if text ~= "" and not text:find("%", 1, true) then label.text = Labels.Of(text) end
  end
end

--- The client opens it, and everything on it works without scripts.
ui_login_panel = { Awake = Labels.Translate }
