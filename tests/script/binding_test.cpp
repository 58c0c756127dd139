/*
 * Checks how classes that describe themselves look to Lua, and what becomes of values and objects
 * on the way between client and script. The classes here are bound to a runtime, short scripts use
 * them, and the results are compared as text. Errors in a script don't reach the test as
 * exceptions but as lines in the log. Other tests look at lifetime: objects that no script holds
 * must go, and what outlives its runtime must do no harm.
 */
#include <gmock/gmock.h>

#include "engine/type/type_of.h"
#include "script/host/lua/runtime.h"
#include "tests/support/script_world.h"

namespace {

using engine::Value;

struct Ship : engine::SharedObject {
  // Counts the ships that exist, so a test can tell whether the runtime has let go of them. The
  // constructor with a name goes through the plain one, so a ship is counted once.
  static inline int afloat = 0;
  Ship() { ++afloat; }
  explicit Ship(std::string name) : Ship() { this->name = std::move(name); }
  ~Ship() override { --afloat; }

  std::string name = "Nameless";
  int64_t serial = 0;
  std::function<std::string(int)> on_leak;
  // A ship can be in its own escort and would then keep itself alive, so a script that does this
  // has to empty the list again.
  std::vector<std::shared_ptr<Ship>> escort;

  int Load(int tons) { return tons; }
  void Sink() { throw std::runtime_error("she won't sink"); }
  // The list is empty in the test, so at() throws. The script gets an error with a text of its
  // own, while the text of Sink's exception is passed on as it is.
  void Search() { (void)escort.at(5); }

  // Load has three forms, told apart by the number and the kind of their arguments. The length is
  // computed and can't be set, a tuple becomes several results, and the constant is 0 so that it
  // would show if zero were taken for nothing.
  static void Describe(engine::TypeOf<Ship>& type) {
    type.ForScripts("Harbour")
        .Constructor<>()
        .Constructor<std::string>()
        .Field<&Ship::name>()
        .Field<&Ship::serial>()
        .Field("onLeak", &Ship::on_leak)
        .Field<&Ship::escort>()
        .Computed("length", [](const Ship& self) { return self.name.size(); })
        .Method<&Ship::Load>()
        .Method("Load", [](Ship&, std::string cargo) { return "a load of " + cargo; })
        .Method("Load", [](Ship&, std::string cargo, engine::Table list) { return cargo + list.Get(1).ToText(); })
        .Method<&Ship::Sink>()
        .Method<&Ship::Search>()
        .Static("Afloat", [] { return afloat; })
        .Static("Measure", [](std::string name) { return std::tuple(name.size(), name + "!"); })
        .Constant("WHEELS", 0);
  }
};

struct Ferry : Ship {
  int seats = 40;
  // Names Ship as its base, which gives scripts the members of Ship on a Ferry as well.
  static void Describe(engine::TypeOf<Ferry>& type) {
    type.ForScripts("Harbour").Base<Ship>().Constructor<>().Field<&Ferry::seats>();
  }
};

/// A field of each kind that is a small table in scripts.
struct Chart : engine::SharedObject {
  engine::Vector2 anchor;
  engine::Vector3 port;
  engine::Vector4 wind;
  engine::Quaternion course;
  engine::Color flag;
  engine::Rect bay;

  // Takes and returns a value of no fixed kind, so it has to survive the way through the client
  // without a field that says what it is.
  Value Same(Value value) { return value; }

  static void Describe(engine::TypeOf<Chart>& type) {
    // Each field bears the name of its kind, so one script can use the same word for the field and
    // for the type it creates.
    type.Field("Vector2", &Chart::anchor)
        .Field("Vector3", &Chart::port)
        .Field("Vector4", &Chart::wind)
        .Field("Quaternion", &Chart::course)
        .Field("Color", &Chart::flag)
        .Field("Rect", &Chart::bay)
        .Method<&Chart::Same>();
  }
};

class Binding : public tests::ScriptWorld {
 protected:
  Binding() : runtime(pelm::lua::Runtime::Make([](const std::string&) { return ""; })) {
    // Ferry is bound before its base, so binding must not depend on the base coming first.
    runtime->Bind(engine::Type::Of<Ferry>());
    runtime->Bind(engine::Type::Of<Ship>());
    runtime->Run("Ship, Ferry = Harbour.Ship, Harbour.Ferry", "names");
  }

  std::string Result(const std::string& expression) {
    runtime->Run("function Test() " + expression + "\nend", "test");
    std::string text;
    for (const Value& value : runtime->Function("Test").Call({})) text += (text.empty() ? "" : " ") + value.ToText();
    return text;
  }

