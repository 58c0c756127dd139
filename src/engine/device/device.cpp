/*
 * Asks Linux about the machine and hands web pages to a browser. The constructor fills in model,
 * language, memory and the browser command, which later calls read and others may replace. The
 * kind of network is worked out from the current addresses unless somebody has set it. Opening an
 * address checks it, records it, and then starts a process if there is a command for it.
 */
#include "engine/device/device.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/sysinfo.h>
#include <sys/wait.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <string_view>
#include <thread>

#include "engine/base/log.h"
#include "engine/data/format.h"
#include "engine/device/files.h"

namespace engine {

// A variable that is set but empty counts as missing, so the next one gets its turn.
static std::string FirstOf(std::initializer_list<const char*> variables) {
  for (const char* name : variables) {
    const char* value = std::getenv(name);
    if (value && *value) return value;
  }
  return "";
}

static std::string Model() {
  for (const char* file : {"/sys/class/dmi/id/product_name", "/proc/device-tree/model"}) {
    std::string name = ReadFile(file).bytes;
    // The name ends at a line break or a zero byte. The length 2 keeps the zero in the set of
    // characters; if neither is found, min turns npos into the full size.
    name.resize(std::min(name.find_first_of(std::string_view("\n\0", 2)), name.size()));
    if (!name.empty()) return name;
  }
  return "Linux";
}

static std::string Language() {
  // In the order in which the system's own locale lookup ranks them.
  const std::string locale = FirstOf({"LC_ALL", "LC_MESSAGES", "LANG"});  // such as "zh_TW.UTF-8"
  static constexpr struct {
    const char *begin, *name;
  } languages[] = {{"zh_TW", "ChineseTraditional"},
                   {"zh_HK", "ChineseTraditional"},
                   {"zh", "ChineseSimplified"},
                   {"ko", "Korean"},
                   {"de", "German"},
                   {"th", "Thai"},
                   {"fr", "French"},
                   {"vi", "Vietnamese"},
                   {"ja", "Japanese"}};
  // The first match wins, so the longer beginnings must stand before "zh": "zh_TW.UTF-8" is
  // traditional, "zh_CN.UTF-8" simplified. "C" or an empty locale falls through to English.
  for (const auto& language : languages) {
    if (locale.starts_with(language.begin)) return language.name;
  }
  return "English";
}

Device::Device() : model(Model()), language(Language()) {
  struct sysinfo info {};
  // totalram counts units of mem_unit bytes. 8 GiB is 8589934592 bytes, and shifted by 20 that is
  // 8192.
  if (sysinfo(&info) == 0) memory = static_cast<int>(info.totalram * info.mem_unit >> 20);
  if (!FirstOf({"DISPLAY", "WAYLAND_DISPLAY"}).empty()) browser = "xdg-open";
}

Device::Network Device::GetNetwork() const {
  // Mobile can't come from the machine here, only from a `network` that was set.
  return network.value_or(Addresses().empty() ? Network::None : Network::Local);
}

std::vector<std::string> Device::Addresses() const {
  ifaddrs* list = nullptr;
  if (getifaddrs(&list) != 0) return {};
  // Frees the whole list on return, also if a push_back throws.
  std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(list, freeifaddrs);

  // Loopback addresses are gathered apart so that they can be appended last.
  std::vector<std::string> addresses, own;
  for (const ifaddrs* entry = list; entry; entry = entry->ifa_next) {
    // An interface may have no address at all, so the pointer is tested before its family is read.
    if (!entry->ifa_addr || !(entry->ifa_flags & IFF_UP)) continue;
    char text[INET6_ADDRSTRLEN];
    const void* address = nullptr;
    if (entry->ifa_addr->sa_family == AF_INET) address = &reinterpret_cast<sockaddr_in*>(entry->ifa_addr)->sin_addr;
    if (entry->ifa_addr->sa_family == AF_INET6) address = &reinterpret_cast<sockaddr_in6*>(entry->ifa_addr)->sin6_addr;
    if (!address) continue;
    inet_ntop(entry->ifa_addr->sa_family, address, text, sizeof text);
    (entry->ifa_flags & IFF_LOOPBACK ? own : addresses).push_back(text);
  }
  addresses.insert(addresses.end(), own.begin(), own.end());
  return addresses;
}

void Device::OpenAddress(const std::string& address) {
  const std::string shown = address.substr(0, address.find('?'));  // what follows may be secret
  if (!address.starts_with("http://") && !address.starts_with("https://")) {
    return The<Log>().Warning(Format("Not opened, since it is no web page: {0}", shown));
  }
  // Recorded even if there is no browser or it fails to start; an address refused above isn't.
  opened.push_back(address);
  if (browser.empty()) return The<Log>().Info(Format("There is no browser to open {0}", shown));

  // Copies, because the argument list wants writable characters. No shell takes part, so "&" in an
  // address has no special meaning.
  std::string command = browser, argument = address;
  char* arguments[] = {command.data(), argument.data(), nullptr};
  pid_t process = 0;
  if (int error = posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments, environ); error != 0) {
    return The<Log>().Warning(Format("{0} can't open {1}: {2}", browser, shown, std::strerror(error)));
  }
  // An ended child remains as a zombie until somebody waits for it. The thread does so without
  // holding up the caller.
  std::thread([process] { waitpid(process, nullptr, 0); }).detach();
}

}  // namespace engine
