#pragma once

#include <algorithm>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/type/type_of.h"

/// Records in the shapes that some files have.
namespace pelm {

/// A list: {"list": [1, 2]}
template <class T, class Value = void>
struct JsonSerialization {
  std::vector<T> list;

  JsonSerialization() = default;
  explicit JsonSerialization(std::vector<T> items) : list(std::move(items)) {}
  const std::vector<T>& ToList() const { return list; }

  static void Describe(engine::TypeOf<JsonSerialization>& type) {
    type.Lenient().Field("list", &JsonSerialization::list);
  }
};

/// A map: {"keys": ["a", "b"], "values": [1, 2]}
template <class Key, class Value>
requires(!std::is_void_v<Value>) struct JsonSerialization<Key, Value> {
  std::vector<Key> keys;
  std::vector<Value> values;

  JsonSerialization() = default;
  explicit JsonSerialization(const std::map<Key, Value>& map) {
    for (const auto& [key, value] : map) {
      keys.push_back(key);
      values.push_back(value);
    }
  }
  /// What is left over on one side doesn't count. Throws if a key comes twice.
  std::map<Key, Value> ToDictionary() const {
    std::map<Key, Value> map;
    for (size_t i = 0; i < std::min(keys.size(), values.size()); ++i) {
      if (!map.emplace(keys[i], values[i]).second) throw std::invalid_argument("a map has the same key twice");
    }
    return map;
  }

  static void Describe(engine::TypeOf<JsonSerialization>& type) {
    type.Lenient().Field("keys", &JsonSerialization::keys).Field("values", &JsonSerialization::values);
  }
};

/// Bits, the highest first: {"flags": "001"} has only the lowest one set.
struct JsonSerializationBitArray {
  std::string flags;

  JsonSerializationBitArray() = default;
  explicit JsonSerializationBitArray(const std::vector<bool>& bits) {
    for (size_t i = bits.size(); i-- > 0;) flags += bits[i] ? '1' : '0';
  }
  std::vector<bool> ToBitArray() const {
    std::vector<bool> bits(flags.size());
    for (size_t i = 0; i < bits.size(); ++i) bits[i] = flags[flags.size() - 1 - i] == '1';
    return bits;
  }

  static void Describe(engine::TypeOf<JsonSerializationBitArray>& type) {
    type.Lenient().Field<&JsonSerializationBitArray::flags>();
  }
};

/// An entry of a window with functions, and the list of them.
struct JsonWindowConfigNodeM {
  std::string Name, Title;
  int Index = 0;
  std::string ScriptString;

  static void Describe(engine::TypeOf<JsonWindowConfigNodeM>& type) {
    type.Lenient()
        .Field<&JsonWindowConfigNodeM::Name>()
        .Field<&JsonWindowConfigNodeM::Title>()
        .Field<&JsonWindowConfigNodeM::Index>()
        .Field<&JsonWindowConfigNodeM::ScriptString>();
  }
};
struct JsonWindowConfigNodeMList {
  std::vector<JsonWindowConfigNodeM> functionNodeList;

  static void Describe(engine::TypeOf<JsonWindowConfigNodeMList>& type) {
    type.Lenient().Field<&JsonWindowConfigNodeMList::functionNodeList>();
  }
};

}  // namespace pelm