  std::shared_ptr<pelm::lua::Runtime> runtime;
};

// Texts appear in quotes, so "3" and 3 can be told apart. The long number is 2^53 + 1, which a
// double can't hold; it keeps its last digit only if it is never turned into one.
TEST_F(Binding, ShowsAClassAsItDescribesItself) {
  const struct {
    const char *script, *result;
  } rows[] = {
      {"return Ship.New().name", "\"Nameless\""},
      {"return Ship.New('Ada'):Load(3)", "3"},
      {"return Ship.New('Ada'):Load('tea')", "\"a load of tea\""},
      {"return Ship.New('Ada'):Load('tea', {7})", "\"tea7\""},
      {"local s = Ship.New() s.name = 'Eve' return s.name, s.length", "\"Eve\" 3"},
      {"return Ferry.New().seats, Ferry.New():Load(2), Ferry.New().name", "40 2 \"Nameless\""},
      {"return Ship.WHEELS, Ship.Measure('Ada')", "0 3 \"Ada!\""},
      {"local s = Ship.New() s.onLeak = function(n) return n .. ' litres' end return s.onLeak(5)", "\"5 litres\""},
      {"local s = Ship.New() s.escort = {Ship.New('a'), Ferry.New()} return #s.escort, s.escort[1].name", "2 \"a\""},
      {"local s = Ship.New() s.escort = {s} local same = s.escort[1] == s s.escort = {} return same", "True"},
      {"return Ship.Nothing, Ship.New().nothing", "none none"},
      // What Lua itself would convert. Exact kinds go first: the text isn't taken for a number.
      {"return Ship.New():Load('3')", "\"a load of 3\""},
      {"local s = Ship.New(5) local n = s.name s.name = 2.5 return n, s.name", "\"5\" \"2.5\""},
      {"local s = Ship.New(9007199254740993LL) local n = s.name s.name = nil return n, s.name",
       "\"9007199254740993\" \"\""},
      {"local s = Ship.New() s.serial = ' 12 ' return s.serial", "12"},
      {"local s = Ship.New() s.onLeak = function(n) return n end return s.onLeak('7')", "\"7\""},
  };
  for (const auto& row : rows) EXPECT_EQ(Result(row.script), row.result) << row.script;
}

// The rows hold parts of the message. It has to name the class, the member and the argument, and
// what came instead, so that the writer of a script can find the place.
TEST_F(Binding, RefusesWhatDoesNotFit) {
  const struct {
    const char *script, *error;
  } rows[] = {
      {"Ship.New():Load()", "invalid arguments to method: Harbour.Ship.Load: it takes 1 or 2, not 0"},
      {"Ship.New():Load({})", "Harbour.Ship.Load: argument 1: a number was expected, not a table"},
      {"Ship.New():Load('tea', true)", "Harbour.Ship.Load: argument 2: a table was expected, not a boolean"},
      {"Ship.New('a', 'b')", "invalid arguments to method: Harbour.Ship.New"},
      {"Ship.New().escort = {Ship.New(), 5}", "Harbour.Ship.escort: [1]: a Ship was expected, not 5"},
      {"Ship.New():Search()", ":1: there is no such entry"},
      {"Ship.New():Sink()", ":1: she won't sink"},
      {"Ship.Load(3)", "needs an object"},
      {"Ship.New().name = {}", "\"]:1: Harbour.Ship.name: a text was expected, not a table"},
      {"Ship.New().length = 3", "length can't be set"},
      {"Ship.New().speed = 3", "speed can't be set"},
      {"Ship.Load(io.stdout, 3)", "needs an object"},
      {"Ship.New():Load(io.stdout)", "means nothing outside of the scripts"},
  };
  for (const auto& row : rows) {
    Result(row.script);
    ExpectLogged(row.error);
  }
}

TEST_F(Binding, LetsGoOfObjectsThatNoScriptHolds) {
  const int before = Ship::afloat;
  runtime->Run("kept = Ship.New()", "keep");
  // Clears away what starting up has left, so that the figure taken next is a fair one to compare
  // with.
  runtime->CollectGarbage();
  const size_t memory = runtime->Memory();
  // Each of the 1,000 rounds drops two ships. The refused call at the end has already read a ship
  // when it comes to the argument it can't read, and that ship must go, too.
  runtime->Run("for i = 1, 1000 do local s = Ship.New() s.escort = {Ship.New()} end "
               "pcall(kept.Load, kept, Ship.New(), io.stdout)", "drop");  // which can't be read
  runtime->CollectGarbage();
  EXPECT_EQ(Ship::afloat, before + 1);
  EXPECT_LT(runtime->Memory(), memory + 20'000);  // a table's room for 1,000 entries may stay
  // The last ship is held by a global of the script, so it goes with the runtime.
  runtime.reset();
  EXPECT_EQ(Ship::afloat, before);
}

TEST_F(Binding, VectorsAndColoursKeepTheirNumbers) {
  runtime->Bind(engine::Type::Of<Chart>());
  const auto chart = std::make_shared<Chart>();
  // True only if the value equals itself after the field and after Same, and differs from one
  // whose second number is 5, so a comparison that says yes to everything fails. It leaves chart
  // behind as a global for the scripts below.
  runtime->Run(R"(
    function Set(given_chart, kind)
      chart = given_chart
      local given = Engine[kind].New(1, 2, 3, 4)
      chart[kind] = given
      return chart[kind] == given and chart:Same(given) == given and chart[kind] ~= Engine[kind].New(1, 5, 3, 4)
    end)", "set");
  for (const char* kind : {"Vector2", "Vector3", "Vector4", "Quaternion", "Color", "Rect"}) {
    EXPECT_EQ(runtime->Function("Set")(chart, kind), Value(true)) << kind;
  }
  EXPECT_EQ(chart->port, engine::Vector3(1, 2, 3));
  // Scripts give x, y, z, w, but the constructor here takes w first: 1, 2, 3, 4 becomes (4, 1, 2,
  // 3).
  EXPECT_EQ(chart->course, engine::Quaternion(4, 1, 2, 3));
  EXPECT_EQ(chart->flag, (engine::Color{1, 2, 3, 4}));

  const struct {
    const char *script, *error;
  } rows[] = {
      {"chart.Vector3 = Engine.Vector2.New()", "\"]:1: Chart.Vector3: a Vector3 was expected, not a Vector2"},
      {"chart.Vector3 = 5", "\"]:1: Chart.Vector3: a Vector3 was expected, not 5"},
      {"chart.Color = 5", "\"]:1: Chart.Color: a Color was expected, not 5"},
      {"local v = Engine.Vector3.New() v.y = 'up' chart.Vector3 = v", "\"]:1: not all of a Vector3 are numbers"},
      {"local v = Engine.Vector3.New() v.y = nil chart:Same(v)", "\"]:1: not all of a Vector3 are numbers"},
  };
  for (const auto& row : rows) {
    Result(row.script);
    ExpectLogged(row.error);
  }
}

TEST_F(Binding, KeepsAll64BitsOfWholeNumbers) {
  auto ship = std::make_shared<Ship>();
  runtime->SetHost("unused", {});
  runtime->Run("function Copy(from, to) to.serial = from.serial return type(from.serial) end", "copy");
  // 12 and -5 fit a plain Lua number. 2^62 + 1 doesn't, since doubles of that size are 1,024
  // apart, so it has to arrive as a 64-bit cdata to keep its last digit.
  for (auto [serial, type] : {std::pair(int64_t{12}, "number"), {(int64_t{1} << 62) + 1, "cdata"}, {-5, "number"}}) {
    ship->serial = serial;
    auto other = std::make_shared<Ship>();
    EXPECT_EQ(runtime->Function("Copy")(ship, other).ToText(), '"' + std::string(type) + '"');
    EXPECT_EQ(other->serial, serial);
  }
  EXPECT_EQ(Result("local s = Ship.New() s.serial = 5ULL return s.serial"), "5");
  // 2^63 is one more than a signed number can hold, so it must stay unsigned on its way, and also
  // when the script adds 1.
  EXPECT_EQ(engine::ToValue(uint64_t{1} << 63).ToText(), "9223372036854775808");
  runtime->Run("function Next(n) return n + 1 end", "next");
  EXPECT_EQ(runtime->Function("Next")(uint64_t{1} << 63).As<uint64_t>(), (uint64_t{1} << 63) + 1);
}

// The scene owns the object and the script only refers to it. Once destroyed, it counts as none in
// the script, and using it is an error in the log.
TEST_F(Binding, WatchesWhatAScenesOwns) {
  engine::Ref<engine::SceneObject> boat = Make("boat");
  runtime->Run("function Keep(object) boat = object return boat.name end", "keep");
  EXPECT_EQ(runtime->Function("Keep")(boat).ToText(), "\"boat\"");
  EXPECT_EQ(Result("boat.position = Engine.Vector3.New(1, 2, 3) return boat.localPosition * 2"), "(2, 4, 6)");
  boat->DestroyNow();
  EXPECT_EQ(Result("return IsNone(boat), boat, tostring(boat)"), "True none \"none\"");
  Result("return boat.name");
  ExpectLogged("gone");
}

// Each round goes from the script into the client's function and back, so it uses up the stacks of
// both. It has to end with an error before they run out.
TEST_F(Binding, WhoCallsHimselfThroughTheClientIsStopped) {
  runtime->Run("ship = Ship.New() ship.onLeak = function(n) return ship.onLeak(n) end", "leak");
  Result("return ship.onLeak(1)");
  ExpectLogged("without an end");
}

TEST_F(Binding, FunctionsOfAClosedRuntimeDoNothing) {
  // The script also puts a list in place of Lua's global table. The calls that follow have to work
  // all the same.
  runtime->Run("function Count() calls = (calls or 0) + 1 return calls end table = {5}", "count");
  engine::Callable count = runtime->Function("Count");
  EXPECT_EQ(count, runtime->Function("Count"));
  EXPECT_EQ(count().As<int>(), 1);
  // The function is still held after its runtime was closed, and later after it is gone. Calling
  // it then gives none both times.
  runtime->Close();
  EXPECT_FALSE(count);
  EXPECT_TRUE(count().IsNone());
  runtime.reset();
  EXPECT_TRUE(count().IsNone());
}

}  // namespace
