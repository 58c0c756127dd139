-- What scripts print goes to the log. The client's own output belongs to whoever drives it.
function print(...)
  local words = { ... }
  for i = 1, select("#", ...) do words[i] = tostring(words[i]) end
  Debug.Log(table.concat(words, "\t"))
end
