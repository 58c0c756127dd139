/*
 * Checks the client's network code and the real test server against each other, without a screen.
 * The fixture logs in, carries the ticket from the login port to the game port, makes a role and
 * enters with it; the handlers put the server's words into one global record, which the tests wait
 * on. Small scripts run on the server make it echo, count or flood. On that footing the tests drop
 * connections, refuse logins, block the disk and send noise, then compare what arrived or was
 * stored with what was sent. Several clients share the record, and EnterTheGame wipes it.
 */
#include "tests/support/game_server.h"

#include <gmock/gmock.h>

#include <ctime>
#include <fstream>

#include "config/client/client.h"
#include "engine/base/random.h"
#include "engine/data/base64.h"
#include "engine/data/json.h"
#include "net/message_manager.h"
#include "net/messages/ids.pb.h"
#include "net/messages/login.pb.h"
#include "net/messages/state.pb.h"
#include "net/net.h"
#include "net/packet/frame.h"
#include "net/packet/packet_data.h"
#include "tests/support/places.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::Net;
using pelm::Outcome;

/// What the server has said.
struct Heard {
  // Its token is the ticket for the game server, both for the first visit and for coming back.
  std::optional<Packet::LoginRep> login;
  // Tells that an answer has come, which is_accepted cannot, as it keeps its value from the time
  // before.
  int token_logins = 0;  // also refused ones
  bool is_accepted = false;
  bool is_ready = false;
  // Stays 0 until a role has been made, which is what EnterTheGame waits for.
  uint64_t role = 0;
  bool is_role_refused = false;
  bool is_in_game = false;
  std::vector<std::string> calls;
} heard;

/// A client without a screen that speaks to the real server.
class OverTheNetwork : public tests::World {
 protected:
  OverTheNetwork() {
    const auto config = engine::ReadFile(tests::Places::Sample() + "/package/resources/ClientConfig.json");
    pelm::Client::Client_Config().NetKey = engine::ParseJson(config.bytes).at("NetKey").get<std::string>();
    auto& messages = pelm::MessageManager::Instance();
    // The plus turns the lambda into a plain function pointer. Such a lambda can capture nothing,
    // which is why the handlers write to a global.
    messages.Handle(
        Packet::LOGIN_REP, +[](const Packet::LoginRep& answer) { heard.login = answer; });
    messages.Handle(
        Packet::TOKEN_LOGIN_REP, +[](const Packet::TokenLoginRep& answer) {
          ++heard.token_logins;
          heard.is_accepted = answer.errcode() == Packet::TokenLoginRep::SUCCESS;
        });
    messages.Handle(
        Packet::GAMEREADY_NTF, +[](const Packet::GameReadyNtf&) { heard.is_ready = true; });
    messages.Handle(
        Packet::CREATEROLE_REP, +[](const Packet::CreateRoleRep& role) {
          heard.is_role_refused = role.errcode() != Packet::CreateRoleRep::SUCCESS;
          if (!heard.is_role_refused) heard.role = role.roleid();
        });
    messages.Handle(
        Packet::ENTERROLE_REP, +[](const Packet::EnterRoleRep&) { heard.is_in_game = true; });
    messages.Handle(
        Packet::SCRIPTCALL_NTF, +[](const Packet::ScriptCallNtf& call) { heard.calls.push_back(call.buff()); });
  }

  void Connect(Net& net, engine::Routine attempt) {
    The<engine::Routines>().Start(std::move(attempt));
    WaitUntil([&] { return net.Connected(); });
  }

  static void ShowTicket(Net& net, const Packet::Token& ticket, bool is_first) {
    Packet::TokenLoginReq request;
    *request.mutable_token() = ticket;
    request.set_isfirst(is_first);
    net.Send(Packet::TOKEN_LOGIN_REQ, request, false);
  }

