#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace pelm {

/// What the pictures of the interface are numbered by.
enum class UIConfigTypeEnum { Head, Icon, Skill, UIOther, Review, Num };

/// Where a numbered picture is: an asset in a bundle.
struct UIABConfigClass {
  int ID = 0;
  std::string ABName, AssetName;
};

/// The tables of numbered pictures, one for each kind: The<UIConfig>().
class UIConfig {
 public:
  /// Reads them from the asset bundles. What is missing is logged.
  void Load();
  /// Null, with a line in the log, if there is no such picture.
  const UIABConfigClass* Look(int kind, int id) const;

  using Rows = std::vector<UIABConfigClass>;
  static Rows Read(std::string_view json);  // throws what is wrong with the table

  /// The table of the next kind. Empty if it couldn't be read: the kind stays empty.
  void Add(const std::optional<Rows>& rows);
  void Clear();

  /// Throws std::out_of_range that says what is wrong if there is no such picture.
  const UIABConfigClass& Get(int kind, int id) const;
  const UIABConfigClass* Find(const std::string& asset_name) const;  // the first of that name

 private:
  std::vector<std::optional<std::unordered_map<int, UIABConfigClass>>> tables_;
  std::unordered_map<std::string, UIABConfigClass> by_name_;
};

}  // namespace pelm
