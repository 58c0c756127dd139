-- Whole numbers too large for a Lua number cross as exact 64-bit integers, through one cell of memory.
local host = ...

local ffi = require("ffi")
local cell = ffi.new("int64_t[1]")
local unsigned_cell = ffi.cast("uint64_t*", cell)
host.cell = cell

function host.FromCell(is_unsigned)
  return is_unsigned and unsigned_cell[0] or cell[0]
end

--- Whether it is one without a sign.
function host.ToCell(integer)
  local is_unsigned = ffi.istype("uint64_t", integer)
  if is_unsigned then unsigned_cell[0] = integer else cell[0] = integer end
  return is_unsigned
end
