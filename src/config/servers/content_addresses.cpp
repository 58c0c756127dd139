#include "config/servers/content_addresses.h"

#include "engine/base/log.h"
#include "engine/base/text.h"

namespace pelm {

static constexpr std::string_view kAfterScheme = "://";

static size_t BeginOfHost(std::string_view address) {
  const size_t scheme = address.find(kAfterScheme);
  return scheme == address.npos ? address.size() : scheme + kAfterScheme.size();
}

std::vector<std::string> ReadContentAddresses(std::string_view list) {
  std::vector<std::string> addresses;
  for (const std::string_view piece : engine::Split(list, ';')) {
    std::string& address = addresses.emplace_back(engine::Trim(piece));
    const size_t host = BeginOfHost(address);
    if (host < address.size() && address.find('/', host) == address.npos) address += '/';
  }
  return addresses;
}

static bool IsThisMachine(std::string_view host) {
  return host.starts_with("127.") || host.starts_with("localhost") || host.starts_with("[::1]");
}

std::vector<std::string> ProblemsOfAddress(const std::string& address) {
  std::vector<std::string> problems;
  if (!address.empty() && !address.ends_with('/'))
    problems.push_back(address + " has no \"/\" at its end, so that package.json is looked for at " + address +
                       "package.json");
  if (address.starts_with("http://") && !IsThisMachine(address.substr(BeginOfHost(address))))
    problems.push_back(address + " isn't encrypted: whoever stands between the players and this server can give them " +
                       "other scripts. Use https");
  return problems;
}

void WarnOfProblems(const std::string& address) {
  for (const std::string& problem : ProblemsOfAddress(address)) engine::The<engine::Log>().Warning(problem);
}

}  // namespace pelm