  // Connects, shows the ticket and reports what the server said. The ticket is taken by value
  // because the routine sleeps in between, and a reference might not live that long.
  static engine::RoutineOf<Outcome> ShowTicketAgain(Net& net, Packet::Token ticket) {
    co_await net.Connect();
    // Must be read before the ticket is sent, so that the answer is sure to raise the count above
    // it.
    const int before = heard.token_logins;
    ShowTicket(net, ticket, false);
    co_await engine::Until([&] { return heard.token_logins > before || !net.Connected(); });
    // The count is unchanged, so the connection went before an answer came. An answer that came
    // just before a drop still counts as one.
    if (heard.token_logins == before) co_return Outcome::Unreachable;
    co_return heard.is_accepted ? Outcome::Accepted : Outcome::Refused;
  }
  static engine::Routine ComeBack(Net& net, Packet::Token ticket, std::optional<Outcome>& outcome) {
    outcome = co_await net.ComeBack(ShowTicketAgain(net, std::move(ticket)));
  }
  Outcome ComeBack(Net& net, const Packet::Token& ticket) {
    std::optional<Outcome> outcome;
    // The client has to notice the drop first, as an attempt begun earlier would meet the old
    // connection. The local outcome must outlive the routine that writes to it, hence the wait for
    // it below.
    WaitUntil([&] { return !net.Connected(); });
    The<engine::Routines>().Start(ComeBack(net, ticket, outcome));
    WaitUntil([&] { return outcome.has_value(); });
    return *outcome;
  }
  Outcome ComeBack() { return ComeBack(net, heard.login->token()); }

  void EnterTheGame(Net& net, const std::string& name) { EnterTheGame(net, name, server); }
  void EnterTheGame(Net& net, const std::string& name, const tests::GameServer& server) {
    // Forgets the previous client's ticket and role, on which the waits below would otherwise end
    // at once. A test that still needs an old ticket must copy it before.
    heard = Heard();
    Connect(net, net.Open("127.0.0.1", server.login_port));
    Packet::LoginReq login;
    login.set_account(name);
    login.set_password("secret");
    // Serves new and known names alike: one test enters twice as Ada this way.
    login.set_mode(Packet::LoginReq::MODE_LOGIN_REGISTER);
    net.Send(Packet::LOGIN_REQ, login, false);
    WaitUntil([] { return heard.login.has_value(); });
    ASSERT_EQ(heard.login->errcode(), Packet::LoginRep::SUCCESS);

    BeginVisit(net, server);
    CreateRole(net, name);
    WaitUntil([] { return heard.role != 0; });
    EnterWithRole(net);
  }
  void BeginVisit(Net& net, const tests::GameServer& server) {
    // Also called for a second visit, when the flag is still set from the first.
    heard.is_ready = false;
    Connect(net, net.Open("127.0.0.1", server.game_port));
    ShowTicket(net, heard.login->token(), true);
    WaitUntil([] { return heard.is_ready; });
  }
  static void CreateRole(Net& net, const std::string& name) {
    Packet::CreateRoleReq role;
    role.set_nickname(name);
    net.Send(Packet::CREATEROLE_REQ, role, true);
  }
  void EnterWithRole(Net& net) {
    heard.is_in_game = false;
    heard.calls.clear();
    Packet::EnterRoleReq entry;
    entry.set_roleid(heard.role);
    net.Send(Packet::ENTERROLE_REQ, entry, true);
    // The arrival is itself a call, so there is at least one entry on return. Tests either clear
    // it or count it in.
    WaitUntil([] { return heard.is_in_game && !heard.calls.empty(); });  // the last is that somebody has arrived
  }

  void Call(const std::string& bytes) {
    Packet::ScriptCallNtf call;
    call.set_buff(bytes);
    // The last argument marks a request that is kept until the server confirms it. It may
    // therefore be made while there is no connection, unlike the login messages, which pass false.
    net.Send(Packet::SCRIPTCALL_NTF, call, true);
  }

  tests::GameServer server;
  Net& net = Net::Instance();
};

