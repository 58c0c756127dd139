/*
 * Gives Lua the functions load, encode and decode for protobuf messages that are described at run
 * time, without generated classes. load fills the pool of a Schema; a message has to be described
 * there before the other two can use it. encode walks the script's table and fills a dynamic
 * message through reflection, with Write and WriteAll calling each other for inner messages.
 * decode parses the bytes and lets the Read functions turn the message back into Values.
 */
#include "script/host/lua/protobuf.h"

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/dynamic_message.h>

#include "engine/type/convert.h"
#include "script/host/lua/stack.h"

namespace pelm::lua {

namespace pb = google::protobuf;
using engine::Table;
using engine::Value;

namespace {

/// The messages that scripts have described so far.
struct Schema {
  pb::DescriptorPool pool;
  // Declared after the pool, so it ends first: the factory's prototypes rest on descriptors that
  // the pool owns.
  pb::DynamicMessageFactory factory{&pool};

  void Load(const std::string& descriptors) {
    pb::FileDescriptorSet files;
    if (!files.ParseFromString(descriptors)) throw std::runtime_error("these are no message descriptors");
    for (const pb::FileDescriptorProto& file : files.file()) {
      // A known file name is skipped, so loading a file twice is no error, but a changed file
      // under the same name isn't taken up either. BuildFile needs a file's imports in the pool,
      // so they have to come earlier in the set or from an earlier load.
      if (!pool.FindFileByName(file.name()) && !pool.BuildFile(file)) {
        throw std::runtime_error("the message descriptors of " + file.name() + " are broken");
      }
    }
  }

