/*
 * Checks the facade that keeps managers by name and hands out messages. Managers live as
 * components on the scene object "GameManager", which must exist before one is added. A message
 * goes to the command registered for its name, or else to the views that asked for it. Commands
 * are registered by type alone, so the test command leaves its results in static members.
 */
#include <gmock/gmock.h>

#include "engine/type/type_of.h"
#include "framework/facade/app_facade.h"
#include "framework/facade/manager.h"
#include "framework/facade/view.h"
#include "tests/support/world.h"

namespace {

using pelm::AppFacade;
using pelm::Message;
using testing::ElementsAre;

class Postman : public pelm::Manager {};
class Baker : public pelm::Manager {};

class Facades : public tests::World {
 protected:
  AppFacade& facade = AppFacade::Instance();
};

TEST_F(Facades, FindManagersByTheirExactNameAndClass) {
  EXPECT_THROW(facade.AddManager<Postman>("Post"), std::logic_error);  // there is no object for it
  engine::SceneObject& home = Make("GameManager");
  Postman& postman = facade.AddManager<Postman>("Post");
  EXPECT_EQ(&postman.object(), &home);
  // Adding the same name again returns the manager that is there and makes no second component.
  EXPECT_EQ(&facade.AddManager<Postman>("Post"), &postman);
  EXPECT_EQ(home.Components().size(), 1u);
  EXPECT_EQ(facade.GetManager<pelm::Manager>("Post"), &postman);
  // An unknown name gives null, and upper and lower case differ, while a known name asked for with
  // the wrong class throws.
  EXPECT_EQ(facade.GetManager<Postman>("post"), nullptr);
  EXPECT_THROW(facade.GetManager<Baker>("Post"), std::logic_error);

  facade.AddManager("Post", home);  // the name is taken
  EXPECT_EQ(facade.GetManager<Postman>("Post"), &postman);
  // The name is free at once, but the component leaves its object only in the next frame.
  facade.RemoveManager("Post");
  EXPECT_EQ(facade.GetManager<Postman>("Post"), nullptr);
  Frames();
  EXPECT_TRUE(home.Components().empty());
}

TEST_F(Facades, AdoptAManagerThatIsThereAlready) {
  engine::SceneObject& home = Make("GameManager");
  Baker& baker = Make("bakery").Add<Baker>();
  // No new manager is made: the one found elsewhere in the scene is registered and moved below
  // "GameManager".
  EXPECT_EQ(&facade.AddManager<Baker>("Baker"), &baker);
  EXPECT_EQ(baker.object().Parent(), &home);
}

class Listener : public pelm::View {
 public:
  using View::RegisterViewMessages;
  using View::RemoveViewMessages;
  // Writes name and body as one entry, so that tests can check order and content together.
  void OnMessage(const Message& message) override { heard.push_back(message.name + " " + message.BodyText()); }
  std::vector<std::string> heard;
};

struct Answer : pelm::ControllerCommand {
  void Execute(const Message& message) override { ++answers, last = message.body; }
  static inline int answers = 0;
  static inline engine::Value last;
};

// "rain" is registered more than once and taken back once, so it is still heard, and just one time
// per message. "snow" has neither command nor view and is dropped without an error. Once "sun" has
// a command the listener no longer hears it, which leaves its count at 2.
TEST_F(Facades, GiveAMessageToItsCommandOrElseToTheViews) {
  auto& listener = Make("listener").Add<Listener>();
  listener.RegisterViewMessages({"rain", "rain"});
  listener.RegisterViewMessages({"rain", "sun"});
  listener.RemoveViewMessages({"rain"});  // one of the two
  facade.SendMessageCommand("rain", "soon");
  facade.SendMessageCommand("sun");
  facade.SendMessageCommand("snow");
  EXPECT_THAT(listener.heard, ElementsAre("rain soon", "sun null"));

  facade.RegisterCommand<Answer>("sun");
  facade.SendMessageCommand("sun", 5);
  EXPECT_EQ(Answer::answers, 1);
  EXPECT_EQ(Answer::last, engine::Value(5));
  EXPECT_EQ(listener.heard.size(), 2u);

  facade.RemoveCommand("sun");
  listener.DestroyNow();
  facade.SendMessageCommand("sun");  // reaches nobody
  EXPECT_EQ(Answer::answers, 1);
}

TEST_F(Facades, WriteMessagesOut) {
  // An empty body or type is written as "null".
  EXPECT_EQ((Message{"n", {}, {}}.ToString()), "Notification Name: n\nBody:null\nType:null");
  EXPECT_EQ((Message{"n", "b", "t"}.ToString()), "Notification Name: n\nBody:b\nType:t");
}

}  // namespace
