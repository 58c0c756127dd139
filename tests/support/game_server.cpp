/*
 * Runs the server program as a child process and talks to it through two pipes, one to its
 * standard input and one from its standard output. The constructor returns when all three ports
 * are known; the destructor ends the process and removes the accounts.
 */
#include "tests/support/game_server.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <stdexcept>

#include "engine/device/files.h"
#include "gtest/gtest.h"
#include "tests/support/places.h"

extern char** environ;

namespace tests {

GameServer::GameServer(const std::string& package)
    : accounts(testing::TempDir() + "server-test-" + std::to_string(getpid()) + "/accounts.json") {
  int orders[2], answers[2];
  // Closed on exec, so the child keeps only the copies that dup2 makes at 0 and 1.
  if (pipe2(orders, O_CLOEXEC) || pipe2(answers, O_CLOEXEC)) throw std::runtime_error("No pipes for a server");
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_adddup2(&files, orders[0], 0);
  posix_spawn_file_actions_adddup2(&files, answers[1], 1);
  const std::string program = Places::Program("server");
  const char* words[] = {
      program.c_str(),  "--content-port", "0",         "--login-port",  "0",           "--game-port", "0", "--accounts",
      accounts.c_str(), "--with-parent",  "--package", package.c_str(), Places::Sample().c_str(), nullptr};
  const int error = posix_spawn(&process_, program.c_str(), &files, nullptr, const_cast<char**>(words), environ);
  posix_spawn_file_actions_destroy(&files);
  // The child's ends must be closed here: with answers[1] still open, ReadLine would wait forever
  // after the server's death instead of meeting EOF.
  close(orders[0]);
  close(answers[1]);
  orders_ = fdopen(orders[1], "w");
  answers_ = fdopen(answers[0], "r");
  if (error) throw std::runtime_error("The server can't be started");
  for (int* port : {&content_port, &login_port, &game_port}) {
    // The ports come in the order of this loop; the word before the number isn't checked.
    const std::string line = ReadLine();  // "login 7000"
    *port = std::stoi(line.substr(line.find(' ')));
  }
}

GameServer::~GameServer() {
  kill(process_, SIGTERM);
  std::fclose(orders_);
  std::fclose(answers_);
  int result = 0;
  waitpid(process_, &result, 0);
  // The status is 0 only after an exit with code 0, so a server that SIGTERM simply kills fails
  // the test.
  EXPECT_EQ(result, 0) << "the server didn't end well";
  EXPECT_EQ(engine::DeleteFolder(accounts.substr(0, accounts.rfind('/'))), "");
}

std::string GameServer::ReadLine() {
  std::string line;
  for (int letter; (letter = std::fgetc(answers_)) != '\n'; line += static_cast<char>(letter)) {
    if (letter == EOF) throw std::runtime_error("The server has ended");
  }
  return line;
}

std::string GameServer::Tell(const std::string& order) {
  std::fputs((order + "\n").c_str(), orders_);
  std::fflush(orders_);
  std::string answer;
  // Lines are joined without breaks: "a", "b", "ok" gives "ab".
  for (std::string line; (line = ReadLine()) != "ok"; answer += line) {
    if (line.starts_with("error: ")) throw std::runtime_error(line);
  }
  return answer;
}

}  // namespace tests