  std::unique_ptr<pb::Message> Make(const std::string& name) {
    const pb::Descriptor* descriptor = pool.FindMessageTypeByName(name);
    if (!descriptor) throw std::runtime_error("there is no message " + name);
    // The prototype belongs to the factory; New makes a separate message for the caller, which
    // must end before the schema does.
    return std::unique_ptr<pb::Message>(factory.GetPrototype(descriptor)->New());
  }
};

void WriteAll(const Value& value, pb::Message& message, const pb::FieldDescriptor& field, int depth);

void Write(const Table& table, pb::Message& message, int depth) {
  constexpr int kDeepest = 100;  // as many as can be read again
  // The outermost message has depth 1, so the 101st level throws. A table that holds itself thus
  // ends in an error, not in a full C++ stack.
  if (depth > kDeepest) throw std::runtime_error("a table of this message holds itself, or too many within each other");
  table.ForEach([&](const Value& key, const Value& value) {
    const std::string name = key.As<std::string>();
    const pb::FieldDescriptor* field = message.GetDescriptor()->FindFieldByName(name);
    if (!field) throw std::runtime_error(message.GetDescriptor()->full_name() + " has no field " + name);
    try {
      WriteAll(value, message, *field, depth);
    } catch (const engine::BadValue& error) {
      // Names the field that refused the value. The calls further out don't catch this other kind
      // of exception, so the message is extended just once.
      throw std::runtime_error(field->full_name() + ": " + error.what());
    }
  });
}

/// Sets a field, or adds to a repeated one.
void Write(const Value& value, pb::Message& message, const pb::FieldDescriptor& field, int depth) {
  const pb::Reflection& reflection = *message.GetReflection();
  // Takes a pair of reflection functions and picks the one that fits the field: set replaces, add
  // appends. For an int32 field, 7 goes to SetInt32, or to AddInt32 if the field is repeated.
  const auto put = [&](auto set, auto add, const auto& content) {
    field.is_repeated() ? (reflection.*add)(&message, &field, content) : (reflection.*set)(&message, &field, content);
  };
  using R = pb::Reflection;
  switch (field.cpp_type()) {
    case pb::FieldDescriptor::CPPTYPE_INT32:
      return put(&R::SetInt32, &R::AddInt32, value.As<int32_t>());
    case pb::FieldDescriptor::CPPTYPE_INT64:
      return put(&R::SetInt64, &R::AddInt64, value.As<int64_t>());
    case pb::FieldDescriptor::CPPTYPE_UINT32:
      return put(&R::SetUInt32, &R::AddUInt32, value.As<uint32_t>());
    case pb::FieldDescriptor::CPPTYPE_UINT64:
      return put(&R::SetUInt64, &R::AddUInt64, value.As<uint64_t>());
    case pb::FieldDescriptor::CPPTYPE_DOUBLE:
      return put(&R::SetDouble, &R::AddDouble, value.As<double>());
    case pb::FieldDescriptor::CPPTYPE_FLOAT:
      return put(&R::SetFloat, &R::AddFloat, value.As<float>());
    case pb::FieldDescriptor::CPPTYPE_BOOL:
      return put(&R::SetBool, &R::AddBool, value.As<bool>());
    case pb::FieldDescriptor::CPPTYPE_ENUM:
      return put(&R::SetEnumValue, &R::AddEnumValue, value.As<int>());
    // Serves bytes fields as well, since they share this C++ type.
    case pb::FieldDescriptor::CPPTYPE_STRING:
      return put(&R::SetString, &R::AddString, value.As<std::string>());
    case pb::FieldDescriptor::CPPTYPE_MESSAGE:
      // MutableMessage makes the inner message if it isn't there, so even an empty table marks the
      // field as set. This is the step where the depth grows.
      return Write(
          value.As<Table>(),
          field.is_repeated() ? *reflection.AddMessage(&message, &field) : *reflection.MutableMessage(&message, &field),
          depth + 1);
  }
}

/// The whole content of a field, which may be a map or a list.
void WriteAll(const Value& value, pb::Message& message, const pb::FieldDescriptor& field, int depth) {
  // Asked before is_repeated, since a map field counts as repeated too: it is a list of entry
  // messages, each with a key and a value.
  if (field.is_map()) {
    value.As<Table>().ForEach([&](const Value& key, const Value& item) {
      pb::Message& entry = *message.GetReflection()->AddMessage(&message, &field);
      Write(key, entry, *field.message_type()->map_key(), depth);
      Write(item, entry, *field.message_type()->map_value(), depth);
    });
  } else if (field.is_repeated()) {
    for (const Value& item : value.As<std::vector<Value>>()) Write(item, message, field, depth);
  } else {
    Write(value, message, field, depth);
  }
}

Value Read(const pb::Message& message);

/// One value of a field; `index` counts those of a repeated one.
Value Read(const pb::Message& message, const pb::FieldDescriptor& field, int index) {
  const pb::Reflection& reflection = *message.GetReflection();
  const auto get = [&](auto one, auto repeated) {
    return engine::ToValue(field.is_repeated() ? (reflection.*repeated)(message, &field, index)
                                               : (reflection.*one)(message, &field));
  };
  using R = pb::Reflection;
  switch (field.cpp_type()) {
    case pb::FieldDescriptor::CPPTYPE_INT32:
      return get(&R::GetInt32, &R::GetRepeatedInt32);
    case pb::FieldDescriptor::CPPTYPE_INT64:
      return get(&R::GetInt64, &R::GetRepeatedInt64);
    case pb::FieldDescriptor::CPPTYPE_UINT32:
      return get(&R::GetUInt32, &R::GetRepeatedUInt32);
    case pb::FieldDescriptor::CPPTYPE_UINT64:
      return get(&R::GetUInt64, &R::GetRepeatedUInt64);
    case pb::FieldDescriptor::CPPTYPE_DOUBLE:
      return get(&R::GetDouble, &R::GetRepeatedDouble);
    case pb::FieldDescriptor::CPPTYPE_FLOAT:
      return get(&R::GetFloat, &R::GetRepeatedFloat);
    case pb::FieldDescriptor::CPPTYPE_BOOL:
      return get(&R::GetBool, &R::GetRepeatedBool);
    case pb::FieldDescriptor::CPPTYPE_ENUM:
      return get(&R::GetEnumValue, &R::GetRepeatedEnumValue);
    case pb::FieldDescriptor::CPPTYPE_STRING:
      return get(&R::GetString, &R::GetRepeatedString);
    case pb::FieldDescriptor::CPPTYPE_MESSAGE:
      break;
  }
  if (field.is_repeated()) return Read(reflection.GetRepeatedMessage(message, &field, index));
  // An inner message that isn't set becomes an empty Value. Reading its default instance instead
  // would not end for a message type that contains itself.
  return reflection.HasField(message, &field) ? Read(reflection.GetMessage(message, &field)) : Value();
}

/// Its keys may be numbers.
Value ReadMap(const pb::Message& message, const pb::FieldDescriptor& field) {
  std::vector<std::pair<Value, Value>> entries;
  const int size = message.GetReflection()->FieldSize(message, &field);
  for (int i = 0; i < size; ++i) {
    const pb::Message& entry = message.GetReflection()->GetRepeatedMessage(message, &field, i);
    // Key and value are single fields of the entry, so the index 0 goes unused.
    entries.emplace_back(Read(entry, *field.message_type()->map_key(), 0),
                         Read(entry, *field.message_type()->map_value(), 0));
  }
  return Table::Make(std::move(entries));
}

Value Read(const pb::Message& message) {
  Value::Map map;
  // Goes by the descriptor, not by what was sent: unset scalars appear with their defaults, and
  // empty repeated fields as empty lists.
  for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
    const pb::FieldDescriptor& field = *message.GetDescriptor()->field(i);
    if (field.is_map()) {
      map.emplace_back(field.name(), ReadMap(message, field));
      continue;
    }
    if (!field.is_repeated()) {
      map.emplace_back(field.name(), Read(message, field, 0));
      continue;
    }
    Value::List list;
    const int size = message.GetReflection()->FieldSize(message, &field);
    for (int k = 0; k < size; ++k) list.push_back(Read(message, field, k));
    map.emplace_back(field.name(), std::move(list));
  }
  return map;
}

}  // namespace

int OpenProtobuf(lua_State* lua) {
  // The three functions share this schema and keep it alive, so what load adds is there for encode
  // and decode.
  const auto schema = std::make_shared<Schema>();
  const Value::Map functions = {
      {"load", engine::Callable([schema](std::string descriptors) { schema->Load(descriptors); })},
      {"encode", engine::Callable([schema](std::string name, Table content) {
         auto message = schema->Make(name);
         // Stays in force until the function returns, so the conversions within Write are lenient
         // too.
         const engine::LenientConversions lenient;
         Write(content, *message, 1);
         return message->SerializeAsString();
       })},
      {"decode", engine::Callable([schema](std::string name, std::string bytes) {
         auto message = schema->Make(name);
         // Parsing also fails if a required field is missing.
         if (!message->ParseFromString(bytes)) throw std::runtime_error("these bytes are no " + name);
         return Read(*message);
       })}};
  Push(lua, functions);
  return 1;
}

}  // namespace pelm::lua