TEST_F(OverTheNetwork, NoRequestAndNoAnswerIsLostOrDoubledByAThousandDroppedConnections) {
  EnterTheGame(net, "Ada");
  // The server counts the calls and expects each to carry its own number. If 2 came twice, the
  // count would be 3 at the second and "2" would be kept as the first wrong one. Every call is
  // also echoed, which tests the way back.
  server.Tell(
      "run World.OnCall = function(player, bytes) count = (count or 0) + 1 "
      "if tonumber(bytes) ~= count then wrong = wrong or bytes end player:Call(bytes) end");
  heard.calls.clear();

  int calls = 0;
  const auto call = [&](int most) {
    // Makes 0 to most - 1 calls, numbered on through the whole test.
    for (int i = The<engine::Random>().Whole(0, most); i > 0; --i) Call(std::to_string(++calls));
  };
  for (int drop = 0; drop < 1000; ++drop) {
    call(10);
    // In every other round the client gets to read answers before the drop; in the rest they are
    // cut off on the way.
    if (drop % 2) Frames(2, 0);
    server.Tell("drop");
    // Requests are made at three moments: before the drop, before the client has noticed it, and
    // afterwards without a connection.
    call(3);
    WaitUntil([&] { return !net.Connected(); });
    call(3);
    ASSERT_EQ(ComeBack(), Outcome::Accepted);
  }
  WaitUntil([&] { return heard.calls.size() >= static_cast<size_t>(calls); });
  EXPECT_EQ(server.Tell("run return wrong or count"), std::to_string(calls));
  for (int i = 0; i < calls; ++i) ASSERT_EQ(heard.calls[i], std::to_string(i + 1));
  // Compared last, since an extra answer at the end would slip through the loop above.
  EXPECT_EQ(heard.calls.size(), static_cast<size_t>(calls));
}

TEST_F(OverTheNetwork, ALoginThatIsRefusedAfterADropLosesNothing) {
  EnterTheGame(net, "Ada");
  server.Tell("run World.OnCall = function(player, bytes) player:Call(bytes) end");
  for (const char* call : {"a", "b", "c"}) Call(call);
  // The arrival and three echoes.
  WaitUntil([] { return heard.calls.size() == 4; });
  heard.calls.clear();
  for (const char* order : {"refuse TOKEN_LOGIN_REP 3", "refuse TOKEN_LOGIN_REP 0"}) {
    server.Tell("drop");
    // The order also serves as the text of the call, which shows later which round it was made in.
    // The first one has to survive a refused return.
    Call(order);
    server.Tell(order);
    EXPECT_EQ(ComeBack() == Outcome::Refused, order == std::string("refuse TOKEN_LOGIN_REP 3"));
  }
  Call("d");
  WaitUntil([] { return heard.calls.size() >= 3; });
  EXPECT_EQ(heard.calls, (std::vector<std::string>{"refuse TOKEN_LOGIN_REP 3", "refuse TOKEN_LOGIN_REP 0", "d"}));
}

TEST_F(OverTheNetwork, WhatIsTooLongForAPacketIsSaidNeverAgain) {
  EnterTheGame(net, "Ada");
  // For each call the server sends an echo and then 70,000 random bytes, which don't fit into a
  // packet. Only the echoes may arrive, and after the drop the long message must not block what
  // follows.
  server.Tell(
      "run World.OnCall = function(player, bytes) player:Call(bytes) local noise = {} "
      "for i = 1, 70000 do noise[i] = string.char(math.random(0, 255)) end player:Call(table.concat(noise)) end");
  heard.calls.clear();
  Call("a");
  WaitUntil([] { return heard.calls.size() == 1; });
  server.Tell("drop");
  ComeBack();
  Call("b");
  WaitUntil([] { return heard.calls.size() == 2; });
  EXPECT_EQ(heard.calls, (std::vector<std::string>{"a", "b"}));
}

TEST_F(OverTheNetwork, ADeviceDoesNotComeBackOntoTheVisitOfAnother) {
  EnterTheGame(net, "Ada");
  // Copied, as the second login replaces the record it stands in.
  const Packet::Token ticket = heard.login->token();
  Net& other = Make("Another device").Add<Net>();
  EnterTheGame(other, "Ada");  // within the same second
  // The second visit has ended the first connection. The old ticket must not bring the first
  // device back, nor may its attempt push the other out, as the check below shows.
  EXPECT_EQ(ComeBack(net, ticket), Outcome::Refused);
  Frames(10, 0);
  EXPECT_TRUE(other.Connected());
  other.Disconnect();
  EXPECT_EQ(ComeBack(other, heard.login->token()), Outcome::Accepted);
}

