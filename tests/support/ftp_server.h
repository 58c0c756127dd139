#pragma once

#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "tests/support/loopback.h"

namespace tests {

/// An FTP server on the loopback address that lets everybody in and can't encrypt.
class FtpServer {
 public:
  FtpServer();

  std::string Url(const std::string& path) const;
  void Put(const std::string& path, std::string bytes);
  /// A file as it was put or stored; empty if there is no such file.
  std::string File(const std::string& path) const;
  /// What the client said, in order: "USER name".
  std::vector<std::string> Commands() const;

 private:
  void Serve(Connection& connection);

  mutable std::mutex mutex_;
  std::map<std::string, std::string> files_;
  std::vector<std::string> commands_;
  LoopbackServer server_;  // the last member: its threads use the others
};

}  // namespace tests
