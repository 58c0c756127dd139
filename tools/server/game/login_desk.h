#pragma once

#include "tools/server/game/accounts.h"
#include "tools/server/game/link.h"
#include "tools/server/game/manners.h"
#include "tools/server/game/tickets.h"

namespace server {

/// The login server: checks names and passwords, and issues tickets for the game server.
class LoginDesk {
 public:
  LoginDesk(Accounts& accounts, const Tickets& tickets, const Manners& manners)
      : accounts_(accounts), tickets_(tickets), manners_(manners) {}

  void OnPacket(Link& link, const pelm::PacketData& packet);

 private:
  Packet::LoginRep Login(const Packet::LoginReq& request);
  Packet::LoginActivateRep::ErrorCode Activate(const Packet::LoginActivateReq& request);

  Accounts& accounts_;
  const Tickets& tickets_;
  const Manners& manners_;
  std::string latest_newcomer_;  // with a code, players from the platform's service don't say who they are
};

}  // namespace server
