-- Whole numbers too large for a Lua number cross as exact 64-bit integers, through one cell of memory.
local host = ...

local cell = require("ffi").new("int64_t[1]")
host.cell = cell

function host.FromCell()
  return cell[0]
end

function host.ToCell(integer)
  cell[0] = integer
end
