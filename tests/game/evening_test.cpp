#include <gmock/gmock.h>

#include "tests/support/commands.h"
#include "tests/support/played_client.h"

namespace {

using testing::HasSubstr;
using tests::Tell;

/// The sample game, played as a new player does.
class Evening : public tests::PlayedClient {
 protected:
  void Arrive(const std::string& place) {
    Until([&] { return Find("UI_Evening_Panel/Sign") && TextOf("UI_Evening_Panel/Sign/Place") == place; });
    Seconds(1);
  }
  static std::string Hint() { return TextOf("UI_Evening_Panel/Sign/Hint"); }

  /// Taps through what somebody says, with these answers, until it is over.
  void Listen(std::vector<std::string> answers = {}) {
    Expect("UI_Talk_Panel");
    while (Find("UI_Talk_Panel")) {
      Seconds(0.3f);
      if (!answers.empty() && Find("UI_Talk_Panel/Answers/" + answers.front())) {
        Press("UI_Talk_Panel/Answers/" + answers.front());
        answers.erase(answers.begin());
      } else if (Find("UI_Talk_Panel")) {
        Tell("press UI_Talk_Panel/Next");
      }
    }
    EXPECT_TRUE(answers.empty());
  }

  /// Walks to the right until it can be touched.
  void Reach(const std::string& thing) {
    Until([&] {
      if (Tell("press " + thing).empty()) return true;
      Tell("press 1200,180");
      Seconds(1);
      return false;
    });
    Seconds(2);
  }

  /// Touches it until that leads there: the first touch may only end what the tutorial says.
  void GoBy(const std::string& thing, const std::string& place) {
    Until([&] {
      Seconds(1);
      if (TextOf("UI_Evening_Panel/Sign/Place") == place) return true;
      Tell("press " + thing);
      return false;
    });
    Arrive(place);
  }

  void TalkToMira() { Press("Npc_1_doll"); }
  void SailToTheBeach() {
    Expect("UI_Tutorial_Panel/Arrow");  // it points at the pier
    GoBy("PF_AirShip", "The coast");
    GoBy("Coast/Beach", "Gull Beach");
  }
  void FetchTheFish() {
    Reach("Events/Shell");
    while (Find("Events/Crab")) {  // who loses may try again
      Reach("Events/Crab");
      Until([] { return !Find("Events") && Find("UI_Battle_Panel"); });
      Until([] { return Find("Events") != nullptr; });
      Arrive("Gull Beach");
    }
    Reach("Events/Fish");
    Until([] { return !Find("Events/Fish"); });
  }
  void PutTheShellOnTheShelf() {
    Press("UI_Evening_Panel/Buttons/Bag");
    Expect("UI_Bag_Panel/Window/Slots/2/Card");
    Seconds(0.5f);
    EXPECT_EQ(Tell("drag UI_Bag_Panel/Window/Slots/1/Card UI_Bag_Panel/Window/Shelf 0.3"), "");
    Until([] { return !Find("UI_Bag_Panel/Window/Slots/2/Card"); });
    EXPECT_TRUE(Find("UI_Bag_Panel/Window/Shelf/1"));
    Press("UI_Bag_Panel/Window/Close");
  }

  void LookAtTheCrew() {
    Press("UI_Evening_Panel/Buttons/Crew");
    Press("UI_Crew_Panel/Window/Stands/2/Name");
    Expect("RTCamera/Bram_101_uidoll_rt");
    Seconds(0.5f);
    const float yaw = Find("RTCamera/Bram_101_uidoll_rt")->LocalEuler().y;
    EXPECT_EQ(Tell("drag 300,450 500,450 0.3"), "");
    EXPECT_LT(Find("RTCamera/Bram_101_uidoll_rt")->LocalEuler().y, yaw - 50);
    Press("UI_Crew_Panel/Window/Close");
  }

  void Play() {
    frame_time = 0.05f;
    Arrive("The harbour");
    LookAtTheCrew();
    TalkToMira();
    Listen({"2", "1"});
    EXPECT_THAT(Hint(), HasSubstr("Gull Beach"));
    SailToTheBeach();
    FetchTheFish();
    PutTheShellOnTheShelf();
    Press("UI_Evening_Panel/Buttons/Back");
    Arrive("The harbour");
    EXPECT_FALSE(Find("Lighthouse/Shine"));
    TalkToMira();
    Listen();
    EXPECT_TRUE(Find("Lighthouse/Shine"));
    frame_time = 1 / 60.0f;  // the login also goes by the servers' time
  }
};

TEST_F(Evening, CanBePlayedToItsEndAgainAndAgain) {
  EnterAs("Ada");
  Play();

  Press("UI_Evening_Panel/Buttons/Leave");
  Answer();
  ExpectLoginPanel();
  Press(kEnter);
  Arrive("The harbour");
  EXPECT_TRUE(Find("Lighthouse/Shine")) << "all is as she left it";

  Tell("account switch Grace");
  ExpectLoginPanel();
  EnterAs("Grace");
  Play();
}

}  // namespace
