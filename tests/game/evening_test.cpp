/*
 * Plays the sample game through its user interface, as a player would, and checks what is to be
 * seen on the way. NewPlayer splits the evening into steps that Play puts in order; each relies on
 * the place and the finds the one before has left. The steps wait by asking again and again, since
 * walking, loading and talking take game time. Shorter tests look at names, the camera and the
 * window size, and BadConnection lets the automatic player of the base class finish while the
 * connection drops.
 */
#include "tests/game/evening.h"

#include <gmock/gmock.h>

#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/graphics/text.h"
#include "tests/support/commands.h"

namespace {

using testing::HasSubstr;
using tests::Tell;

/// Played as a new player does, step by step.
class NewPlayer : public tests::Evening {
 protected:
  // The sign can change before the place is ready for a touch, hence the extra second.
  void Arrive(const std::string& place) {
    Until([&] { return Place() == place; });
    Seconds(1);
  }

  /// Taps through what somebody says, with these answers, until it is over.
  void Listen(std::vector<std::string> answers = {}) {
    Expect("UI_Talk_Panel");
    Until([&] {
      Seconds(0.3f);
      // An answer is used up only once its button is there; until then the talk is tapped onwards.
      if (!answers.empty() && Find("UI_Talk_Panel/Answers/" + answers.front())) {
        Press("UI_Talk_Panel/Answers/" + answers.front());
        answers.erase(answers.begin());
      } else if (Find("UI_Talk_Panel")) {
        // The result is ignored, because Next may not be there to press at this moment.
        Tell("press UI_Talk_Panel/Next");
      }
      return !Find("UI_Talk_Panel");
    });
    // An answer left over means that the talk didn't ask what was expected.
    EXPECT_TRUE(answers.empty());
  }

  void Reach(const std::string& thing) {
    Until([&] {
      Seconds(1);
      // Touch only walks a bit closer while the thing is out of sight, so it is repeated each
      // second until it succeeds.
      return Touch(thing);
    });
    Seconds(2);
  }

  /// Touches it until that leads there: the first touch may only end what the tutorial says.
  void GoBy(const std::string& thing, const std::string& place) {
    Until([&] {
      Seconds(1);
      if (Place() == place) return true;
      if (Find("UI_Talk_Panel"))  // somebody stood in the way
        Listen();
      else if (Find("UI_Harbour_Panel"))  // or the office
        Press("UI_Harbour_Panel/Leave");
      else
        Touch(thing);
      return false;
    });
    Arrive(place);
  }
  void GoBack() {
    Press("UI_Evening_Panel/Buttons/Back");
    Arrive("The harbour");
  }

