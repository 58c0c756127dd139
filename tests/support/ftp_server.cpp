/*
 * Speaks enough FTP for a client to store and fetch files that are kept in a map. Each control
 * connection has its own folder and data port, while files and the list of commands are shared
 * between threads under one mutex.
 */
#include "tests/support/ftp_server.h"

#include <optional>
#include <utility>

namespace tests {

FtpServer::FtpServer() : server_([this](Connection& connection) { Serve(connection); }) {}

std::string FtpServer::Url(const std::string& path) const {
  return "ftp://127.0.0.1:" + std::to_string(server_.port()) + path;
}

void FtpServer::Put(const std::string& path, std::string bytes) {
  std::lock_guard lock(mutex_);
  files_[path] = std::move(bytes);
}

std::string FtpServer::File(const std::string& path) const {
  std::lock_guard lock(mutex_);
  auto file = files_.find(path);
  return file == files_.end() ? "" : file->second;
}

std::vector<std::string> FtpServer::Commands() const {
  std::lock_guard lock(mutex_);
  return commands_;
}

void FtpServer::Serve(Connection& connection) {
  std::string folder;
  std::optional<Port> data;
  connection.Send("220 Welcome\r\n");
  for (std::string line; !(line = connection.ReadLine()).empty();) {
    std::string command = line.substr(0, line.find(' '));
    // Without an argument min keeps the start inside the line: for "PWD" it is 3, where 4 would
    // make substr throw.
    std::string argument = line.substr(std::min(command.size() + 1, line.size()));
    {
      std::lock_guard lock(mutex_);
      commands_.push_back(line);
    }
    auto answer = [&](const std::string& text) { connection.Send(text + "\r\n"); };

    if (command == "USER") {
      answer("331 And the password?");
    } else if (command == "PASS") {
      answer("230 Come in");
    } else if (command == "PWD") {
      answer("257 \"/\"");
    } else if (command == "CWD") {
      // Steps add up: after CWD a and CWD b, STOR c writes "/a/b/c".
      folder += "/" + argument;
      answer("250 There");
    } else if (command == "TYPE") {
      answer("200 As you like");
    } else if (command == "EPSV") {
      // STOR and RETR accept their connection on this port, so EPSV has to come before each of
      // them. A second EPSV closes the port of the first.
      data.emplace();
      answer("229 Here (|||" + std::to_string(data->number()) + "|)");
    } else if (command == "STOR") {
      answer("150 Send it");
      // ReadAll returns when the client ends the data connection, which is how FTP marks the end
      // of a file here.
      Put(folder + "/" + argument, Connection(data->Accept()).ReadAll());
      answer("226 Stored");
    } else if (command == "RETR" && !File(folder + "/" + argument).empty()) {
      answer("150 Here it comes");
      Connection(data->Accept()).Send(File(folder + "/" + argument));
      answer("226 Sent");
    } else {
      answer("502 Not here");
    }
  }
}

}  // namespace tests
