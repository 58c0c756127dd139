#pragma once

#include "engine/type/object.h"
#include "net/messages/login.pb.h"
#include "net/packet_ledger.h"
#include "tools/server/game/accounts.h"
#include "tools/server/game/link.h"
#include "tools/server/game/manners.h"

namespace google::protobuf {
class Message;
}

namespace server {

/// An account on the game server, from its login to its logout. It goes on while a connection has dropped: what is said
/// then waits for the next one. The world's scripts see it as Player.
class Visit : public engine::SharedObject {
 public:
  Visit(const Packet::Token& ticket, Accounts& accounts, const Manners& manners)
      : account(ticket.accid()),
        ticket(ticket.signature()),
        name_(ticket.accname()),
        zone_(ticket.zone()),
        accounts_(accounts),
        manners_(manners) {}

  const uint64_t account;    // by its id
  const std::string ticket;  // the signature of the one that began the visit; only this one leads back to it
  uint64_t role = 0;         // in the game, by its id; 0 before
  int place = 0;             // in the queue; 0 once it may play
  Link* link = nullptr;
  Time::time_point left;  // when it lost its link

  // ---- The connection
  void Begin(Link& link, const pelm::PacketHead& login);
  /// Says again what the client hasn't got, after the answer to its login.
  void GoOn(Link& link, const pelm::PacketHead& login);
  void Hear(const pelm::PacketHead& head);   // of a packet that is about to be carried out
  uint16_t Heard() const { return heard_; }  // the latest one
  void Lose();
  bool IsTooFarBehind() const;  // the client doesn't listen, and what it has to hear takes ever more memory

  void Say(uint16_t id, const google::protobuf::Message& message, bool may_be_lost = false);

  // ---- The roles of this account in its zone
  std::list<Role>& RolesIn(Book& book) const;
  std::list<Role> Roles() const;

  // ---- The role in the game
  void Enter(const Role& role);
  int64_t GetValue(uint32_t key) const;
  void SetValue(uint32_t key, int64_t value);
  int64_t GetVar(uint32_t kind, uint32_t id) const;
  void SetVar(uint32_t kind, uint32_t id, int64_t value);
  void CallScript(const std::string& bytes);  // of the client

  static void Describe(engine::TypeOf<Visit>& type);

 private:
  Role& RoleIn(Account& self) const;  // throws if another server has removed it
  Role Now() const;

  const std::string name_;  // of the account
  const int zone_;
  Accounts& accounts_;
  const Manners& manners_;
  pelm::PacketLedger ledger_{[this](const pelm::PacketData& packet) {
    if (link) link->Send(packet, manners_.delay);
  }};
  uint16_t heard_ = 0;
};

}  // namespace server
