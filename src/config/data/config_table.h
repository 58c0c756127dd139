#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/json_forward.h"

namespace pelm {

/// A row of a data table. Its cells are found by the names of their columns.
class ConfigRow {
 public:
  bool Contains(std::string_view column) const;
  const engine::Json& operator[](std::string_view column) const;  // null if there is no such column

  // These throw BadValue if the cell holds something else.
  int GetInt(std::string_view column) const;                  // 0 for null; see ToInt in "config/data/json_reading.h"
  const std::string& GetText(std::string_view column) const;  // empty for null
  const std::vector<engine::Json>* GetList(
      std::string_view column) const;  // null where the table has null, with a line in the log

 private:
  friend class ConfigTable;
  struct Columns;
  template <class T>
  T Read(std::string_view column, T (*read)(const engine::Json&)) const;

  std::shared_ptr<const Columns> columns_;
  size_t index_ = 0;
};

/// A data table of the game: up to thousands of rows, each with an id. Its file holds it column by column:
///
///     { "id": [1, 2], "layer_name": ["back", "front"], "layer_order": [10, 20] }
///
/// The table shows one row at a time. A copy of a row stays, and costs next to nothing.
///
///     for (const ConfigRow& row : table) layers[row.GetText("layer_name")] = row.GetInt("layer_order");
class ConfigTable {
 public:
  static constexpr const char* IdKey = "id";

  ConfigTable();
  explicit ConfigTable(engine::Json columns);
  /// Takes an object of lists, or null for an empty table, and throws BadValue for all else. Without a list "id" there
  /// are no rows: then it returns false, with a line in the log.
  bool ResetData(engine::Json columns);

  int Count() const;
  int IndexOf(int id) const;   // the last, if several rows have this id; -1 if none has
  int GetId(int index) const;  // 0 outside the table

  const ConfigRow* UseRow(int id);            // null if there is no such row
  const ConfigRow& UseRowByIndex(int index);  // throws std::out_of_range

  // The same, as rows that stay what they are.
  std::optional<ConfigRow> GetRow(int id) const;
  ConfigRow GetRowByIndex(int index) const;

  struct Iterator {
    ConfigTable* table;
    int index;
    const ConfigRow& operator*() const { return table->UseRowByIndex(index); }
    Iterator& operator++() { return ++index, *this; }
    bool operator==(const Iterator& other) const { return index == other.index; }
  };
  Iterator begin() { return {this, 0}; }
  Iterator end() { return {this, Count()}; }

 private:
  ConfigRow row_;  // the one that is shown
};

}  // namespace pelm
