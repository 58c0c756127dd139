#pragma once

#include <map>
#include <memory>

#include "tools/server/game/tickets.h"
#include "tools/server/game/visit.h"
#include "tools/server/game/world.h"

namespace server {

class Network;

/// The game server: lets accounts in, and their roles into the world.
class Hall {
 public:
  Hall(Accounts& accounts, const Tickets& tickets, const Manners& manners, Network& network, World& world)
      : accounts_(accounts), tickets_(tickets), manners_(manners), network_(network), world_(world) {}

  void OnPacket(Link& link, const pelm::PacketData& packet);
  void OnEnd(Link& link);
  void Tick();                // once a second: the queue moves on
  void SendAway(int reason);  // everybody

 private:
  void Login(Link& link, const pelm::PacketData& packet);
  void Answer(Visit& visit, uint16_t request, const std::string& body);
  void Queue(Visit& visit, int place);
  void End(Visit& visit, int reason);

  Accounts& accounts_;
  const Tickets& tickets_;
  const Manners& manners_;
  Network& network_;
  World& world_;
  std::map<uint64_t, std::shared_ptr<Visit>> visits_;  // by account
};

}  // namespace server
