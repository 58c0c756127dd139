-- What everybody needs, and all panels: each is a module with the name of its template.
require "Tables"
require "Audio"
require "Notice"
require "Rpc"
require "Light"
require "Panel.UI_Harbour_Panel"
require "Panel.UI_Office_Panel"
require "Panel.UI_Question_Panel"
