#pragma once

#include <vector>

namespace engine {
template <class T>
class TypeOf;
}

namespace pelm {

/// The servers that were played on from this device, with any account. The login panel offers them first.
class LoginRecord {
 public:
  struct Data {
    int zone = 0;  // the server's id
    int level = 0;

    static void Describe(engine::TypeOf<Data>& type);
  };

  static const std::vector<Data>& GetAll();  // in the order of the first visits
  static const Data* Get(int zone);
  static void Add(Data data);  // or set the level of one that is there

  static void Load();  // the first use does it
  static void Save();
  static void Show();  // in the log
};

}  // namespace pelm
