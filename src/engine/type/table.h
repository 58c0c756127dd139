#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

class Value;

/// A script table that was handed over, read and written in place. Once its runtime is gone it is empty.
class Table {
 public:
  /// What stands behind a Table.
  class Target {
   public:
    virtual ~Target() = default;
    virtual bool IsAlive() const { return true; }
    virtual Value Get(const Value& key) const = 0;
    virtual void Set(const Value& key, const Value& value) = 0;
    virtual int Length() const = 0;
    virtual void ForEach(const std::function<void(const Value& key, const Value& value)>& visit) const = 0;
  };

  /// A table of our own. It is for small ones: each look goes through all entries.
  static Table Make();
  static Table Make(std::vector<std::pair<Value, Value>> entries);

  Table() = default;
  explicit Table(std::shared_ptr<Target> target) : target_(std::move(target)) {}

  explicit operator bool() const { return target_ && target_->IsAlive(); }
  bool operator==(const Table&) const = default;  // the same table, not an equal one

  Value Get(const Value& key) const;
  void Set(const Value& key, const Value& value);
  int Length() const;  // counts from key 1 to the first that is missing
  void ForEach(const std::function<void(const Value& key, const Value& value)>& visit) const;

  const std::shared_ptr<Target>& target() const { return target_; }

 private:
  std::shared_ptr<Target> target_;
};

}  // namespace engine
