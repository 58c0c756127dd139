/*
 * Sets the fields of an object one by one from JSON and goes on after a mistake. Mistakes and
 * missing assets are gathered in separate lists, which Finish turns into an exception or a line in
 * the log.
 */
#include "engine/asset/field_reader.h"

#include "engine/base/log.h"
#include "engine/base/nearest.h"
#include "engine/data/json.h"

namespace engine {

void FieldReader::Read(const Json& fields, const Type& type, void* self, const std::string& where,
                       const NamedObjects::Find& find_object) {
  if (!fields.is_object())
    return Try(where + type.Name(), [] { throw BadValue("its fields aren't written as {...}"); });
  for (const auto& [name, json] : fields.items()) {
    const std::string place = where + type.Name() + "." + name;
    NamedObjects names([&](const std::string& path, const Type& wanted) {
      // What this throws reaches the Try below and counts as a mistake, whereas a failed search
      // for an asset is only a gap and gives an empty value.
      if (find_object && !wanted.Is(Type::Of<SharedObject>())) return find_object(path, wanted);
      Value found;
      Gather(gaps_, place, [&] { found = find_asset_(path, wanted); });
      return found;
    });
    Try(place, [&, &name = name, &json = json] {
      const Field* field = type.FindField(name);
      if (!field) throw BadValue("there is no such field" + Nearest(name, NamesOf(type, &Type::Fields)));
      if (!field->set) throw BadValue("it can only be read");
      if (!field->set(self, ToValue(json))) throw BadValue(ConversionError::Message());
    });
  }
}

static std::string Join(const std::vector<std::string>& lines, const char* what) {
  // One line stands alone; two become "2 mistakes" with each of them indented below.
  if (lines.size() == 1) return lines.front();
  std::string text = std::to_string(lines.size()) + what;
  for (const std::string& line : lines) text += "\n  " + line;
  return text;
}

void detail::ReadFields(const AssetFile& file, const Type& type, Object& object) {
  FieldReader reader(file);
  reader.Read(ParseJson(file.bytes), type, &object, "");
  reader.Finish();
}

void FieldReader::Finish() const {
  // Comes first, so gaps are logged only for a file without mistakes.
  if (!mistakes_.empty()) throw BadValue(Join(mistakes_, " mistakes"));
  if (!gaps_.empty()) The<Log>().Error(file_ + ": " + Join(gaps_, " assets are missing"));
}

}  // namespace engine
