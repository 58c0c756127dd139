/*
 * Checks how JSON becomes records and tables and how records become JSON again. JsonManager reads
 * types that describe their fields, and wrappers turn maps, lists and bits into records.
 * Parse2Table makes a ConfigTable from an object of columns, and its rows are views that read a
 * cell only when asked. A table has one shared row, which moves with UseRow, so the order of calls
 * matters to whoever holds it. Broken text throws, while missing or empty data is mostly logged
 * and gives nothing or a zero.
 */
#include "config/data/json_manager.h"

#include <gmock/gmock.h>

#include "config/data/json_reading.h"
#include "config/data/json_serialization.h"
#include "engine/data/json.h"
#include "tests/support/world.h"

namespace {

using engine::BadJson;
using engine::BadValue;
using engine::Json;
using pelm::ConfigRow;
using pelm::ConfigTable;
using pelm::JsonManager;

struct Ship {
  std::string name;
  std::vector<int> cannons;
  // The order of the fields here is the order in the written JSON. Lenient lets unknown members
  // such as "captain" pass, and a field of the wrong kind is left out with a warning.
  static void Describe(engine::TypeOf<Ship>& type) { type.Lenient().Field<&Ship::name>().Field<&Ship::cannons>(); }
};

class JsonFrontEnd : public tests::World {};

TEST_F(JsonFrontEnd, ReadsAndWritesRecords) {
  const auto fleet = JsonManager::Deserialize<std::map<std::string, Ship>>(
      "\xEF\xBB\xBF{\"flag\": {\"cannons\": [3, 4], \"name\": \"Dawn\", \"captain\": \"Ann\"}, \"boat\": {}}");
  ASSERT_EQ(fleet->size(), 2u);
  EXPECT_EQ(fleet->at("flag").cannons, (std::vector<int>{3, 4}));
  EXPECT_EQ(fleet->at("boat").name, "");
  // The input had the cannons first, but the description decides the order.
  EXPECT_EQ(JsonManager::Serialize(fleet->at("flag")), R"({"name":"Dawn","cannons":[3,4]})");
  EXPECT_EQ(JsonManager::Serialize("quoted"), R"("quoted")");
  EXPECT_THROW(JsonManager::Deserialize<Ship>("{"), BadJson);
  // The list given for the name is skipped without spoiling the rest, and the text "3" is accepted
  // as a number.
  EXPECT_EQ(JsonManager::Deserialize<Ship>(R"({"name": [1], "cannons": ["3"]})")->cannons, std::vector{3});
  EXPECT_THAT(warnings, testing::Contains("Ship.name: a text was expected, not a list. It is left out"));
}

TEST_F(JsonFrontEnd, NothingIsReportedAndReadsAsNone) {
  for (const char* text : {"null", "", " \n"}) {
    EXPECT_FALSE(JsonManager::Deserialize<Ship>(text)) << text;
    ExpectLogged("得到null");
  }
}

TEST_F(JsonFrontEnd, AFileThatCannotBeReadIsReportedWithItsPath) {
  const std::string path = engine::The<engine::Folders>().data + "/ship.json";
  EXPECT_FALSE(JsonManager::DeserializeFile<Ship>(path));
  ExpectLogged(path);
  // Broken JSON in a file is logged with the path and gives nothing, whereas Deserialize throws
  // for the same text.
  ASSERT_EQ(engine::WriteFile(path, "{"), "");
  EXPECT_FALSE(JsonManager::DeserializeFile<Ship>(path));
  ExpectLogged(path);
  ASSERT_EQ(engine::WriteFile(path, R"({"name": "Dawn"})"), "");
  EXPECT_EQ(JsonManager::DeserializeFile<Ship>(path)->name, "Dawn");
}

TEST_F(JsonFrontEnd, WritesListsMapsAndBitsAsRecords) {
  // A map is written as two lists in which the entries at the same place belong together.
  const pelm::JsonSerialization<std::string, int> map(std::map<std::string, int>{{"a", 1}, {"b", 2}});
  EXPECT_EQ(JsonManager::Serialize(map), R"({"keys":["a","b"],"values":[1,2]})");
  // The shorter list sets the size, so the third key has no value and is dropped. A repeated key,
  // as made below, throws instead of overwriting.
  auto read = JsonManager::Deserialize<pelm::JsonSerialization<std::string, int>>(
      R"({"keys": ["a", "b", "c"], "values": [1, 2]})");
  EXPECT_EQ(read->ToDictionary().size(), 2u);
  read->keys[1] = "a";
  EXPECT_THROW(read->ToDictionary(), std::invalid_argument);

  EXPECT_EQ(JsonManager::Serialize(pelm::JsonSerialization(std::vector<int>{1, 2})), R"({"list":[1,2]})");
  // The first bit stands at the right end, as in a written binary number, so true, false, false
  // becomes "001".
  EXPECT_EQ(JsonManager::Serialize(pelm::JsonSerializationBitArray({true, false, false})), R"({"flags":"001"})");
  EXPECT_EQ(JsonManager::Deserialize<pelm::JsonSerializationBitArray>(R"({"flags": "100"})")->ToBitArray(),
            (std::vector<bool>{false, false, true}));
}

class DataTable : public tests::World {
 protected:
  // The table is stored by columns: row 1 consists of the second entry of each list. The id 7
  // occurs twice, and some cells are null or of a different kind, which the tests below use.
  static constexpr const char* kText = R"({
    "id":     [7, 9, 7],
    "name":   ["first", null, "last"],
    "number": [" 12 ", 2.5, true],
    "parts":  [[1, 2], null, 5]
  })";
  ConfigTable table = *JsonManager::Parse2Table(kText);
};

