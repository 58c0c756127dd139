#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

namespace engine {

/// What there is to know about the program and the machine that it runs on: The<Device>().model. Everything may be set,
/// by options at the start or by a test.
struct Device {
  Device();  // asks the machine

  // The program.
  std::string application = "client";  // the identifier that the stores know it by
  std::string version = "1.0.0";
  int version_code = 1;              // rises with every build
  std::string platform = "Android";  // for which its content is made; also the name of that content's folder

  // The machine.
  std::string model;
  std::string graphics = "none";  // the name of what draws
  std::string language;           // of the person: "English", "ChineseSimplified"
  int memory = 0;                 // in megabytes
  int android = 0;                // the version of its interface; 0 elsewhere
  float dots_per_inch = 160;
  int refresh_rate = 60;  // of the display, in hertz

  // The network.
  enum class Network { None, Mobile, Local };
  std::optional<Network> network;  // empty: what the machine says at the moment
  Network GetNetwork() const;
  std::vector<std::string> Addresses() const;  // of this machine; the one that only itself can reach comes last

  // What the person allows the program, such as "android.permission.CAMERA". This machine doesn't ask, so all is
  // granted, unless somebody says which permissions are.
  std::optional<std::set<std::string>> permissions;
  bool IsGranted(const std::string& permission) const { return !permissions || permissions->contains(permission); }
  void AskFor(const std::string& permission) { asked.push_back(permission); }  // the answer shows in IsGranted
  std::vector<std::string> asked;

  /// Shows a page in the browser. Only http and https: the address may come from a server.
  void OpenAddress(const std::string& address);
  std::string browser;              // the command for it; without one, an address is only noted
  std::vector<std::string> opened;  // what was to be shown so far
};

/// What the picture may cost: The<Quality>().frame_rate. The client's graphic levels choose it.
struct Quality {
  int frame_rate = 60;       // no more frames are made in a second
  int samples = 2;           // of a pixel; edges are smooth from 2 on
  int texture_limit = 0;     // 1: half-size textures. No painter reads it: they'd look worse here and save nothing
  int shader_level = 1000;   // no more elaborate shaders are used
  bool stays_awake = false;  // the screen never dims
};

}  // namespace engine