TEST_F(OverTheNetwork, APlayerWhoDoesNotListenLeavesTheGame) {
  EnterTheGame(net, "Ada");
  // The script remembers the player until he leaves, so the server can be asked whether he is
  // still there.
  server.Tell("run World.OnCall = function(player) deaf = player end World.OnLeave = function() deaf = nil end");
  Call("");
  const auto is_there = [&] { return server.Tell("run return deaf ~= nil") == "True"; };
  while (!is_there()) Frames(1, 0);
  // Eight times five million characters pile up for a client that doesn't read.
  server.Tell("run for i = 1, 8 do deaf:Call(string.rep('x', 5e6)) end");
  // Runs no frames, so the client stays deaf and the server alone must give him up. The limit of
  // ten seconds is processor time, which is what std::clock counts.
  for (const auto end = std::clock() + 10 * CLOCKS_PER_SEC; is_there() && std::clock() < end;) {
  }
  EXPECT_FALSE(is_there());
}

TEST_F(OverTheNetwork, ServersWithTheSameAccountsForgetNothing) {
  const tests::GameServer second;
  const std::pair<const char*, const tests::GameServer*> visits[] = {
      {"Ada", &server}, {"Eve", &second}, {"Ada", &second}};
  std::vector<std::string> roles;
  for (const auto& [name, place] : visits) {
    EnterTheGame(Make(name).Add<Net>(), name, *place);
    roles.push_back("\"id\": " + std::to_string(heard.role));
  }
  // The second server's file must also hold the role made on the first, so neither may overwrite
  // it with only what it knows itself.
  const std::string stored = engine::ReadFile(second.accounts).bytes;  // already, if a server is killed now
  for (const std::string& role : roles) EXPECT_THAT(stored, testing::HasSubstr(role));
}

TEST_F(OverTheNetwork, WhatIsDoneWhileTheDiskIsFullIsStoredLater) {
  EnterTheGame(net, "Ada");
  server.Tell(
      "run World.OnCall = function(player) player:SetValue(777, player:GetValue(777) + 1) player:Call('done') end");
  const auto do_it = [&] {
    heard.calls.clear();
    Call("");
    WaitUntil([] { return !heard.calls.empty(); });
  };
  const auto stored = [&] { return engine::ReadFile(server.accounts).bytes; };
  // Finds 777 and its value. The character after the number must not be a digit, so that 3 does
  // not match 30.
  const auto has = [](const std::string& number) { return testing::ContainsRegex("777,[^0-9]*" + number + "[^0-9]"); };
  // The name under which the server writes a new version before it takes the old one's place. A
  // folder there gets in the way of that.
  const std::string fresh = server.accounts + std::string(engine::kUnfinished);
  do_it();
  ASSERT_EQ(engine::MakeFolder(fresh), "");  // nothing can be written there
  do_it();
  BeginVisit(net, server);
  CreateRole(net, "Bob");
  // A role that can't be stored is refused, whereas the player's values go on in memory.
  WaitUntil([] { return heard.is_role_refused; });
  EnterWithRole(net);
  do_it();
  // The value is 3 in memory by now, after three calls, but the file still has the 1 from before
  // the disk was full.
  EXPECT_THAT(stored(), has("1"));
  ASSERT_EQ(engine::DeleteFolder(fresh), "");
  WaitUntil([&] { return testing::Value(stored(), has("3")); });  // without the player

  ASSERT_EQ(engine::MakeFolder(fresh), "");
  do_it();
  std::string other = stored();
  // Starts the search 4 characters after the beginning of "777," and so changes the value, not the
  // key: 3 becomes 50.
  other.replace(other.find('3', other.find("777,") + 4), 1, "50");
  std::ofstream(server.accounts) << other;  // as another server of this player does
  ASSERT_EQ(engine::DeleteFolder(fresh), "");
  do_it();
  // The call under the full disk had made it 4 in memory. 51 shows that the server went on from
  // the file's 50.
  EXPECT_THAT(stored(), has("51"));
}

/// A client that says anything to the game server.
class Stranger {
 public:
  Stranger(int port, const std::string& key)
      : link_(The<engine::Tcp>().Connect("127.0.0.1", port, std::make_unique<pelm::FrameReader>(key))), cipher_(key) {}

