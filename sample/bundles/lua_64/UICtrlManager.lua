-- What the login panel leaves to the scripts.
UICtrlManager = {}

function UICtrlManager.ParsePkgCfg(panel, settings) end -- of the package, in JSON: it may want to look different

function UICtrlManager.ShowNoLoginNoticeHint() Notice.Show(Labels.Of("There is no news today")) end
