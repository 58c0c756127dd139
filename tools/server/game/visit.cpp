/*
 * Carries an account's messages through a ledger that outlives single connections, and reads and
 * changes its roles. Say gives each message to the ledger, whose callback sends it if there is a
 * link. Begin takes the first link, Lose lets go of it and GoOn takes the next. Role data isn't
 * kept here: getters read it from the accounts each time, and setters change it there before they
 * tell the client. They work on the role that Enter has set.
 */
#include "tools/server/game/visit.h"

#include <algorithm>
#include <ctime>
#include <stdexcept>

#include "engine/type/type_of.h"
#include "net/messages/ids.pb.h"
#include "net/messages/login.pb.h"
#include "net/messages/state.pb.h"

namespace server {

// ---- The connection

void Visit::Begin(Link& new_link, const pelm::PacketHead& login) {
  // Set before anything is said, as the ledger's callback sends nothing without a link.
  link = &new_link;
  link->visit = this;
  Hear(login);
  Say(Packet::TOKEN_LOGIN_REP, Packet::TokenLoginRep());
}

void Visit::GoOn(Link& new_link, const pelm::PacketHead& login) {
  link = &new_link;
  link->visit = this;
  ledger_.AwaitTheirCount();
  // Made of the login's own id and acknowledgement, but with the last sequence number heard before
  // it; so heard_ stays as it was, unlike in Hear.
  ledger_.OnReceived({login._id, heard_, login._ack});  // the client doesn't count this login
  // May be lost, and comes before SendAgain, so the client gets the answer to its login ahead of
  // what it missed.
  Say(Packet::TOKEN_LOGIN_REP, Packet::TokenLoginRep(), true);
  ledger_.SendAgain();
}

void Visit::Hear(const pelm::PacketHead& head) {
  heard_ = head._seq;
  ledger_.OnReceived(head);
}

void Visit::Lose() {
  // From now on Say still reaches the ledger, but the callback sends nothing until GoOn sets a new
  // link.
  link = nullptr;
  left = Time::now();
  ledger_.HoldBack();
}

bool Visit::IsTooFarBehind() const {
  constexpr size_t kMost = 32 << 20;  // bytes
  return ledger_.Size() > kMost;
}

void Visit::Say(uint16_t id, const google::protobuf::Message& message, bool may_be_lost) {
  // The ledger's flag has the opposite sense: by default, may_be_lost is false and it gets true.
  ledger_.Send(id, message.SerializeAsString(), !may_be_lost);
}

// ---- The roles

std::list<Role>& Visit::RolesIn(Book& book) const { return book.accounts.at(name_).roles[zone_]; }

std::list<Role> Visit::Roles() const {
  Book book = accounts_.Read();
  return std::move(RolesIn(book));
}

// The reference points into the account that was passed in and lives no longer than that. Setters
// therefore call this inside ChangeAccount, and Now returns a copy.
Role& Visit::RoleIn(Account& self) const {
  std::list<Role>& roles = self.roles[zone_];
  const auto found = std::ranges::find(roles, role, &Role::id);
  if (found == roles.end()) throw std::runtime_error("there is no role " + std::to_string(role) + " any more");
  return *found;
}

Role Visit::Now() const {
  Book book = accounts_.Read();
  return RoleIn(book.accounts.at(name_));
}

static Packet::ServerTimeSync TimeNow() {
  using std::chrono::milliseconds;
  const auto now = std::chrono::system_clock::now();
  const std::time_t seconds = std::chrono::system_clock::to_time_t(now);
  std::tm local{};
  localtime_r(&seconds, &local);
  Packet::ServerTimeSync time;
  time.set_time(std::chrono::duration_cast<milliseconds>(now.time_since_epoch()).count());
  // tm_gmtoff is in seconds, the time in milliseconds: two hours east of UTC, 7200 * 1000 =
  // 7,200,000 are added.
  time.set_local_time(time.time() + local.tm_gmtoff * 1000);
  return time;
}

// Sends the clock, the role's data, its values and its vars, and the answer to the request last,
// so the client has the whole state when it reads that it has entered. The role's id is stored
// first, which lets the getters and setters find it.
void Visit::Enter(const Role& entered) {
  role = entered.id;
  Say(Packet::SERVERTIME_SYNC, TimeNow());

  Packet::PlayerBaseInfoSync info;
  info.set_id(entered.id);
  info.set_role(static_cast<uint32_t>(entered.profession));
  info.set_nickname(entered.name);
  info.set_createtime(entered.created);
  Say(Packet::PLAYER_BASEINFO_SYNC, info);

  Packet::PlayerValuesSync values;
  values.set_source(-1);  // they haven't changed
  for (const auto& [key, value] : entered.values) {
    auto* entry = values.add_values();
    entry->set_key(key);
    entry->set_value(value);
  }
  Say(Packet::PLAYER_VALUES_SYNC, values);

  Packet::PlayerVarsSync vars;
  for (const auto& [key, value] : entered.vars) {
    auto* entry = vars.add_vars();
    entry->set_key(key);
    entry->set_value(value);
  }
  Say(Packet::PLAYER_VARS_SYNC, vars);
  Say(Packet::ENTERROLE_REP, Packet::EnterRoleRep());
}

// A key that was never set reads as 0, so scripts can't tell it from a stored 0. GetVar does the
// same.
int64_t Visit::GetValue(uint32_t key) const {
  const Role now = Now();
  const auto value = now.values.find(key);
  return value == now.values.end() ? 0 : value->second;
}

void Visit::SetValue(uint32_t key, int64_t value) {
  // Looks the role up again within the change, instead of writing back an older copy that could
  // undo other changes.
  accounts_.ChangeAccount(name_, [&](Account& self) { RoleIn(self).values[key] = value; });
  Packet::PlayerValuesSync sync;
  auto* entry = sync.add_values();
  entry->set_key(key);
  entry->set_value(value);
  Say(Packet::PLAYER_VALUES_SYNC, sync);
}

// The kind takes the upper 32 bits and the id the lower: kind 2 and id 5 give 2 * 2^32 + 5 =
// 8,589,934,597. The kind is widened first, as a 32-bit number can't be shifted by 32.
static uint64_t KeyOf(uint32_t kind, uint32_t id) { return uint64_t{kind} << 32 | id; }

int64_t Visit::GetVar(uint32_t kind, uint32_t id) const {
  const Role now = Now();
  const auto var = now.vars.find(KeyOf(kind, id));
  return var == now.vars.end() ? 0 : var->second;
}

void Visit::SetVar(uint32_t kind, uint32_t id, int64_t value) {
  const uint64_t key = KeyOf(kind, id);
  accounts_.ChangeAccount(name_, [&](Account& self) { RoleIn(self).vars[key] = value; });
  Packet::PlayerVarsSync sync;
  auto* entry = sync.add_vars();
  entry->set_key(key);
  entry->set_value(value);
  Say(Packet::PLAYER_VARS_SYNC, sync);
}

void Visit::CallScript(const std::string& bytes) {
  Packet::ScriptCallNtf call;
  call.set_buff(bytes);
  Say(Packet::SCRIPTCALL_NTF, call);
}

// Id is that of the role, not of the account, and 0 before Enter. Name and Profession read the
// accounts at each access, so they need a role that has entered.
void Visit::Describe(engine::TypeOf<Visit>& type) {
  type.Name("Player")
      .ForScripts()
      .Computed("Id", [](const Visit& self) { return self.role; })
      .Computed("Name", [](const Visit& self) { return self.Now().name; })
      .Computed("Profession", [](const Visit& self) { return self.Now().profession; })
      .Method<&Visit::GetValue>()
      .Method<&Visit::SetValue>()
      .Method<&Visit::GetVar>()
      .Method<&Visit::SetVar>()
      .Method("Call", &Visit::CallScript);
}

}  // namespace server
