#include "battle/dialogue/dialogue_mgr.h"
#include "battle/dialogue/drama_word_play.h"
#include "engine/type/convert.h"
#include "tests/support/bundles.h"
#include "tests/support/script_world.h"
#include "text/text_pic.h"

namespace {

using pelm::DialogueMgr;

/// A script that writes down what it is told, and keeps the entries that are shown.
class Dialogue : public tests::ScriptWorld {
 protected:
  Dialogue() {
    tests::StartBundles(
        {{"lua_config_normal/DialogueBase.json",
          R"({"id": [1, 2, 3, 4, 9], "step_index": [[101, 201, 102, 105], [101], [102], [], ["x"]]})"}});
    scripts.DoString(R"(
      log, shown, at_start, at_end = "", {}, {}, {}
      GL_DialogueCtrl = {
        OnStartCallBack = function(action)
          local entry = action:GetStepInfo().step_index
          log = log .. "+" .. entry
          shown[entry] = action
          local next = at_start[entry]
          at_start[entry] = nil
          if next then next(action) end
        end,
        OnEndCallBack = function(stage, entry)
          log = log .. "-" .. entry
          local next = at_end[entry]
          at_end[entry] = nil
          if next then next() end
        end,
        OnCloseUICallBack = function() log = log .. "." end,
      })");
  }
  std::string Log(const std::string& script) {
    Run(script);
    return Run("local all = log log = '' return all").As<std::string>();
  }
  DialogueMgr& dialogue = DialogueMgr::Instance();
};

TEST_F(Dialogue, GoesWhereItsEntriesSendIt) {
  struct {
    const char *script, *told;
  } rows[] = {
      {"LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(1)", "+101+201"},
      {"shown[101]:DialogueFireEvent(9)", ""},
      {"shown[101]:DialogueFireEvent(0)", ""},  // one of two is done
      {"shown[201]:DialogueFireEvent(0)", "+102"},
      {"shown[102]:DialogueFireEvent(1, 5)", "-102+105"},
      {"shown[105]:DialogueFireEvent(1, 5)", "-105+105"},  // once more
      {"shown[105]:DialogueFireEvent(1, 0)", ".-105"},     // there is no step 6
      {"shown[105]:DialogueFireEvent(1, 1)", ""},          // it is gone
      {"LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(1)", "+101+201"},
      {"shown[201]:DialogueFireEvent(1, -1)", "-101-201"},  // it stays, and shows nothing
      {"LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(0)", ""},
      {"LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(2)", ".+101"},
      {"shown[101]:DialogueFireEvent(2, 1)", "-101.+101+201"},  // another dialogue
      {"shown[101]:DialogueFireEvent(3, 2)", "-101-201+102-102.+101"},
      {"LuaFramework.LuaHelper.GetDialogueMgr():OnReset()", "-101."},
      {"LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(3)", "."},  // no first step
      {"LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(4)", "."},  // none at all
  };
  for (const auto& row : rows) EXPECT_EQ(Log(row.script), row.told) << row.script;

  dialogue.PlayStage(7);
  ExpectLogged("LoadDialogueCofig Error, _iIndex : 7");
  dialogue.PlayStage(9);
  ExpectLogged("x");
  ExpectLogged("LoadDialogueCofig Error, _iIndex : 9");
  EXPECT_EQ(dialogue.GetCurStepActionCount(), -1);
}

TEST_F(Dialogue, MayBeSentOnFromWithin) {
  // From the first callback of the first step: the dialogue that it starts is the one that counts.
  EXPECT_EQ(Log("at_start[101] = function() LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(2) end "
                "LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(1)"),
            "+101-101-201.+101");
  EXPECT_EQ(dialogue.StageId(), 2);
  EXPECT_EQ(Log("at_start[101] = function(action) action:DialogueFireEvent(2) end "
                "LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(1)"),
            "-101.+101-101-201.");
  EXPECT_EQ(dialogue.GetCurStepActionCount(), -1);

  // From the last callback of a step: the one that comes next in its own dialogue isn't shown any more.
  EXPECT_EQ(Log("at_end[101] = function() LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(2) end "
                "LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(1) shown[101]:DialogueFireEvent(1, 2)"),
            "+101+201-101.+101-201");

  // Later, unless the entry is gone by then.
  Log("LuaFramework.LuaHelper.GetDialogueMgr():PlayStage(1) shown[101]:DialogueFireEvent(0.5, 1, 5) "
      "shown[101]:DelayCallLuaFunction(0.2, function() log = log .. '!' end)");
  Seconds(0.3f);
  EXPECT_EQ(Log(""), "!");
  Seconds(0.3f);
  EXPECT_EQ(Log("shown[105]:DialogueFireEvent(0.5, 1, 1) shown[105]:DialogueFireEvent(2)"), "-101-201+105-105.");
  Seconds(1);
  EXPECT_EQ(Log(""), "");
}

TEST_F(Dialogue, TypesItsWords) {
  auto& text = Make("Words").Add<pelm::TextPic>();
  auto& typist = text.object().Add<pelm::DramaWordPlay>();
  int ends = 0;
  typist.onPlayFinishedLua = [&] { ++ends; };
  typist.PlayDrama("Héllo", 10);
  Frames(13, 0.01f);
  EXPECT_EQ(text.GetText(), "H");
  Frames(10, 0.01f);
  EXPECT_EQ(text.GetText(), "Hé");
  Frames(2, 5);  // slow frames: it is complete, once
  EXPECT_EQ(text.GetText(), "Héllo");
  Seconds(1);
  EXPECT_EQ(text.GetText(), "Héllo");
  EXPECT_EQ(ends, 1);

  text.SetText("");
  typist.PlayDrama(std::string(200, 'a'), 20'000);  // as good as at once
  Seconds(0.3f);
  EXPECT_EQ(text.GetText().size(), 200);

  text.SetText("");
  typist.PlayDrama("⛵ ahoy", 1);
  typist.PlayDrama("", 1);
  Seconds(0.2f);
  EXPECT_EQ(text.GetText(), "⛵");
  typist.ShowAllText();
  typist.ShowAllText();
  EXPECT_EQ(text.GetText(), "⛵ ahoy");
  Seconds(0.2f);
  text.object().SetActive(false);
  Seconds(0.2f);
  text.object().SetActive(true);
  Seconds(1);
  EXPECT_EQ(ends, 3);
}

}  // namespace
