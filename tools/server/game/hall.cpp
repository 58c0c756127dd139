/*
 * Lets clients in by token and answers what they ask. A visit belongs to an account, not to a
 * link: it outlives a lost connection, and a client that comes back with the same token goes on
 * with it. OnPacket leads to Login or, once the link has a visit, to Answer. Tick moves the queue
 * and ends the visits whose clients stay away or fall too far behind.
 */
#include "tools/server/game/hall.h"

#include <algorithm>
#include <ctime>

#include "engine/base/log.h"
#include "engine/data/text_encoding.h"
#include "net/messages/ids.pb.h"
#include "net/messages/login.pb.h"
#include "net/messages/state.pb.h"
#include "net/packet/proto_serializer.h"
#include "state/player.h"
#include "tools/server/game/network.h"

namespace server {

using Packet::CreateRoleRep;
using Packet::EnterRoleRep;
using Packet::LogoutNtf;
using Packet::RemoveRoleRep;
using Packet::TokenLoginRep;
using pelm::ProtoSerializer;

void Hall::OnPacket(Link& link, const pelm::PacketData& packet) {
  const uint16_t request = packet._head._id;
  if (request == Packet::TOKEN_LOGIN_REQ) return Login(link, packet);
  if (!link.visit) return;  // clients have to log in first
  // This copy keeps the visit alive when a logout request takes it out of visits_.
  const std::shared_ptr<Visit> visit = visits_.at(link.visit->account);
  visit->Hear(packet._head);
  if (const int* code = manners_.Refusal(request)) {
    CreateRoleRep refusal;  // the code has the same place in all answers
    refusal.set_errcode(static_cast<CreateRoleRep::ErrorCode>(*code));
    // An answer's number is that of its request plus one.
    return visit->Say(static_cast<uint16_t>(request + 1), refusal);
  }
  Answer(*visit, request, packet._body);
}

// ---- The way in and out

void Hall::Login(Link& link, const pelm::PacketData& packet) {
  OnEnd(link);  // the visit that had this link goes on without one
  const auto request = ProtoSerializer::Deserialize<Packet::TokenLoginReq>(packet._body);
  const auto known = request ? visits_.find(request->token().accid()) : visits_.end();
  const std::shared_ptr<Visit> former = known == visits_.end() ? nullptr : known->second;
  // Going on with a visit takes the very token that began it; with another one for the same
  // account, only a first login works, and that replaces the visit.
  const bool is_theirs = former && former->ticket == request->token().signature();

  TokenLoginRep refusal;
  if (const int* code = manners_.Refusal(Packet::TOKEN_LOGIN_REQ))
    refusal.set_errcode(static_cast<TokenLoginRep::ErrorCode>(*code));
  else if (!request || !tickets_.IsGood(request->token()) || (!request->isfirst() && !is_theirs))
    refusal.set_errcode(TokenLoginRep::VERIFY_ERROR);
  if (refusal.errcode()) {
    // Both sides go on counting from where they are, if the next try is better.
    const uint16_t heard = is_theirs ? former->Heard() : packet._head._seq;
    return link.Send({{Packet::TOKEN_LOGIN_REP, packet._head._ack, heard}, refusal.SerializeAsString()},
                     manners_.delay);
  }

  if (!request->isfirst()) {
    // The old link may still look open when the client returns, so it is dropped before the new
    // one takes over.
    if (former->link) network_.Drop(*former->link);
    return former->GoOn(link, packet._head);
  }
  // former still holds the visit after End has erased it from the map.
  if (former) End(*former, LogoutNtf::LOGOUT_REPLACE);
  const auto visit = std::make_shared<Visit>(request->token(), accounts_, manners_);
  visits_[visit->account] = visit;
  // Begin comes before Queue, as it gives the visit the link over which Queue speaks.
  visit->Begin(link, packet._head);
  Queue(*visit, manners_.queue);
}

void Hall::Queue(Visit& visit, int place) {
  // The place is the number of ticks left to wait; 0 means that the player is in.
  visit.place = place;
  if (place == 0) return visit.Say(Packet::GAMEREADY_NTF, Packet::GameReadyNtf());
  Packet::QueueInfoSync queue;
  queue.set_waitnum(place);
  visit.Say(Packet::QUEUEINFO_SYNC, queue);
}

void Hall::Tick() {
  constexpr auto kPatience = std::chrono::minutes(10);
  accounts_.Save();
  // End erases from visits_, so the loop goes over a copy, whose pointers also keep the visits
  // alive.
  for (const auto& [account, visit] : std::map(visits_)) {
    // From place 3, three ticks lead over 2 and 1 to 0, when GameReadyNtf goes out; a queue set to
    // 0 skips the rest.
    if (visit->place > 0) Queue(*visit, manners_.queue == 0 ? 0 : visit->place - 1);
    const bool listens = !visit->IsTooFarBehind();
    if (!listens && visit->link) network_.Drop(*visit->link);  // a farewell would never arrive
    // Without a link, a visit waits ten minutes for its client to return.
    if (!listens || (!visit->link && Time::now() > visit->left + kPatience)) End(*visit, LogoutNtf::LOGOUT_UNKNOWN);
  }
}

void Hall::OnEnd(Link& link) {
  // The link's pointer is cleared first, so a second call does nothing.
  if (Visit* visit = std::exchange(link.visit, nullptr)) visit->Lose();
}

// The order matters: the world is told while the visit still has its role, and the notice is
// queued before Leave, after which the link closes once all is sent. The link must forget the
// visit, or it would point to one that is gone. The caller has to hold the visit, since the erase
// may drop the last other pointer to it.
void Hall::End(Visit& visit, int reason) {
  if (visit.role) world_.OnLeave(visit);
  LogoutNtf notice;
  notice.set_reason(static_cast<LogoutNtf::Reason>(reason));
  visit.Say(Packet::LOGOUT_NTF, notice);
  if (Link* link = std::exchange(visit.link, nullptr)) {
    link->Leave();
    link->visit = nullptr;
  }
  visits_.erase(visit.account);
}

void Hall::SendAway(int reason) {
  for (const auto& [account, visit] : std::map(visits_)) End(*visit, reason);
}

// ---- What clients ask

template <class Request>
static Request Read(const std::string& body) {
  // A body that can't be read becomes an empty request. For the role requests below that means a
  // refusal: the nickname is empty, or the id is 0, which no role gets.
  return ProtoSerializer::Deserialize<Request>(body).value_or(Request());
}

static Packet::ListRoleRep ListOf(const std::list<Role>& roles) {
  Packet::ListRoleRep list;
  for (const Role& role : roles) {
    auto* entry = list.add_rolelist();
    entry->set_id(role.id);
    entry->set_nickname(role.name);
    entry->set_role(role.profession);
  }
  return list;
}

// Requests without a case get no answer.
void Hall::Answer(Visit& visit, uint16_t request, const std::string& body) {
  switch (request) {
    case Packet::CLIENT_PING:
      return visit.Say(Packet::CLIENT_PING, Packet::ClientPing(), true);
    case Packet::QUEUEINFO_REQ:
      if (visit.place > 0) Queue(visit, visit.place);
      return;
    case Packet::LISTROLE_REQ:
      return visit.Say(Packet::LISTROLE_REP, ListOf(visit.Roles()));

    case Packet::CREATEROLE_REQ: {
      const auto wanted = Read<Packet::CreateRoleReq>(body);
      CreateRoleRep answer;
      // The limit is in bytes: 20 characters of three bytes each fit, 21 don't.
      if (wanted.nickname().empty() || wanted.nickname().size() > 60) {
        answer.set_errcode(CreateRoleRep::PARAM_ERROR);
      } else {
        Role role{.name = engine::ReplaceBadBytes(wanted.nickname()),
                  .profession = wanted.role(),
                  .created = static_cast<uint64_t>(std::time(nullptr)),
                  .values = {{pelm::PLAYER_VALUE_LEVEL, 1}}};
        const auto add = [&](Book& book) {
          // Accounts and roles share one counter, so their ids differ from each other, too.
          role.id = ++book.last_id;
          visit.RolesIn(book).push_back(role);
        };
        // The id is set while Change runs, so the answer is filled in only after it.
        const bool is_stored = engine::Guard("A new role", [&] { accounts_.Change(add); });
        if (!is_stored) {
          answer.set_errcode(CreateRoleRep::UNKNOWN_ERROR);
          return visit.Say(Packet::CREATEROLE_REP, answer);
        }
        answer.set_roleid(role.id);
        answer.set_nickname(role.name);
        answer.set_create_time(role.created);
      }
      return visit.Say(Packet::CREATEROLE_REP, answer);
    }

    case Packet::REMOVEROLE_REQ: {
      const uint64_t id = Read<Packet::RemoveRoleReq>(body).roleid();
      size_t removed = 0;
      // The role in play can't be removed: the count stays 0, and the answer is PARAM_ERROR.
      if (id != visit.role)
        accounts_.Change([&](Book& book) {
          removed = std::erase_if(visit.RolesIn(book), [id](const Role& role) { return role.id == id; });
        });
      RemoveRoleRep answer;
      if (removed == 0)
        answer.set_errcode(RemoveRoleRep::PARAM_ERROR);
      else
        answer.set_roleid(id);
      return visit.Say(Packet::REMOVEROLE_REP, answer);
    }

    case Packet::ENTERROLE_REQ: {
      // The iterator below points into this copy, so it has to last until Enter is done.
      const std::list<Role> roles = visit.Roles();
      const auto role = std::ranges::find(roles, Read<Packet::EnterRoleReq>(body).roleid(), &Role::id);
      if (role != roles.end() && visit.place == 0) {
        // Whoever switches roles first leaves the world with the old one. On success nothing is
        // said here; that is left to OnEnter.
        if (visit.role) world_.OnLeave(visit);
        visit.Enter(*role);
        return world_.OnEnter(visit);
      }
      EnterRoleRep refusal;
      refusal.set_errcode(EnterRoleRep::PARAM_ERROR);
      return visit.Say(Packet::ENTERROLE_REP, refusal);
    }

    case Packet::SCRIPTCALL_NTF:
      if (visit.role) world_.OnCall(visit, Read<Packet::ScriptCallNtf>(body).buff());
      return;
    case Packet::LOGOUT_REQ:
      return End(visit, LogoutNtf::LOGOUT_ACTIVE);
  }
}

}  // namespace server
