-- What everybody needs, and all panels: each is a module with the name of its template.
Audio = {}
function Audio.PressButtonSound() end -- with every click of a button

require "Notice"
require "UI_Harbour_Panel"
