/*
 * Checks how classes describe themselves and how their fields, methods and static members are then
 * used by name through Value. A class lists its members in Describe; from that list GetField,
 * SetField and CallMethod find the member and convert values in both directions. Creature and
 * Dragon show this with a base class, Letter with a lenient record, and Weather with static
 * properties. Conversions that would lose or misread something throw BadValue, except where
 * leniency is asked for.
 */
#include "engine/type/type_of.h"

#include <limits>

#include "engine/object/behaviour.h"
#include "tests/support/world.h"

namespace {

using engine::BadValue;
using engine::Callable;
using engine::Ref;
using engine::Type;
using engine::Value;

// The gap before 5 shows that the value of an enumerator is passed on, and not its position.
enum class Mood { Calm, Angry = 5 };

class Creature : public engine::Behaviour {
 public:
  Mood mood = Mood::Calm;
  int64_t id = 0;
  Ref<engine::SceneObject> home;
  std::function<void(int)> on_hit;

  float Health() const { return health_; }
  void SetHealth(float health) { health_ = std::max(health, 0.0f); }
  std::string Hit(int damage) { return "hit " + std::to_string(damage); }
  std::string Hit(const std::string& part, int damage = 1) { return part + " " + std::to_string(damage); }

  static int Count(std::vector<int> numbers) { return static_cast<int>(numbers.size()); }

  // Overloads are tried in the order given here. The casts pick one function each, and the default
  // for damage is not part of a function pointer, so the description doesn't know it.
  static void Describe(engine::TypeOf<Creature>& type) {
    type.Field<&Creature::mood>()
        .Field<&Creature::id>()
        .Field<&Creature::home>()
        .Field("onHit", &Creature::on_hit)
        .Property("health", &Creature::Health, &Creature::SetHealth)
        .Method("Hit", static_cast<std::string (Creature::*)(int)>(&Creature::Hit))
        .Method("Hit", static_cast<std::string (Creature::*)(const std::string&, int)>(&Creature::Hit))
        .Static<&Creature::Count>();
  }

