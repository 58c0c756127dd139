#include <sys/prctl.h>
#include <sys/signalfd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <exception>

#include "engine/base/log.h"
#include "tools/server/content/content_server.h"
#include "tools/server/game/game_server.h"
#include "tools/server/options.h"

/// Ends this program with the one that started it, in whatever way that ends.
static void EndWithParent() {
  const pid_t parent = getppid();
  prctl(PR_SET_PDEATHSIG, SIGTERM);
  if (parent == 1 || getppid() != parent) raise(SIGTERM);
}

int main(int count, char** words) try {
  umask(077);  // other users of the machine can't read the accounts
  const server::Options options = server::Options::Read(count, words);
  if (options.help) return std::printf("%s%s", server::Options::kHelp, server::GameServer::kOrders), 0;

  // The standard output is for the answers to orders.
  engine::The<engine::Log>().SetSink(
      [](engine::LogLevel, const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); });

  sigset_t end;
  sigemptyset(&end);
  for (int signal : {SIGINT, SIGTERM}) sigaddset(&end, signal);
  pthread_sigmask(SIG_BLOCK, &end, nullptr);  // also in the threads of the servers
  if (options.ends_with_parent) EndWithParent();

  const engine::Descriptor ended(signalfd(-1, &end, SFD_CLOEXEC));

  server::GameServer game(options.sample, options.accounts, {options.login_port, options.game_port});
  const server::ContentServer content(options.sample, options.package, options.content_port, game.ports());
  std::printf("content %d\nlogin %d\ngame %d\n", content.port(), game.ports().login, game.ports().game);
  std::fflush(stdout);

  game.Run(ended.number());
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
