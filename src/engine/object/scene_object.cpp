/*
 * Places, switches, copies and destroys the objects of the scene tree. Enter puts an object into
 * its parent's children or the scene's roots; RefreshActivity then settles who is active and lets
 * the components catch up, so callers can prepare the object between the two. Destroying goes
 * through End, which switches the tree off, calls OnDestroy and ends the lives, in this order. The
 * memory goes to the LifeCycle, which frees it at the end of the frame. CopyOf builds a tree
 * outside any scene, so it sleeps until it is placed.
 */
#include "engine/object/scene_object.h"

#include "engine/base/log.h"
#include "engine/object/layers.h"
#include "engine/object/life_cycle.h"
#include "engine/object/placement.h"
#include "engine/object/scene.h"
#include "engine/object/scenes.h"
#include "engine/type/type_of.h"

namespace engine {

SceneObject::SceneObject(std::string name) : name(std::move(name)) {
  Type::Of<SceneObject>();  // from now on its description is known
}

SceneObject::~SceneObject() {
  if (children_.empty()) return;
  std::vector<SceneObject*> all;
  Walk([&](SceneObject& object) { return all.push_back(&object), true; });
  // Components go while every object of the tree still stands, so their destructors can still
  // reach the objects. Clearing the children afterwards from the leaves up keeps a deep tree from
  // nesting destructors: each child finds its own list empty and returns early.
  for (SceneObject* object : all) object->components_.clear();
  for (size_t i = all.size(); i-- > 0;) all[i]->children_.clear();  // from below, so that none has any that are left
}

SceneObject& SceneObject::AddChild(std::string name) {
  return Place(std::make_unique<SceneObject>(std::move(name)), this);
}

// Goes depth first, also through inactive objects: if the first child A holds a B and the second
// child is itself named B, the one below A is found. Gives nullptr if there is none.
SceneObject* SceneObject::FindBelow(std::string_view name) const {
  for (const auto& child : children_) {
    if (child->name == name) return child.get();
    if (SceneObject* found = child->FindBelow(name)) return found;
  }
  return nullptr;
}

void SceneObject::SetLayerOfAll(int its_layer) {
  Walk([&](SceneObject& object) { return object.layer = its_layer, true; });
}

// Exactly one of the two lists takes ownership: the parent's children, or the scene's roots if
// `parent` is null. Activity is left as it was, so each caller must call RefreshActivity
// afterwards.
SceneObject& SceneObject::Enter(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene* scene) {
  SceneObject& placed = *object;
  placed.parent_ = parent;
  (parent ? parent->children_ : scene->roots_).push_back(std::move(object));
  placed.EnterScene(scene);
  if (placed.placement_) placed.placement_->ParentWasSet();
  if (parent) parent->TellChildrenChanged();
  return placed;
}

// Without a parent, an object goes to the active scene.
static Scene* SceneBelow(const SceneObject* parent) { return parent ? parent->scene() : &The<Scenes>().Active(); }

SceneObject& SceneObject::Place(std::unique_ptr<SceneObject> object, SceneObject* parent) {
  SceneObject& placed = Enter(std::move(object), parent, SceneBelow(parent));
  placed.RefreshActivity();
  return placed;
}

void SceneObject::EnterScene(Scene* scene) {
  // The callback gives true only where the scene really changes; an object that is in this scene
  // already reports false.
  Walk([&](SceneObject& object) { return std::exchange(object.scene_, scene) != scene; });
}

// Sets only the object's own switch. Below an inactive parent the object stays inactive, but the
// switch is remembered for when the parent comes back.
void SceneObject::SetActive(bool active) {
  active_self_ = active;
  RefreshActivity();
}

void SceneObject::RefreshActivity(const std::vector<SceneObject*>& objects) {
  // All flags come first, so that whoever is called finds the others as they will be.
  std::vector<SceneObject*> changed;
  for (SceneObject* object : objects) object->RefreshFlags(changed);
  // Every call may change all of them again; each looks at how things stand by then.
  for (SceneObject* object : changed) {
    for (Component* component : object->Components()) {
      component->Refresh();
      // Asked apart from Refresh, because a disabled component of an active object may still run
      // routines. Disabling leaves them running; deactivating the object stops them.
      if (!object->is_active_) component->FellAsleep();
    }
  }
}

void SceneObject::RefreshFlags(std::vector<SceneObject*>& changed) {
  Walk([&](SceneObject& object) {
    const SceneObject* parent = object.parent_;
    // Reads the parent's new flag, so parents must come before their children. If P is switched
    // off, P changes first and its child then sees P inactive and changes too, while the child's
    // active_self_ stays true and brings it back along with P.
    const bool active = object.scene_ && !object.is_gone_ && object.active_self_ && (!parent || parent->is_active_);
    if (active == object.is_active_) return false;
    object.is_active_ = active;
    changed.push_back(&object);
    return true;
  });
}

Component& SceneObject::Attach(std::unique_ptr<Component> component) {
  Component& added = *components_.emplace_back(std::move(component));
  // Has to precede the next two calls, as Refresh reads object_. OnCreate and OnEnable may run
  // before Attach returns.
  added.object_ = this;
  added.Attached(false);
  added.Refresh();
  return added;
}

static std::unique_ptr<Component> MakeComponent(const Type& type) {
  // The cast is not checked at run time, so `type` must be that of a component.
  return std::unique_ptr<Component>(static_cast<Component*>(type.Make().release()));
}

Component& SceneObject::Add(const Type& type) {
  if (!type.CanMake()) throw BadValue(type.Name() + " is not a component that can be added");
  return Attach(MakeComponent(type));
}

Component* SceneObject::Get(const Type& type) const {
  // If several fit, the one that was added first is given.
  for (const auto& component : components_) {
    if (type.IsInstance(*component)) return component.get();
  }
  return nullptr;
}

void SceneObject::Send(std::string_view method, std::span<const Value> arguments) {
  for (Component* component : Components()) {
    // Components without such a method are passed over silently, so a message that nobody knows
    // has no effect.
    if (const Method* found = component->GetType().FindMethod(method))
      found->Call(static_cast<Object*>(component), arguments);
  }
}

SceneObject& SceneObject::Copy(SceneObject* parent) const { return Place(CopyOf(*this), parent); }

SceneObject& SceneObject::CopyTo(Vector3 position, Quaternion rotation, SceneObject* parent) const {
  // Not done with Place, which would wake the copy first: OnCreate and OnEnable should find it at
  // its new position and rotation, not at the original's.
  SceneObject& copy = Enter(CopyOf(*this), parent, SceneBelow(parent));
  copy.SetPosition(position);
  copy.SetRotation(rotation);
  copy.RefreshActivity();
  return copy;
}

void SceneObject::Destroy() { The<LifeCycle>().DestroyLater(*this); }

void SceneObject::DestroyNow() {
  if (!End()) return;
  auto& siblings = Siblings();
  auto place = std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get);
  // The hooks that End calls may have led to the object being taken out of the list already.
  if (place == siblings.end()) return;  // somebody was faster
  // Kept until the end of the frame, since the call may come from the object's own components.
  The<LifeCycle>().FreeLater(std::move(*place));
  siblings.erase(place);
}

