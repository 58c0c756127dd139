-- Runs first. PreLoad, Base/Game_C, Game.OnInitOK and Base/EventManager follow.
function Main() end
