/*
 * Splits a text of content servers at ";" into addresses that file names can follow, and puts what
 * is still wrong with an address into sentences for the log. ReadContentAddresses itself reports
 * nothing; WarnOfProblems does, for one address at a time.
 */
#include "config/servers/content_addresses.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/net/http.h"

namespace pelm {

std::vector<std::string> ReadContentAddresses(std::string_view list) {
  std::vector<std::string> addresses;
  for (const std::string_view piece : engine::Split(list, ';')) {
    std::string& address = addresses.emplace_back(engine::Trim(piece));
    const size_t scheme = address.find("://");
    // The search starts behind "://": after a scheme of five letters that is found at 5, so a "/"
    // counts from 8 on. An address with a path but no "/" at its end stays as it is, and
    // ProblemsOfAddress reports it.
    if (scheme != address.npos && address.find('/', scheme + 3) == address.npos) address += '/';
  }
  return addresses;
}

std::vector<std::string> ProblemsOfAddress(const std::string& address) {
  std::vector<std::string> problems;
  if (!address.empty() && !address.ends_with('/'))
    problems.push_back(address + " has no \"/\" at its end, so that package.json is looked for at " + address +
                       "package.json");
  if (address.starts_with("http://") && !engine::IsOnThisMachine(address))
    problems.push_back(address + " isn't encrypted: whoever stands between the players and this server can give them " +
                       "other scripts. Use https");
  return problems;
}

void WarnOfProblems(const std::string& address) {
  for (const std::string& problem : ProblemsOfAddress(address)) engine::The<engine::Log>().Warning(problem);
}

}  // namespace pelm