// Ends the object and all below it, but leaves it in its parent's list; DestroyNow or
// FreeEndedSiblings takes it out. False means that it had ended, or was ending, before.
bool SceneObject::End() {
  if (is_gone_) return false;
  Siblings();  // a template throws here, while it is whole
  is_gone_ = true;
  // With is_gone_ set, no object here counts as active, so components are turned off and get
  // OnDisable before any OnDestroy.
  RefreshActivity();
  TellDestroyed();
  // Comes last, so that references to the tree's objects still work in the hooks above.
  EndLives();
  return true;
}

void SceneObject::FreeEndedSiblings() {
  std::erase_if(Siblings(), [](std::unique_ptr<SceneObject>& object) {
    if (object->HasEnded()) The<LifeCycle>().FreeLater(std::move(object));
    // A pointer that was moved out is null, so exactly those handed over are erased. Others under
    // this parent that have ended go along in the same pass.
    return !object;
  });
}

void SceneObject::TellDestroyed() {
  Walk([this](SceneObject& object) {
    // Each object is marked before its children are looked at. A child whose parent is not marked
    // was therefore moved elsewhere by an OnDestroy and lives on. The object that started this is
    // exempt, because its own parent normally isn't ending.
    const bool has_left = &object != this && !(object.parent_ && object.parent_->is_gone_);  // in one of these calls
    if (has_left) return false;
    object.is_gone_ = true;
    for (Component* component : object.Components()) {
      // OnDestroy goes only to components that had OnCreate, and not to those that were destroyed
      // singly before.
      if (component->is_created_ && !component->is_gone_) {
        component->Guarded("OnDestroy", [&] { component->OnDestroy(); });
      }
      component->is_gone_ = true;
    }
    return true;
  });
}

