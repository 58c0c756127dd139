-- The data tables, row by row: Tables.Rows("client/Ships")[1].name
Tables = {}

local json = require "cjson"
local known = {}

function Tables.Rows(name)
  if not known[name] then
    local rows = {}
    for column, values in pairs(json.decode(LuaFramework.ResourceManager.LoadConfig(name))) do
      for i, value in ipairs(values) do
        rows[i] = rows[i] or {}
        rows[i][column] = value
      end
    end
    known[name] = rows
  end
  return known[name]
end
