local host = ...

local function Inherit(own, inherited)
  for name, entry in pairs(inherited) do
    if own[name] == nil and name ~= "New" then own[name] = entry end
  end
end

--- A vector or the like is written as its numbers: they cost less to take from its table here than in C++.
local function WriteAsNumbers(write, kind)
  local class = host.tuples[kind]
  local Numbers = host.numbers[class]
  return function(object, value)
    if getmetatable(value) == class then return write(object, Numbers(value)) end
    return write(object, value)
  end
end

--- Makes the table of a class, and what its objects have in common. `made` holds its methods and constants, and the
--- functions that read and write its fields, each by name. `made.tuples` says which of them are vectors and the like.
function host.MakeClass(name, made, base)
  for field, kind in pairs(made.tuples) do made.set[field] = WriteAsNumbers(made.set[field], kind) end
  if base then
    for _, part in ipairs { "methods", "get", "set", "staticGet", "staticSet" } do Inherit(made[part], base[part]) end
  end
  local methods, get, set = made.methods, made.get, made.set
  local static_get, static_set = made.staticGet, made.staticSet

  local function NoField(key)
    error(name .. "." .. tostring(key) .. " can't be set", 3)
  end

  made.meta = {
    __index = function(object, key)
      local method = methods[key]
      if method ~= nil then return method end
      local read = get[key]
      if read then return read(object) end
      read = static_get[key]
      if read then return read() end
    end,
    __newindex = function(object, key, value)
      local write = set[key] or static_set[key] or NoField(key)
      return write(object, value)
    end,
    __tostring = made.toText,
    __gc = made.collect,
  }

  made.class = {}
  for key, method in pairs(methods) do made.class[key] = method end
  setmetatable(made.class, {
    __index = function(_, key)
      local read = static_get[key]
      if read then return read() end
    end,
    __newindex = function(class, key, value)
      local write = static_set[key]
      if write then return write(nil, value) end
      if static_get[key] then NoField(key) end
      rawset(class, key, value)  -- scripts may add functions of their own
    end,
    __tostring = function() return name end,
  })
  return made
end

--- Makes a kind of callback, such as System.Action: scripts give it a function and perhaps a table for it.
function host.MakeDelegate(name)
  return function(callback, object)
    if type(callback) ~= "function" then error(name .. " needs a function, not a " .. type(callback), 2) end
    if object == nil then return callback end
    return function(...) return callback(object, ...) end
  end
end

--- The table of a module: "Engine.UI" is UI in the global table Engine.
function host.Module(path)
  local module = _G
  for name in path:gmatch("[^.]+") do
    local inner = rawget(module, name)
    if inner == nil then
      inner = {}
      rawset(module, name, inner)
    end
    module = inner
  end
  return module
end

--- The name of a class, for functions that want one: object:Get(typeof(Engine.UI.Button)).
function typeof(class)
  return tostring(class)
end