 private:
  float health_ = 10;
};

class Dragon : public Creature {
 public:
  // Takes over the members of Creature. The fixture's object is a Dragon, so the lookups by name
  // in these tests depend on this.
  static void Describe(engine::TypeOf<Dragon>& type) { type.Base<Creature>(); }
};

class Description : public tests::World {
 protected:
  Creature& creature = Make("den").Add<Dragon>();
  Value Call(const char* method, std::vector<Value> arguments) { return CallMethod(creature, method, arguments); }
};

TEST_F(Description, ReadsAndWritesFieldsByName) {
  SetField(creature, "mood", "Angry");
  EXPECT_EQ(creature.mood, Mood::Angry);
  // Written by name but read back as a number.
  EXPECT_EQ(GetField(creature, "mood"), Value(5));
  // The property goes through SetHealth, so -3 ends up as 0 and not as a negative health.
  SetField(creature, "health", -3);
  EXPECT_EQ(creature.Health(), 0);
  SetField(creature, "home", &creature.object());
  EXPECT_EQ(creature.home, &creature.object());
  SetField(creature, "home", nullptr);
  EXPECT_FALSE(creature.home);
  EXPECT_THROW(SetField(creature, "mood", "Sleepy"), BadValue);
  EXPECT_THROW(SetField(creature, "id", "text"), BadValue);
  EXPECT_THROW(GetField(creature, "colour"), BadValue);
}

TEST_F(Description, ChoosesTheFirstOverloadThatFits) {
  EXPECT_EQ(Call("Hit", {3}), Value("hit 3"));
  EXPECT_EQ(Call("Hit", {"wing", 2}), Value("wing 2"));
  // A bool passes neither for a number nor for a text, so no overload fits.
  EXPECT_THROW(Call("Hit", {true}), BadValue);
  EXPECT_THROW(Call("Hit", {1, 2, 3}), BadValue);
}

TEST_F(Description, TakesFunctionsFromEitherSide) {
  int damage = 0;
  // The same kind of value carries functions both ways: here a lambda is put into a std::function
  // member and called from there.
  SetField(creature, "onHit", Callable([&](int given) { damage = given; }));
  creature.on_hit(7);
  EXPECT_EQ(damage, 7);

  Callable sum = [](double a, double b) { return a + b; };
  EXPECT_EQ(sum(1, 2.5f), Value(3.5));
  // Calling an empty Callable gives no value, where an empty std::function would throw.
  EXPECT_EQ(Callable()(1), Value());
}

TEST_F(Description, WholeNumbersKeepAllTheirBits) {
  struct {
    int64_t number;
    // Up to 2^53 a double holds each whole number exactly, so those are not kept as int64_t. 2^53
    // + 1 is the first it would round. The least int64_t is a power of two and would fit too, but
    // its size alone makes it an integer.
    bool is_exact_integer;
  } rows[] = {{0, false},
              {int64_t{1} << 53, false},
              {(int64_t{1} << 53) + 1, true},
              {std::numeric_limits<int64_t>::min(), true}};
  for (const auto& row : rows) {
    Value value = engine::ToValue(row.number);
    EXPECT_EQ(value.If<int64_t>() != nullptr, row.is_exact_integer) << row.number;
    EXPECT_EQ(value.As<int64_t>(), row.number);
  }
  // Larger than an int64_t can hold, and still it comes back unchanged.
  uint64_t largest = std::numeric_limits<uint64_t>::max();
  EXPECT_EQ(engine::ToValue(largest).As<uint64_t>(), largest);
  EXPECT_EQ(Value(2.9).As<int>(), 2);
  // Holds until the end of the test and lets a number be read as text. It doesn't loosen the
  // ranges: 1e10 is too large for an int, and -1 and NaN still throw.
  const engine::LenientConversions others_write;
  EXPECT_EQ(Value(9007199254740991.0).As<std::string>(), "9007199254740991") << "it may be an id";
  EXPECT_THROW(Value(1e10).As<int>(), BadValue);
  EXPECT_THROW(Value(-1).As<unsigned>(), BadValue);
  EXPECT_THROW(Value(std::nan("")).As<int>(), BadValue);
}

TEST_F(Description, FindsClassesByNameAndObjectsTheirClass) {
  // Find knows classes by their registered names. Type::Of needs no registration, as Weather shows
  // below.
  Type::Register<Creature, Dragon>();
  EXPECT_EQ(Type::Find("Dragon"), &Type::Of<Dragon>());
  EXPECT_EQ(Type::Find("Unicorn"), nullptr);
  // The reference is to a Creature, but the object answers with its real class.
  EXPECT_EQ(&creature.GetType(), &Type::Of<Dragon>());
  EXPECT_TRUE(creature.GetType().Is(Type::Of<engine::Component>()));
  // A static method needs no object, hence nullptr. The outer vector holds the arguments; its one
  // element is the list with two numbers.
  EXPECT_EQ(Type::Of<Creature>().StaticMethods()[0].Call(nullptr, std::vector<Value>{Value::List{1, 2}}), Value(2));
}

struct Letter {
  std::string text = "empty";
  int stamps = 0;
  static void Describe(engine::TypeOf<Letter>& type) { type.Lenient().Field<&Letter::text>().Field<&Letter::stamps>(); }
};

TEST_F(Description, ALenientRecordPassesOverWhatItDoesNotKnow) {
  // A null leaves the member at its default, and the unknown sender is passed over without an
  // error.
  const Letter letter = Value(Value::Map{{"text", nullptr}, {"sender", "a friend"}, {"stamps", 2}}).As<Letter>();
  EXPECT_EQ(letter.text, "empty");
  EXPECT_EQ(letter.stamps, 2);
  // Others write it: a number may be a text there, and what can't be read costs no more than itself.
  const Letter careless = Value(Value::Map{{"text", 12}, {"stamps", "two"}}).As<Letter>();
  EXPECT_EQ(careless.text, "12");
  EXPECT_EQ(careless.stamps, 0);
}

class Weather {
 public:
  static void Describe(engine::TypeOf<Weather>& type) {
    // The second property has no function for writing, so its set stays empty. The fields keep
    // this order, and the test reaches them by position.
    type.StaticProperty("wind", &Weather::Wind, &Weather::SetWind).StaticProperty("isCalm", [] { return wind_ == 0; });
  }
  static int Wind() { return wind_; }
  static void SetWind(int wind) { wind_ = std::max(wind, 0); }

 private:
  inline static int wind_ = 0;
};

TEST_F(Description, StaticPropertiesGoThroughTheirFunctions) {
  const auto& fields = Type::Of<Weather>().StaticFields();
  // Here set reports by its result whether the value could be read, instead of throwing. The -3
  // can be read, so it succeeds, and SetWind turns it into 0, which makes isCalm true.
  EXPECT_TRUE(fields[0].set(nullptr, 3));
  EXPECT_EQ(fields[0].get(nullptr), Value(3));
  EXPECT_TRUE(fields[0].set(nullptr, -3));
  EXPECT_EQ(fields[1].get(nullptr), Value(true));
  EXPECT_FALSE(fields[0].set(nullptr, "strong"));
  EXPECT_FALSE(fields[1].set);
}

TEST_F(Description, ValuesOfObjectsThatAreGoneReadAsNone) {
  // The value doesn't keep the object alive but notices its end, and then equals an empty one. The
  // reference creature must not be used after that.
  Value value = &creature;
  EXPECT_FALSE(value.IsNone());
  creature.object().DestroyNow();
  EXPECT_TRUE(value.IsNone());
  EXPECT_EQ(value, Value());
}

}  // namespace