void SceneObject::EndLives() {
  // A walk of its own, after every OnDestroy has run. It also reaches objects that were added
  // during those calls.
  Walk([](SceneObject& object) {
    object.is_gone_ = true;  // also one that came too late to hear of it
    object.Settle();         // later its move couldn't be made
    object.EndLife();
    for (const auto& component : object.components_) component->EndLife();
    return true;
  });
}

void SceneObject::SurviveSceneChanges() {
  SceneObject& root = Root();
  // The root is kept, not just this object, because a tree belongs to one scene as a whole.
  // Nothing happens if either is ending.
  if (!is_gone_ && !root.is_gone_) The<Scenes>().Keep(root);
}

static void SetLayer(SceneObject& object, int layer) {
  // Valid are 0 to 31; 32 is refused, so a script can't set a layer that Layers has no name slot
  // for.
  if (layer < 0 || layer >= Layers::kCount) throw BadValue("there is no layer " + std::to_string(layer));
  object.layer = layer;
}

/// At an object and below, also those that are inactive.
static std::vector<Component*> ComponentsBelow(const SceneObject& object, const Type& type) {
  std::vector<Component*> all = object.AllBelow<Component>(true);
  std::erase_if(all, [&](const Component* component) { return !type.IsInstance(*component); });
  return all;
}

