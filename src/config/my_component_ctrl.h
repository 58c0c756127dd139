#pragma once

#include <string>

#include "engine/object/scenes.h"

namespace pelm {

/// Components that the whole client shares, such as managers. Each is on an object that is known by a name.
class MyComponentCtrl {
 public:
  /// The component of the host, which gets one if it has none. With `find` it is that of the active object of that name
  /// instead. Where there is no such object, one is made: below the host, if there is a host and `setParent` is on.
  template <class T>
  static T& Attach(const std::string& name, bool find, engine::SceneObject* host = nullptr, bool setParent = true,
                   bool keep = false) {
    return Place(name, find, host, setParent, keep).template GetOrAdd<T>();
  }

  /// The only one of its class: it is in the scenes already, or comes on an object of that name and stays.
  template <class T>
  static T& Only(const char* name) {
    static engine::Ref<T> instance;
    if (!instance) instance = engine::The<engine::Scenes>().FindFirst<T>();
    if (!instance) instance = Attach<T>(name, false, nullptr, true, true);
    return *instance;
  }

  // Of the objects that Attach has used: the first one of a name, or of all names.
  static void DestoryObj(const std::string& name);
  static void DestoryAllObj();

 private:
  static engine::SceneObject& Place(const std::string& name, bool find, engine::SceneObject* host, bool setParent,
                                    bool keep);
};

}  // namespace pelm
