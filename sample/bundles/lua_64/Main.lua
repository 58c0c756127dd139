-- Runs first. PreLoad, Base/Game_C and Base/EventManager follow, and then Game.OnInitOK.
function Main() end
