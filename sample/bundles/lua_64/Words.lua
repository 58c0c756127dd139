-- The texts of the story in the player's language, by their numbers: Words[101]
Words = setmetatable({}, {
  __index = function(words, id)
    for _, row in ipairs(Tables.Rows("string/story")) do rawset(words, row.id, row.text) end
    return rawget(words, id) or "?" .. id
  end,
})
