-- Runs first. PreLoad, Base/Game_C and Base/EventManager follow, and Game.OnInitOK opens the first panel.
function Main() end
