#include "engine/type/convert.h"

#include <charconv>

#include "engine/object/scene_object.h"

namespace engine {

std::vector<Value> Callable::Call(std::span<const Value> arguments) const {
  if (!*this) return {};
  auto target = target_;  // the call may drop the last holder
  return target->Call(arguments);
}

Object* detail::Companion(Object& given, const Type& wanted) {
  if (auto* object = dynamic_cast<SceneObject*>(&given)) return object->Get(wanted);
  if (auto* component = dynamic_cast<Component*>(&given)) {
    if (Type::Of<SceneObject>().Is(wanted)) return &component->object();
    return component->object().Get(wanted);
  }
  return nullptr;
}

bool detail::ReadColor(std::string_view text, Color& to) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
  float* const channels[] = {&to.r, &to.g, &to.b, &to.a};
  to.a = 1;
  for (size_t i = 1; i < text.size(); i += 2) {
    const char *begin = text.data() + i, *end = begin + 2;
    unsigned channel = 0;
    if (std::from_chars(begin, end, channel, 16).ptr != end) return false;
    *channels[i / 2] = static_cast<float>(channel) / 255;
  }
  return true;
}

bool detail::FillFrom(const Value::Map& map, const Type& type, void* self) {
  for (const auto& [name, value] : map) {
    const Field* field = type.FindField(name);
    if (type.IsLenient() && (!field || value.IsNone())) continue;
    if (!field || !field->set || !field->set(self, value)) return false;
  }
  return true;
}

Value::Map detail::MapOf(const Type& type, const void* self) {
  Value::Map map = type.Base() ? MapOf(*type.Base(), self) : Value::Map();
  for (const Field& field : type.Fields()) map.emplace_back(field.name, field.get(self));
  return map;
}

namespace {

class OwnTable : public Table::Target {
 public:
  Value Get(const Value& key) const override {
    auto found = std::ranges::find(entries_, key, &Entry::first);
    return found == entries_.end() ? Value() : found->second;
  }
  void Set(const Value& key, const Value& value) override {
    std::erase_if(entries_, [&](const Entry& entry) { return value.IsNone() && entry.first == key; });
    if (value.IsNone()) return;
    auto found = std::ranges::find(entries_, key, &Entry::first);
    if (found == entries_.end())
      entries_.emplace_back(key, value);
    else
      found->second = value;
  }
  int Length() const override {
    int length = 0;
    while (!Get(length + 1).IsNone()) ++length;
    return length;
  }
  void ForEach(const std::function<void(const Value&, const Value&)>& visit) const override {
    for (const auto& [key, value] : std::vector(entries_)) visit(key, value);
  }

 private:
  using Entry = std::pair<Value, Value>;
  std::vector<Entry> entries_;
};

}  // namespace

Table Table::Make() { return Table(std::make_shared<OwnTable>()); }

Value Table::Get(const Value& key) const { return *this ? target_->Get(key) : Value(); }

void Table::Set(const Value& key, const Value& value) {
  if (*this) target_->Set(key, value);
}

int Table::Length() const { return *this ? target_->Length() : 0; }

void Table::ForEach(const std::function<void(const Value& key, const Value& value)>& visit) const {
  if (*this) target_->ForEach(visit);
}

}  // namespace engine
