-- Whole numbers too large for a Lua number cross as exact 64-bit integers, through one cell of memory.
local host = ...

local ffi = require "ffi"

local cell = ffi.new("int64_t[1]")
local unsigned = ffi.cast("uint64_t*", cell)
host.cell = cell

function host.FromCell()
  return cell[0]
end

function host.UnsignedFromCell()
  return unsigned[0]
end

function host.ToCell(integer)
  cell[0] = integer
end