  // Relies on the order of the states: those up to Connecting count as not decided yet.
  bool IsConnecting() const { return link_->GetState() <= engine::TcpConnection::State::Connecting; }
  void Send(uint16_t id, std::string body) {
    // Any sequence and acknowledgement number from 0 to 65535, whether or not it fits the
    // conversation.
    const auto number = [] { return static_cast<uint16_t>(The<engine::Random>().Whole(0, 65536)); };
    SendFrame(pelm::PackFrame(pelm::PacketData({id, number(), number()}, std::move(body)).ToArray()));
  }
  void SendFrame(std::string frame) {
    // Encrypts in place and moves the cipher on, so frames must be sent in the order in which they
    // pass through here.
    cipher_.Crypt(frame);
    link_->Send(frame);
  }

 private:
  std::shared_ptr<engine::TcpConnection> link_;
  pelm::RC4 cipher_;
};

TEST_F(OverTheNetwork, TheServerOutlivesWhateverIsSaidToIt) {
  EnterTheGame(net, "Ada");
  const std::string key = *engine::FromBase64(pelm::Client::Client_Config().NetKey);
  const auto chance = [](int most) { return The<engine::Random>().Whole(0, most); };
  const auto noise = [&](int most) {
    std::string bytes(chance(most), ' ');
    for (char& byte : bytes) byte = static_cast<char>(chance(256));
    return bytes;
  };
  // A real ticket and a real role, sent now and then among the noise, lead strangers beyond the
  // login, where other messages are handled.
  Packet::TokenLoginReq login;
  *login.mutable_token() = heard.login->token();
  Packet::EnterRoleReq role;
  role.set_roleid(heard.role);
  for (int guest = 0; guest < 100; ++guest) {
    Stranger stranger(server.game_port, key);
    WaitUntil([&] { return !stranger.IsConnecting(); });
    for (int i = 0; i < 100; ++i) {
      login.set_isfirst(chance(2));
      if (chance(20) == 0) stranger.Send(Packet::TOKEN_LOGIN_REQ, login.SerializeAsString());
      if (chance(20) == 0) stranger.Send(Packet::ENTERROLE_REQ, role.SerializeAsString());
      // Ids from 0 to 109 with up to 199 random bytes: well framed, but mostly nonsense inside.
      stranger.Send(static_cast<uint16_t>(chance(110)), noise(200));
      if (chance(200) == 0) stranger.SendFrame(noise(50));
    }
  }
  EXPECT_EQ(server.Tell("run return 1 + 2"), "3");
}

TEST_F(OverTheNetwork, PlayersHearWhatOthersSay) {
  EnterTheGame(net, "Ada");
  Net& other = Make("Another client").Add<Net>();
  EnterTheGame(other, "Grace");
  WaitUntil([] { return heard.calls.size() == 2; });  // both know that she has arrived
  heard.calls.clear();
  Call(R"(["Say", { "a": "table" }])");
  Call(R"(["Say", ")" + std::string(10'000, 'a') + R"("])");
  Call(R"(["Say", "Ahoy!"])");  // only this is a line
  // One line heard by two clients makes two entries. The calls before it were sent first, so their
  // echoes would show up here as well.
  WaitUntil([] { return heard.calls.size() == 2; });
  EXPECT_EQ(heard.calls, std::vector(2, std::string(R"(["Say","Ada","Ahoy!"])")));
}

TEST_F(OverTheNetwork, PlayersKeepOnlyWhatTheGameHas) {
  EnterTheGame(net, "Ada");
  heard.calls.clear();
  // A kind, an item and its number: the first is a shell in the bag.
  for (const char* what : {"1, 1, 1", "1, 999, 1", "7, 1, 1", "1, 2, 5", "2, 2, -1"})
    Call(R"(["Keep", )" + std::string(what) + "]");
  // Requests are handled in order, so once this line is heard the five before it have been dealt
  // with.
  Call(R"(["Say", "That's all"])");
  WaitUntil([] { return !heard.calls.empty(); });
  const engine::Json book = engine::ParseJson(engine::ReadFile(server.accounts).bytes);
  const engine::Json& zone = book["accounts"]["Ada"]["roles"][0];  // its number, and the roles there
  // 4294967297 is 4294967296 + 1: two ones, the upper 32 bits apart from the lower. Only the first
  // request has left a trace, with the number 1.
  EXPECT_EQ(zone[1][0]["vars"], engine::Json::parse("[[4294967297, 1]]"));
}

}  // namespace
