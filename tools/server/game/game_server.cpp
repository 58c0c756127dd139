/*
 * Runs the login server and the game server in one loop. Both ports share one network, and a
 * packet goes to the desk or to the hall by the port its link came to. Run turns between the
 * network, the orders from the standard input and a tick each second for the hall. Several orders
 * just set manners_, which desk and hall consult when they answer.
 */
#include "tools/server/game/game_server.h"

#include <unistd.h>

#include <iostream>
#include <stdexcept>

#include "engine/control/words.h"
#include "engine/data/base64.h"
#include "engine/data/json.h"
#include "engine/device/files.h"
#include "net/messages/ids.pb.h"

namespace server {

const char* const GameServer::kOrders = R"(
  refuse LOGIN_REP 2    answers with a code: this one says that every password is wrong. Code 0 ends it
  queue 3               lets new players wait behind so many others; 0 lets all in
  activation on         wants a code from new accounts; "off" doesn't
  code SPRING           makes such a code
  silent on             hears nothing and says nothing; "off" does
  slow 0.5              says everything so many seconds later
  drop                  ends all connections without a word
  logout 1              sends all players away, for a reason: 1 is the server's will, 3 its end
  run return 1 + 2      runs a line of script in the world
)";

static std::string ReadKey(const std::string& sample) {
  const std::string path = sample + "/package/resources/ClientConfig.json";
  const auto key = engine::FromBase64(engine::ParseJson(engine::Must(engine::ReadFile(path))).value("NetKey", ""));
  // A missing NetKey reads as an empty one and ends here too.
  if (!key || key->empty()) throw std::runtime_error(path + " has no NetKey for the connection");
  return *key;
}

// ports_ is declared last, so network_ is ready when it opens the ports. The callbacks keep
// `this`, so the object must stay where it is.
GameServer::GameServer(const std::string& sample, const std::string& accounts, GamePorts ports)
    : accounts_(accounts),
      network_(ReadKey(sample)),
      world_(sample),
      desk_(accounts_, tickets_, manners_),
      hall_(accounts_, tickets_, manners_, network_, world_),
      ports_{network_.Open(ports.login), network_.Open(ports.game)} {
  network_.on_end = [this](Link& link) { hall_.OnEnd(link); };
  network_.on_packet = [this](Link& link, const pelm::PacketData& packet) {
    if (manners_.is_silent) return;
    if (link.port() == ports_.login)
      desk_.OnPacket(link, packet);
    else
      hall_.OnPacket(link, packet);
  };
}

void GameServer::Run(int end) {
  constexpr auto kTick = std::chrono::seconds(1);
  std::vector<int> files{end, STDIN_FILENO};
  std::string orders;
  for (auto tick = Time::now() + kTick;;) {
    const int file = network_.Step(files, tick);
    if (file == end) return accounts_.Save();
    if (file == STDIN_FILENO) {
      char bytes[4096];
      const ssize_t count = read(file, bytes, sizeof bytes);
      // At its end the input would count as readable again and again, so it is taken off the list,
      // where it is the last entry.
      if (count <= 0) files.pop_back();  // nobody will give orders
      orders.append(bytes, std::max<ssize_t>(count, 0));
      // A read can end inside a line; the rest stays in orders until its line break comes.
      for (size_t length; (length = orders.find('\n')) != orders.npos; orders.erase(0, length + 1))
        Answer(orders.substr(0, length));
    }
    if (Time::now() < tick) continue;
    // Adding to the old time, not to now, keeps the pace: after a delay of 3 seconds the missed
    // ticks follow one after another.
    tick += kTick;
    hall_.Tick();
  }
}

void GameServer::Answer(const std::string& order) try {
  const engine::Words words(order);
  if (words.Count() == 0) return;
  const std::string answer = Obey(words);
  // endl flushes, so a program that waits for "ok" gets it at once.
  std::cout << (answer.empty() ? "" : answer + "\n") << "ok" << std::endl;
} catch (const std::exception& error) {
  std::cout << "error: " << error.what() << std::endl;
}

std::string GameServer::Obey(const engine::Words& words) {
  const std::string& order = words[0];
  const auto number = [&](size_t index) { return static_cast<int>(words.Number(index)); };
  if (order == "refuse") {
    Packet::ID id;
    if (!Packet::ID_Parse(words[1], &id)) throw std::runtime_error("there is no message " + words[1]);
    manners_.refusals.erase(static_cast<uint16_t>(id));
    if (number(2) != 0) manners_.refusals[static_cast<uint16_t>(id)] = number(2);
  } else if (order == "queue") {
    manners_.queue = number(1);
    // Those who already wait move on at once: after "queue 0" they are let in without waiting for
    // the next tick, after another number they gain one place.
    hall_.Tick();
  } else if (order == "activation") {
    manners_.needs_code = words[1] == "on";
  } else if (order == "code") {
    // This also sets a used code back to unused.
    accounts_.Change([&](Book& book) { book.codes[words[1]] = false; });
  } else if (order == "silent") {
    manners_.is_silent = words[1] == "on";
  } else if (order == "slow") {
    // "slow 0.5" gives 500 ms.
    manners_.delay = std::chrono::milliseconds(static_cast<int>(words.Number(1) * 1000));
  } else if (order == "drop") {
    for (Link& link : network_.links) network_.Drop(link);
  } else if (order == "logout") {
    hall_.SendAway(number(1));
  } else if (order == "run") {
    return world_.Run(words.From(1));
  } else if (order == "help") {
    return kOrders;
  } else {
    throw std::runtime_error("there is no order \"" + order + "\"; \"help\" shows those there are");
  }
  return "";
}

}  // namespace server