TEST_F(DataTable, FindsTheLastRowWithAnId) {
  EXPECT_EQ(table.Count(), 3);
  // Rows 0 and 2 both have the id 7, and the later one wins.
  EXPECT_EQ(table.IndexOf(7), 2);
  EXPECT_EQ(table.UseRow(7)->GetText("name"), "last");
  EXPECT_EQ(table.UseRow(8), nullptr);
  EXPECT_EQ(table.GetId(1), 9);
  // GetId answers 0 for an index outside the table, but UseRowByIndex throws.
  EXPECT_EQ(table.GetId(3), 0);
  EXPECT_EQ(table.GetId(-1), 0);
  EXPECT_THROW(table.UseRowByIndex(3), std::out_of_range);
}

TEST_F(DataTable, ShowsOneRowAtATime) {
  const ConfigRow* row = table.UseRow(9);
  // The pointer follows the table's shared row, while a copy stays on the row it was taken from.
  const ConfigRow kept = *row;
  table.UseRow(7);
  EXPECT_EQ(row->GetInt("id"), 7);
  // GetRow gives a row of its own and leaves the shared one where it is, so row still shows 7
  // afterwards.
  const ConfigRow other = *table.GetRow(9);
  EXPECT_FALSE(table.GetRow(8));
  EXPECT_EQ(table.GetRowByIndex(1).GetInt("id"), 9);
  EXPECT_EQ(row->GetInt("id"), 7);
  // The shared row stands at index 2, and the new table has only one row, so it reads 0 until
  // UseRow moves it.
  EXPECT_TRUE(table.ResetData(engine::ParseJson(R"({"id": [5]})")));
  EXPECT_EQ(row->GetInt("id"), 0);  // the new table hasn't so many rows
  EXPECT_EQ(table.UseRow(5)->GetInt("id"), 5);
  // Both separate rows still read 9 from the old data, so they must keep it alive after the reset.
  EXPECT_EQ(kept.GetInt("id") + other.GetInt("id"), 18);
}

TEST_F(DataTable, ReadsCellsAsWhatTheyAre) {
  std::vector<int> numbers;
  for (const ConfigRow& row : table) numbers.push_back(row.GetInt("number"));
  // The text " 12 " is trimmed, 2.5 is rounded to the even 2, and true counts as 1.
  EXPECT_EQ(numbers, (std::vector<int>{12, 2, 1}));

  const ConfigRow& row = table.UseRowByIndex(1);
  EXPECT_TRUE(row.Contains("name"));
  EXPECT_FALSE(row.Contains("colour"));
  EXPECT_EQ(row.GetText("name"), "");
  EXPECT_EQ(row.GetInt("colour"), 0);
  // The message names the column and the index of the row, not the id.
  EXPECT_THAT([&] { row.GetText("id"); }, testing::ThrowsMessage<BadValue>("id[1]: a text was expected, not a number"));
  // A null cell is logged and gives no list, but a number in its place throws.
  EXPECT_EQ(row.GetList("parts"), nullptr);
  ExpectLogged("parts Can't convert to array.");
  EXPECT_EQ(table.UseRowByIndex(0).GetList("parts")->size(), 2u);
  EXPECT_THROW(table.UseRowByIndex(2).GetList("parts"), BadValue);
}

TEST_F(DataTable, ReportsWhatIsNoTable) {
  // Without an id column there is still a table, but it is empty. JSON of another shape gives no
  // table.
  EXPECT_EQ(JsonManager::Parse2Table(R"({"name": ["a"]})")->Count(), 0);
  ExpectLogged("数据表中没有id列！！");
  EXPECT_FALSE(JsonManager::Parse2Table("[1]"));
  ExpectLogged("A data table");
  EXPECT_FALSE(JsonManager::Parse2Table(R"({"id": 1})"));
  ExpectLogged("A data table");
  EXPECT_THROW(JsonManager::ParseConfigRows("{"), BadJson);
  // Ids are read more strictly than other cells: the text "2" makes the lookup fail even though 1
  // is the id asked for.
  EXPECT_THROW(JsonManager::Parse2Table(R"({"id": [1, "2"]})")->UseRow(1), BadValue);
}

TEST(JsonReading, WholeNumbersAreReadGenerously) {
  struct {
    const char* json;
    // An empty optional means that the value must be refused.
    std::optional<int> want;
  } rows[] = {{"5", 5},
              {"3.5", 4},
              {"2.5", 2},
              {"\" -7\"", -7},
              {"true", 1},
              {"null", 0},
              {"\"1.5\"", {}},
              {"\"\"", {}},
              {"[1]", {}},
              {"2147483648", {}},
              {"1e300", {}},
              {"2147483647.4", 2147483647},
              {"-2147483648", -2147483648}};
  for (const auto& row : rows) {
    SCOPED_TRACE(row.json);
    if (row.want)
      EXPECT_EQ(pelm::ToInt(Json::parse(row.json)), *row.want);
    else
      EXPECT_THROW(pelm::ToInt(Json::parse(row.json)), BadValue);
  }
}

}  // namespace
