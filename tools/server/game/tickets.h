#pragma once

#include <array>

#include "net/messages/login.pb.h"

namespace server {

/// Tickets that lead from the login server to the game server. Only this program can make them, and no two are alike.
class Tickets {
 public:
  Tickets();
  void Sign(Packet::Token& ticket) const;
  bool IsGood(const Packet::Token& ticket) const;  // and hasn't expired

 private:
  std::string Signature(Packet::Token ticket, const std::string& salt) const;
  std::array<unsigned char, 32> secret_;
};

}  // namespace server
