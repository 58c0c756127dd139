/*
 * Makes a template's object tree from its file, at once or in pieces. Read leaves a reader in the
 * template, Continue moves it on until its single object can be taken over, and object() runs
 * whatever is left as soon as somebody needs the tree.
 */
#include "engine/asset/template.h"

#include "engine/asset/object_reader.h"

namespace engine {

Template::Template(std::unique_ptr<SceneObject> object, std::string name)
    : name(std::move(name)), object_(std::move(object)) {}

Template::~Template() = default;

std::shared_ptr<Template> Template::Read(const AssetFile& file) {
  auto made = std::make_shared<Template>(nullptr, file.name);
  made->reader_ = std::make_unique<ObjectReader>(file);
  if (!InPieces::is_wanted_) made->object();
  return made;
}

SceneObject& Template::object() const {
  while (reader_) const_cast<Template*>(this)->Continue();
  return *object_;
}

bool Template::Continue() {
  if (!reader_) return false;
  struct Turn {
    bool& is_at_it;
    ~Turn() { is_at_it = false; }
  };
  // Reading can come back to this template through a reference; object() would then wait for
  // itself without end.
  if (is_at_it_) throw std::runtime_error("it refers to itself in the end");
  // Reset by the destructor, thus also when the reader throws.
  const Turn turn{is_at_it_ = true};
  if (reader_->Continue()) return true;
  auto objects = reader_->Take();
  if (objects.size() != 1) throw std::runtime_error("a template is one object, not " + std::to_string(objects.size()));
  object_ = std::move(objects.front());
  reader_ = nullptr;
  return false;
}

void Template::Describe(TypeOf<Template>& type) {
  type.ForScripts("Engine")
      .Field<&Template::name>()
      .Computed("object", [](const Template& self) { return &self.object(); })
      .Method<&Template::Copy>()
      .Method<&Template::CopyTo>();
}

}  // namespace engine