void SceneObject::Describe(TypeOf<SceneObject>& type) {
  // Names that appear twice are overloads told apart by their arguments. Copy without one puts the
  // copy beside the original, while Copy with a null parent makes it a root of the active scene.
  type.ForScripts("Engine")
      .Field<&SceneObject::name>()
      .Field<&SceneObject::tag>()
      .Computed(
          "layer", [](const SceneObject& self) { return *self.layer; }, &SetLayer)
      .Field("hideFlags", &SceneObject::hide_flags)
      .Computed("active", &SceneObject::IsActive)
      .Computed("activeSelf", &SceneObject::IsActiveSelf)
      .Method<&SceneObject::SetActive>()
      .Method<&SceneObject::Destroy>()
      .Method<&SceneObject::DestroyNow>()
      .Method<&SceneObject::SurviveSceneChanges>();

  // What is around it.
  type.Computed("parent", [](const SceneObject& self) { return self.Parent(); })
      .Computed("path", &SceneObject::Path)
      .Computed("childCount", &SceneObject::ChildCount)
      .Computed("siblingIndex", &SceneObject::SiblingIndex, &SceneObject::SetSiblingIndex)
      .Method("SetParent", [](SceneObject& self, SceneObject* parent) { self.SetParent(parent); })
      .Method("SetParent", [](SceneObject& self, SceneObject* parent, bool stay) { self.SetParent(parent, stay); })
      .Method("Child", [](SceneObject& self, int index) { return &self.Child(index); })
      .Method("Find", [](SceneObject& self, std::string path) { return self.Find(path); })
      .Method("AddChild", [](SceneObject& self, std::string name) { return &self.AddChild(std::move(name)); })
      .Method("Copy", [](SceneObject& self) { return &self.Copy(self.Parent()); })
      .Method("Copy", [](SceneObject& self, SceneObject* parent) { return &self.Copy(parent); })
      .Method("Get", [](SceneObject& self, const Type* component) { return self.Get(*component); })
      .Method("GetBelow",
              [](SceneObject& self, const Type* component) {
                const auto all = ComponentsBelow(self, *component);
                // The object's own components count too, and inactive ones as well; a script gets
                // null if nothing fits.
                return all.empty() ? nullptr : all.front();
              })
      .Method("AllBelow", [](SceneObject& self, const Type* component) { return ComponentsBelow(self, *component); })
      .Method("Add", [](SceneObject& self, const Type* component) { return &self.Add(*component); });

  // Where it stands.
  type.Computed("position", &SceneObject::Position, &SceneObject::SetPosition)
      .Computed("rotation", &SceneObject::Rotation, &SceneObject::SetRotation)
      .Computed("euler", &SceneObject::Euler, &SceneObject::SetEuler)
      .Computed("localPosition", &SceneObject::LocalPosition, &SceneObject::SetLocalPosition)
      .Computed("localRotation", &SceneObject::LocalRotation, &SceneObject::SetLocalRotation)
      .Computed("localEuler", &SceneObject::LocalEuler, &SceneObject::SetLocalEuler)
      .Computed("localScale", &SceneObject::LocalScale, &SceneObject::SetLocalScale)
      .Computed("forward", &SceneObject::Forward, &SceneObject::SetForward)
      .Method("LookAt", [](SceneObject& self, Vector3 point) { self.LookAt(point); });
}

// ---- Copies

std::unique_ptr<SceneObject> CopyOf(const SceneObject& original) {
  // Copying takes three steps. Make builds the whole tree and notes the twin of each object and
  // component; then references are turned to the twins, which must wait because a field may refer
  // to something copied later; then the components hear of being attached. No OnCreate runs here,
  // as the copy is in no scene.
  struct Copier {
    Twins twins;
    std::unique_ptr<SceneObject> Make(const SceneObject& from) {
      auto to = std::make_unique<SceneObject>(from.name);
      twins.Add(from, *to);
      to->tag = from.tag;
      to->layer = from.layer;
      // Only the switch is copied. is_active_ stays false until the copy enters a scene and its
      // activity is refreshed.
      to->active_self_ = from.active_self_;
      // Asked for rather than read from the fields, since a PendingMove is made only when somebody
      // asks where the object is.
      to->position_ = from.LocalPosition();
      to->rotation_ = from.LocalRotation();
      to->scale_ = from.LocalScale();
      to->components_.reserve(from.components_.size());
      for (const auto& component : from.components_) {
        const Type& type = component->GetType();
        std::unique_ptr<Component> twin = MakeComponent(type);
        // Set directly instead of through Attach, which would call Attached before the fields are
        // copied.
        twin->object_ = to.get();
        twins.Add(*component, *twin);
        CopyFields(type, *component, *twin);
        to->components_.push_back(std::move(twin));
      }
      to->children_.reserve(from.children_.size());
      for (const auto& child : from.children_) {
        to->children_.push_back(Make(*child));
        // Set by hand, since Enter, which otherwise sets the parent, is not used inside a copy.
        to->children_.back()->parent_ = to.get();
      }
      return to;
    }
  } copier;
  std::unique_ptr<SceneObject> copy = copier.Make(original);
  // Has to come before Attached, or a component could still see the original's objects through its
  // references.
  copier.twins.Repoint();
  copy->VisitBelow(true, [](const SceneObject& object) {
    for (const auto& component : object.components_) component->Attached(true);
    return false;
  });
  return copy;
}

}  // namespace engine