  void TalkToMira() { Press("Npc_1_doll"); }
  void SailToTheBeach() {
    Expect("UI_Tutorial_Panel/Arrow");  // it points at the pier
    GoBy("PF_AirShip", "The coast");
    GoBy("Coast/Beach", "Gull Beach");
    const engine::Vector3 start = Find("Players/OwnPlayer_doll")->Position();
    Tell("message Hello there");
    // The box lies over the beach, where a press makes the player walk. If the press on its button
    // went through, the position would change.
    Answer();
    Seconds(1);
    EXPECT_EQ(Find("Players/OwnPlayer_doll")->Position(), start) << "the button is no part of the beach";
  }
  void FetchTheFish() {
    Reach("Events/Shell");
    while (Find("Events/Crab")) {  // after a lost battle one may try again
      Reach("Events/Crab");
      // Both are needed: while the events of the beach are still there, the next loop would take
      // them for the return from the battle and stop at once.
      Until([] { return !Find("Events") && Find("UI_Battle_Panel"); });
      Until([&] {
        PlayOn();
        return Find("Events") != nullptr;
      });
      Arrive("Gull Beach");
    }
    Reach("Events/Fish");
    Until([] { return !Find("Events/Fish"); });
  }
  void PutTheirFindsOnTheShelf() {
    Press("UI_Evening_Panel/Buttons/Bag");
    Expect("UI_Bag_Panel/Window/Slots/2/Card");  // the first is a shell
    Seconds(0.5f);
    EXPECT_EQ(Tell("drag UI_Bag_Panel/Window/Slots/2/Card UI_Bag_Panel/Window/Shelf 0.3"), "");
    Until([] { return !Find("UI_Bag_Panel/Window/Slots/2/Card"); });
    // Takes the thing off the shelf again; the press after it puts it back, this time without
    // dragging.
    Press("UI_Bag_Panel/Window/Shelf/Things/3");
    Press("UI_Bag_Panel/Window/Slots/2/Card");  // it has come back
    EXPECT_TRUE(Find("UI_Bag_Panel/Window/Shelf/Things/3"));
    Press("UI_Bag_Panel/Window/Slots/1/Card");
    Press("UI_Bag_Panel/Window/Close");
  }
  void LookIntoTheBagOnTheWay() {
    Until([&] {
      Seconds(1);
      // Only sets off towards the smithy. The bag is opened on the way, and closing it is enough
      // to arrive, without another touch.
      return Touch("Scenery/Smithy");
    });
    Press("UI_Evening_Panel/Buttons/Bag");
    Seconds(5);
    EXPECT_EQ(Place(), "The harbour") << "nobody leaves behind a panel";
    Press("UI_Bag_Panel/Window/Close");
    Arrive("The guild hall");
  }
  void VisitEverybody() {
    GoBy("Scenery/Home", "Home");
    EXPECT_TRUE(Find("Room/Shell"));
    EXPECT_FALSE(Find("Room/Fish")) << "it shines from the lighthouse";
    GoBack();
    LookIntoTheBagOnTheWay();
    const engine::Vector3 start = Find("OtherPlayer_9_doll")->Position();
    Press("OtherPlayer_9_doll_BubblePlayerName/Node_Bubble/Text_UserName");
    Until([&] { return Find("OtherPlayer_9_doll")->Position() != start; });  // to the floor behind the name
    Press("Hall/Fire");
    Until([] { return TextOf("OtherPlayer_9_doll_BubbleWord/Node_Bubble/Image_BG/Text_Word") == "Ah. Warm feet."; });
    GoBack();
    GoBy("PF_AirShip", "The coast");
    GoBy("Coast/Isle", "Pip's isle");
    GoBack();
  }

  void LookAtTheCrew() {
    Press("UI_Evening_Panel/Buttons/Crew");
    Press("UI_Crew_Panel/Window/Stands/2/Name");
    Expect("RTCamera/Bram_101_uidoll_rt");
    Seconds(0.5f);
    const float yaw = Find("RTCamera/Bram_101_uidoll_rt")->LocalEuler().y;
    EXPECT_EQ(Tell("drag 300,450 500,450 0.3"), "");
    // Dragging 200 to the right must turn the doll by more than 50 degrees, with a falling angle.
    EXPECT_LT(Find("RTCamera/Bram_101_uidoll_rt")->LocalEuler().y, yaw - 50);
    Press("UI_Crew_Panel/Window/Close");
  }

