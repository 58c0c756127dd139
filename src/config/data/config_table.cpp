#include "config/data/config_table.h"

#include <algorithm>
#include <limits>
#include <stdexcept>
#include <unordered_map>

#include "config/data/json_reading.h"
#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/data/json.h"
#include "engine/type/type.h"

namespace pelm {

using engine::BadValue;
using engine::Json;

struct ConfigRow::Columns {
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  std::unordered_map<std::string, Json::array_t, Hash, std::equal_to<>> by_name;
  const Json::array_t* ids = nullptr;
  size_t length = std::numeric_limits<size_t>::max();  // of the shortest column

  explicit Columns(Json& table) {
    if (table.is_null()) return;
    if (!table.is_object()) throw BadValue("a data table was expected, not: " + std::string(table.type_name()));
    for (auto& [name, cells] : table.get_ref<Json::object_t&>()) {
      if (cells.is_null()) continue;
      if (!cells.is_array()) throw BadValue("the column " + name + " is no list");
      const auto& column = by_name[name] = std::move(cells.get_ref<Json::array_t&>());
      length = std::min(length, column.size());
    }
    if (auto found = by_name.find(ConfigTable::IdKey); found != by_name.end()) ids = &found->second;
  }

  int IndexOf(int id) const {
    if (!ids) return -1;
    if (!are_ids_known) ReadIds();
    if (auto found = rows.find(id); found != rows.end()) return found->second;
    if (has_bad_id) throw BadValue("the ids of a data table must be whole numbers");
    return -1;
  }

 private:
  void ReadIds() const {
    are_ids_known = true;
    for (size_t i = ids->size(); i-- > 0;) {
      const Json& id = (*ids)[i];
      if ((has_bad_id = !id.is_number_integer())) break;
      rows.emplace(id.get<int64_t>(), static_cast<int>(i));
    }
  }

  // By id, from the last row up to the first with a bad one. Read when somebody asks for the first time.
  mutable std::unordered_map<int64_t, int> rows;
  mutable bool are_ids_known = false, has_bad_id = false;
};

bool ConfigRow::Contains(std::string_view column) const { return columns_ && columns_->by_name.contains(column); }

const Json& ConfigRow::operator[](std::string_view column) const {
  static const Json none;
  if (!columns_) return none;
  const auto found = columns_->by_name.find(column);
  const bool is_there = found != columns_->by_name.end() && index_ < found->second.size();  // the table may be another
  return is_there ? found->second[index_] : none;
}

/// Says which cell can't be read: "layer_order[3]: a whole number was expected, not a text"
template <class T>
T ConfigRow::Read(std::string_view column, T (*read)(const Json&)) const {
  try {
    return read((*this)[column]);
  } catch (const JsonConversionError& error) {
    throw BadValue(engine::Format("{0}[{1}]: {2}", column, index_, error.what()));
  }
}

int ConfigRow::GetInt(std::string_view column) const { return Read(column, ToInt); }
const std::string& ConfigRow::GetText(std::string_view column) const { return Read(column, ToText); }

const std::vector<Json>* ConfigRow::GetList(std::string_view column) const {
  const Json& cell = (*this)[column];
  if (!cell.is_null()) return &Read(column, ToList);
  engine::The<engine::Log>().Error(std::string(column) + " Can't convert to array.");
  return nullptr;
}

ConfigTable::ConfigTable() : ConfigTable(Json()) {}

ConfigTable::ConfigTable(Json columns) { ResetData(std::move(columns)); }

bool ConfigTable::ResetData(Json columns) {
  const bool is_given = !columns.is_null();
  row_.columns_ = std::make_shared<const ConfigRow::Columns>(columns);
  if (is_given && !row_.columns_->ids) engine::The<engine::Log>().Error("数据表中没有id列！！");
  return row_.columns_->ids != nullptr;
}

int ConfigTable::Count() const { return row_.columns_->ids ? static_cast<int>(row_.columns_->ids->size()) : 0; }

int ConfigTable::IndexOf(int id) const { return row_.columns_->IndexOf(id); }

int ConfigTable::GetId(int index) const {
  return index < 0 || index >= Count() ? 0 : ToInt((*row_.columns_->ids)[index]);
}

const ConfigRow* ConfigTable::UseRow(int id) {
  const int index = IndexOf(id);
  return index < 0 ? nullptr : &UseRowByIndex(index);
}

const ConfigRow& ConfigTable::UseRowByIndex(int index) {
  if (index < 0 || static_cast<size_t>(index) >= row_.columns_->length) {
    throw std::out_of_range("a data table has no complete row " + std::to_string(index));
  }
  row_.index_ = static_cast<size_t>(index);
  return row_;
}

std::optional<ConfigRow> ConfigTable::GetRow(int id) const {
  ConfigTable table = *this;
  const ConfigRow* row = table.UseRow(id);
  return row ? std::optional(*row) : std::nullopt;
}

ConfigRow ConfigTable::GetRowByIndex(int index) const { return ConfigTable(*this).UseRowByIndex(index); }

}  // namespace pelm
