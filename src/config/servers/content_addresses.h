#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace pelm {

/// The addresses of the content servers, as packages write them: "https://one.example/;https://two.example/game/".
///
/// The name of a file follows an address as it is, so that each needs a "/" at its end. One that is only a host gets it
/// here.
std::vector<std::string> ReadContentAddresses(std::string_view list);

/// What is wrong with an address, for the people who run the servers: a sentence each.
std::vector<std::string> ProblemsOfAddress(const std::string& address);
void WarnOfProblems(const std::string& address);  // writes them into the log

}  // namespace pelm