  // Needs a player who has done nothing yet: the lighthouse must still be dark after the beach,
  // and is lit only by the second talk with Mira.
  void Play() {
    Arrive("The harbour");
    LookAtTheCrew();
    TalkToMira();
    Listen({"2", "1"});
    EXPECT_THAT(Hint(), HasSubstr("Gull Beach"));
    SailToTheBeach();
    FetchTheFish();
    PutTheirFindsOnTheShelf();
    GoBack();
    EXPECT_FALSE(IsLighthouseLit());
    TalkToMira();
    Listen();
    EXPECT_TRUE(IsLighthouseLit());
    VisitEverybody();
  }
};

TEST_F(NewPlayer, CanPlayToTheEndAgainAndAgain) {
  EnterAs("Ada");
  Play();

  Press("UI_Evening_Panel/Buttons/Leave");
  Answer();
  ExpectLoginPanel();
  Press(kEnter);
  Until([] {
    const bool is_there = Place() == "The harbour";
    // Checked at every look while waiting, so even a short gap between the login, the loading
    // screen and the harbour is noticed.
    EXPECT_TRUE(is_there || Find("ui_login_panel") || Find("UI_Loading_Panel")) << "the screen is black";
    return is_there;
  });
  Arrive("The harbour");
  EXPECT_TRUE(IsLighthouseLit()) << "all is as she left it";

  Tell("account switch Grace");
  ExpectLoginPanel();
  EnterAs("Grace");
  // Passes only if Grace begins anew, since her lighthouse must be dark at first although Ada's is
  // lit.
  Play();
}

TEST_F(NewPlayer, CanReadAndTouchNames) {
  EnterAs("Ada");
  Arrive("The harbour");
  Expect("OwnPlayer_doll_BubblePlayerName");
  const auto* name = Find("OwnPlayer_doll_BubblePlayerName/Node_Bubble/Text_UserName")->Get<engine::Text>();
  EXPECT_TRUE(name->IsEnabled());
  engine::SceneObject& bram = *Find("Npc_2_doll");
  const engine::Vector3 place = bram.Position();
  // Two dolls in the same place have names that overlap, and the player's own has to go until
  // there is room again.
  bram.SetPosition(Find("OwnPlayer_doll")->Position());
  Seconds(1);
  EXPECT_FALSE(name->IsEnabled()) << "it gives way";
  bram.SetPosition(place);
  Seconds(1);
  EXPECT_TRUE(name->IsEnabled());

  Seconds(6);  // Mira has called, and has her name again
  Press("Npc_1_doll_BubblePlayerName/Node_Bubble/Text_UserName");
  Listen({"2", "1"});
  EXPECT_EQ(Place(), "The harbour") << "there is a boat behind her";
}

TEST_F(NewPlayer, SeesTheHarbourAgainAfterTheOffice) {
  EnterAs("Ada");
  Arrive("The harbour");
  const auto pitch = [] { return engine::Camera::Main()->object().LocalEuler().x; };
  const float usual = pitch();
  Reach("PF_Institute");
  Expect("UI_Harbour_Panel");
  Seconds(2);
  EXPECT_GT(pitch(), usual + 10) << "the camera looks at the office";
  Press("UI_Harbour_Panel/Leave");
  Seconds(3);
  EXPECT_NEAR(pitch(), usual, 2);
}

/// How wide the camera sees, so that what people say doesn't run off at the sides.
static float WidthOfView() {
  const engine::Camera& eye = *engine::Camera::Main();
  // The field of view is the vertical angle, so half of it gives the height and the aspect makes a
  // width of that. With 60 degrees, 1334x750 gives 0.577 * 1.779 = 1.03; at 700x900 the angle must
  // grow to about 106 degrees for the same width.
  return std::tan(eye.field_of_view / 2 / engine::kDegrees) * eye.Aspect();
}

TEST_F(NewPlayer, SeesAsMuchAtTheSidesInATallWindow) {
  EnterAs("Ada");
  const float width = WidthOfView();
  for (const auto& [x, y] : {std::pair(700, 900), std::pair(1334, 750)}) {
    engine::The<engine::Screen>().Resize(x, y);
    Seconds(10);
    EXPECT_NEAR(WidthOfView(), width, 0.01f) << x << "x" << y;
  }
}

class BadConnection : public tests::Evening, public testing::WithParamInterface<int> {};

TEST_P(BadConnection, KeepsNobodyFromTheEnd) {
  // The server gets a turn every 10 frames of 0.05 seconds, and one turn in 20 drops the
  // connection: about once in 10 seconds of play. The seed decides which turns these are.
  LetConnectionDrop(GetParam(), 20);
  // There is nothing to compare here; the test fails by the exception thrown when the game stops
  // getting on.
  PlayToTheEnd();
}
// Runs with the seeds 1 to 3 unless SEEDS asks for another number.
INSTANTIATE_TEST_SUITE_P(Seeds, BadConnection, tests::Seeds());

}  // namespace
