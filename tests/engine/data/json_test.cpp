/*
 * Parses and writes JSON and compares texts, since a text shows order and number formats as well
 * as content. Further tests cover broken input, other encodings, limits, and the way from JSON to
 * Value and back, script tables included. ErrorOf turns the outcome of a parse into a string, so
 * that failures can be compared in one line.
 */
#include "engine/data/json.h"

#include <gmock/gmock.h>

#include "engine/type/convert.h"

using engine::Json;
using engine::ParseJson;
using engine::Value;
using engine::WriteJson;

static std::string ErrorOf(std::string_view text, engine::JsonLimits limits = {}) {
  try {
    ParseJson(text, limits);
    return "none";
  } catch (const engine::BadJson& error) {
    return error.what();
  }
}

TEST(Json, KeepsOrderAndNumbers) {
  // 9007199254740993 is 2^53 + 1, the first whole number a double can't hold, so it comes back
  // unchanged only if integers are kept as integers.
  const char* text = R"({"b":[1,-2.5,9007199254740993,true,null,{}],"a":"ü\n","c":{"x":[]}})";
  EXPECT_EQ(WriteJson(ParseJson(text)), text);
  EXPECT_EQ(WriteJson(Json("\xff")), "\"\uFFFD\"");
  // C3 announces a second byte, but FF can't be one: each is replaced by its own mark, and the
  // three bytes of the next character are read as usual.
  EXPECT_EQ(WriteJson(ParseJson("[\"a\xC3\xFF\xE4\xB8\xAD\"]")), "[\"a\uFFFD\uFFFD中\"]");
  EXPECT_EQ(engine::ToValue(ParseJson("18446744073709551615")).ToText(), "18446744073709551615");
  EXPECT_EQ(WriteJson(engine::ToValue(0.1f).As<Json>()), "0.1");
}

TEST(Json, LastOfDoubledMembersCounts) {
  // The later value wins, but it takes the place of the first one, so "a" stays before "b".
  EXPECT_EQ(WriteJson(ParseJson(R"({"a":1,"b":2,"a":{"a":3}})")), R"({"a":{"a":3},"b":2})");
  std::string many = "{";
  for (int i = 0; i < 60; ++i) many += "\"" + std::to_string(i % 30) + "\":" + std::to_string(i) + ",";
  // Writes 30 names twice: "7" gets 7 and later 37. The comma after the last member then becomes
  // the closing brace.
  many.back() = '}';
  const Json last = ParseJson(many);
  EXPECT_EQ(last.size(), 30u);
  EXPECT_EQ(last["7"], 37);
}

TEST(Json, ReplacesHalfAnEmoji) {
  // In the second row a lone low half gives one mark, a proper pair the emoji, and two high halves
  // in a row a mark each. In the third the first backslash is itself escaped, so the "ud83d"
  // behind it is plain text.
  const struct {
    const char *text, *read;
  } rows[] = {
      {R"(["a\ud83d"])", "[\"a\uFFFD\"]"},
      {R"(["\ude00\uD83D\uDE00\ud83d\ud83d\u0041"])", "[\"\uFFFD😀\uFFFD\uFFFDA\"]"},
      {R"(["\\ud83d\ud83d"])", "[\"\\\\ud83d\uFFFD\"]"},
  };
  for (const auto& row : rows) EXPECT_EQ(WriteJson(ParseJson(row.text)), row.read) << row.text;
  // Replacing halves must not hide other mistakes, nor read past a text that ends inside an
  // escape.
  EXPECT_EQ(ErrorOf(R"(["\ud83d", "\x"])").substr(0, 6), "line 1");
  EXPECT_EQ(ErrorOf(R"(["\ud83d\ud8)").substr(0, 6), "line 1");
}

TEST(Json, ReadsAnyEncodingWithAMark) {
  using namespace std::literals;
  // The texts contain zero bytes, at which a plain C string would end; the suffix sv keeps their
  // full length. The mark of the last one, FF FE 00 00, begins like that of the second, so the
  // longer has to be tried first.
  for (std::string_view text :
       {"\xEF\xBB\xBF[\"\xC3\xBC\"]"sv, "\xFF\xFE[\0\"\0\xFC\0\"\0]\0"sv, "\xFE\xFF\0[\0\"\0\xFC\0\"\0]"sv,
        "\xFF\xFE\0\0[\0\0\0\"\0\0\0\xFC\0\0\0\"\0\0\0]\0\0\0"sv}) {
    EXPECT_EQ(WriteJson(ParseJson(text)), "[\"ü\"]");
  }
}

TEST(Json, SaysWhereATextIsBroken) {
  // Columns count from 1: two spaces, ten characters of name and quotes, a colon and a space put
  // the value at 15. The message gives the place and not the word found there.
  EXPECT_EQ(ErrorOf("{\n  \"password\": secret\n}"), "line 2, column 15: invalid literal");
  EXPECT_EQ(ErrorOf("[1"), "line 1, column 2: unexpected end of input; expected ']'");
  EXPECT_EQ(ErrorOf(""), "it is empty");
  EXPECT_EQ(ErrorOf("[1e999]"), "line 1, column 6: a number is too large");
  EXPECT_EQ(ErrorOf("[1] 2"), "line 1, column 5: unexpected number literal; expected end of input");
}

TEST(Json, HasLimits) {
  EXPECT_EQ(ErrorOf(std::string(100, '[') + std::string(100, ']')), "none");
  // Has to end in an error instead of using up the stack, one call for each bracket.
  EXPECT_EQ(ErrorOf(std::string(1'000'000, '[')), "nested too deeply");
  EXPECT_EQ(ErrorOf("[1, 2]", {.size = 5}), "too large: 6 bytes");
}

TEST(Json, BecomesValuesAndBack) {
  const Json json = ParseJson(R"({"at":[1,2.5,3],"id":9007199254740993,"names":["a",null,true]})");
  const Value value = engine::ToValue(json);
  // Maps keep the order of the text, so at(0) is "at" and at(1) is "id". A list of three numbers
  // can be read as a vector.
  EXPECT_EQ(value.IfMap()->at(0).second.As<engine::Vector3>(), engine::Vector3(1, 2.5f, 3));
  EXPECT_EQ(value.IfMap()->at(1).second.As<int64_t>(), 9007199254740993);
  EXPECT_EQ(value.As<Json>(), json);

  EXPECT_EQ(WriteJson(Value(engine::Vector2(0.5f, 2)).As<Json>()), "[0.5,2.0]");
  EXPECT_THROW(Value(engine::Callable([] {})).As<Json>(), engine::BadValue);
}

TEST(Json, IsMadeOfScriptTables) {
  engine::Table list = engine::Table::Make(), map = engine::Table::Make();
  // Keys that run from 1 make a list. The map's number 7 stands beside a name, so it is written as
  // a name too.
  list.Set(1, "a");
  list.Set(2, map);
  map.Set("x", 1.5);
  map.Set(7, true);
  EXPECT_EQ(WriteJson(Value(list).As<Json>()), R"(["a",{"x":1.5,"7":true}])");
  list.Set("name", "b");  // what has names isn't only a list
  EXPECT_EQ(WriteJson(Value(list).As<Json>()), R"({"1":"a","2":{"x":1.5,"7":true},"name":"b"})");
  list.Set("name", nullptr);
  // Closes a ring, list to map to list, that could be written forever.
  map.Set("self", list);
  EXPECT_THAT([&] { Value(list).As<Json>(); },
              testing::ThrowsMessage<engine::BadValue>("a table that doesn't hold itself was expected, not a table"));
  map.Set("self", nullptr);
}
