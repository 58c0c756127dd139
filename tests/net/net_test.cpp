/*
 * Tests the connection itself: attempts and pauses, numbering and resending, limits and heartbeat.
 * A fake network records each link, and the test plays the server on the latest one, with its own
 * cipher and frame reader. Say sends a numbered message, Ask makes a request, and Sent takes what
 * the client has put out since the last look. Time moves only with the frames a test runs, which
 * lets it state the second at which something happens.
 */
#include "net/net.h"

#include <gmock/gmock.h>

#include <set>

#include "config/client/client.h"
#include "engine/base/random.h"
#include "engine/data/base64.h"
#include "net/message_manager.h"
#include "net/messages/ids.pb.h"
#include "net/messages/login.pb.h"
#include "net/messages/state.pb.h"
#include "net/packet/frame.h"
#include "net/packet/packet_data.h"
#include "tests/support/fake_tcp.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::MessageManager;
using pelm::Net;
using pelm::Outcome;
using pelm::PacketData;
using testing::ElementsAre;
using testing::IsEmpty;
using tests::FakeTcp;

const std::string kKey = "8 bytes!";

std::vector<std::string> heard_lines;  // from the server, and of drops

/// The client with a server at its other end that the test speaks for.
class NetTest : public tests::World {
 protected:
  NetTest() {
    heard_lines.clear();
    pelm::Client::Client_Config().NetKey = engine::ToBase64(kKey);
    MessageManager::Instance().Handle(
        Packet::QUEUEINFO_SYNC,
        +[](const Packet::QueueInfoSync& queue) { heard_lines.push_back("queue " + std::to_string(queue.waitnum())); });
    net.OnDisconnectHandler.Add([] { heard_lines.push_back("drop"); });
  }

  void Run(engine::Routine routine) { The<engine::Routines>().Start(std::move(routine)); }
  void OpenNow() {
    Run(net.Open("server", 7001));
    Accept();
  }
  void Accept() {
    link().Accept();
    Frames();
    // Reader and cipher start afresh, because the cipher's state belongs to one connection.
    // Keeping the old ones would garble the next.
    frames_.emplace(kKey);
    cipher_.emplace(kKey);
  }
  FakeTcp::Link& link() { return *tcp->links.back(); }

  // Speaks as the server: seq numbers this message, and ack is the last of the client's requests
  // that it confirms.
  void Say(int queue, uint16_t seq, uint16_t ack) {
    Packet::QueueInfoSync message;
    message.set_waitnum(queue);
    std::string frame =
        pelm::PackFrame(PacketData({Packet::QUEUEINFO_SYNC, seq, ack}, message.SerializeAsString()).ToArray());
    cipher_->Crypt(frame);
    link().Say(frame);
  }
  void Ask(const std::string& question) {
    Packet::ScriptCallNtf call;
    call.set_buff(question);
    net.Send(Packet::SCRIPTCALL_NTF, call, true);
  }

  /// Back onto the server, which hasn't answered yet.
  void ComeBack() {
    // Without this LoginAgain would find the previous outcome and not wait for the test's.
    answer.reset();
    Run(Back());
    Accept();
    Frames();
  }
  void Answer(Outcome outcome) {
    answer = outcome;
    Frames();
  }

  /// What the server gets meanwhile: "id/seq/ack", and the question.
  std::vector<std::string> Sent() {
    // Empties the link, so that each packet is reported once. For example, "101/3/71 c" is request
    // 3, which also confirms the server's message 71.
    frames_->Add(std::exchange(link().sent, ""));
    std::vector<std::string> packets;
    while (const auto bytes = frames_->Next()) {
      const PacketData packet(*bytes);
      const auto& head = packet._head;
      packets.push_back(std::to_string(head._id) + "/" + std::to_string(head._seq) + "/" + std::to_string(head._ack));
      Packet::ScriptCallNtf call;
      if (head._id == Packet::SCRIPTCALL_NTF && call.ParseFromString(packet._body)) packets.back() += " " + call.buff();
    }
    return packets;
  }

  engine::Replaced<engine::Tcp, FakeTcp> tcp;
  Net& net = Net::Instance();

 private:
  engine::Routine Back() { co_await net.ComeBack(LoginAgain()); }
  engine::RoutineOf<Outcome> LoginAgain() {
    co_await net.Connect();
    net.Send(Packet::TOKEN_LOGIN_REQ, Packet::TokenLoginReq(), false);
    co_await engine::Until([&] { return answer.has_value(); });
    co_return *answer;
  }

  std::optional<Outcome> answer;
  std::optional<pelm::FrameReader> frames_;
  std::optional<pelm::RC4> cipher_;
};

TEST_F(NetTest, TriesAServerFiveTimesWithGrowingPauses) {
  Run(net.Open("server", 7001));
  std::vector<int> seconds;
  for (int second = 0; second < 30; ++second) {
    for (size_t known = seconds.size(); known < tcp->links.size(); ++known) seconds.push_back(second);
    Frames(10, 0.1f);
  }
  // The gaps are 3, 4, 6 and 10 seconds, and no sixth attempt follows by second 29.
  EXPECT_THAT(seconds, ElementsAre(0, 3, 7, 13, 23));
  EXPECT_FALSE(net.Connected());
}

TEST_F(NetTest, ASlowNameServerIsNoReasonToGiveUp) {
  Run(net.Open("server", 7001));
  link().LookUp();
  // Five seconds, though an unanswered attempt is otherwise followed by the next after three. Time
  // spent looking up the name must not count.
  Frames(5, 1);
  Accept();
  EXPECT_TRUE(net.Connected());
}

TEST_F(NetTest, TakesTheFirstServerThatAnswersAndSkipsWhatIsNone) {
  // Two addresses are usable, one of them in IPv6 brackets. The others lack a port, exceed 65535
  // or lack a host.
  Run(net.Open({"a:7001", "[::1]:7002", "no port", "b:70000", ":7"}));
  EXPECT_EQ(tcp->links.size(), 1u);
  // Six links are three rounds through the two usable addresses.
  while (tcp->links.size() < 6) {
    link().Refuse("Connection refused");
    Seconds(0.5f);
  }
  link().Accept();
  Frames();
  EXPECT_TRUE(net.Connected());
  EXPECT_THAT(std::set(tcp->addresses.begin(), tcp->addresses.end()), ElementsAre("::1:7002", "a:7001"));
  for (const char* url : {"no port", "b:70000", ":7"}) {
    std::erase_if(warnings, [&](const std::string& line) { return line.find(url) != line.npos; });
  }
}

TEST_F(NetTest, AnotherAttemptOrAnEndEndsTheOneUnderWay) {
  Run(net.Open({"a:1", "b:2"}));
  // Held on to, so that it can still be accepted after another attempt has replaced it.
  const auto first = tcp->links.back();
  Run(net.Open("c", 3));
  first->Accept();
  Frames();
  EXPECT_FALSE(net.Connected());
  net.Close();
  link().Accept();
  Seconds(30);
  EXPECT_FALSE(net.Connected());
  EXPECT_EQ(tcp->links.size(), 2u);
}

TEST_F(NetTest, RequestsSurviveADropOnceAndInTheirOrder) {
  OpenNow();
  for (const char* question : {"a", "b", "c"}) Ask(question);
  EXPECT_THAT(Sent(), ElementsAre("101/1/0 a", "101/2/0 b", "101/3/0 c"));
  Say(5, 70, 1);  // the server has got "a"

  link().HangUp();
  Ask("while nobody has noticed");
  Frames();
  EXPECT_THAT(heard_lines, ElementsAre("queue 5", "drop"));
  Ask("d");

  ComeBack();
  Ask("e");
  // Only the login goes out, confirming 70. Requests wait until the server has accepted it.
  EXPECT_THAT(Sent(), ElementsAre("5/1/70"));
  Say(4, 71, 2);  // "b" had arrived as well
  Frames();
  Ask("f");
  EXPECT_THAT(Sent(), IsEmpty());

  Answer(Outcome::Accepted);
  // "b" is confirmed by the 2 received meanwhile, so sending resumes with "c" as 3. What was asked
  // during the break follows in its order.
  EXPECT_THAT(Sent(),
              ElementsAre("101/3/71 c", "101/4/71 while nobody has noticed", "101/5/71 d", "101/6/71 e", "101/7/71 f"));
  Say(3, 72, 6);
  Frames();
  net.RetransCmd();
  // 6 confirms everything up to "e". The rest is resent under a new number, 8 rather than 7.
  EXPECT_THAT(Sent(), ElementsAre("101/8/72 f"));
}

TEST_F(NetTest, WhatHasDroppedDoesNotDisturbTheNextAttempt) {
  OpenNow();
  link().HangUp();
  Frames();
  net.StartHeartBeat();
  Say(5, 70, 1);
  Frames();
  EXPECT_THAT(heard_lines, ElementsAre("drop"));

  Run(net.Connect());
  Frames(30, 1);
  // One link from the beginning and five from the new attempt: the late heartbeat and message have
  // added none.
  EXPECT_EQ(tcp->links.size(), 6u);
}

TEST_F(NetTest, NumbersBeginAnewAfterTheLast) {
  OpenNow();
  net.ResetSeqAndWaitRestore();
  // Confirming 65533 makes 65534 the next number, two steps before the numbers start over at 0.
  Say(2, 0, 65533);
  Frames();
  net.RetransCmd();
  for (const char* question : {"a", "b", "c", "d"}) Ask(question);
  EXPECT_THAT(Sent(), ElementsAre("101/65534/0 a", "101/65535/0 b", "101/0/0 c", "101/1/0 d"));
  // 0 confirms "a" and "b" too, although their numbers are larger, for they come before it in the
  // circle. Only "d" remains.
  Say(3, 1, 0);
  Frames();
  net.RetransCmd();
  EXPECT_THAT(Sent(), ElementsAre("101/2/1 d"));
}

TEST_F(NetTest, AMessageThatIsTooLongTakesNoNumber) {
  OpenNow();
  std::string noise(70'000, ' ');
  // Random bytes can't be squeezed into fewer, so the message stays too long however it is packed.
  for (char& byte : noise) byte = static_cast<char>(The<engine::Random>().Whole(0, 256));
  EXPECT_THROW(Ask(noise), std::length_error);
  Ask("short");
  EXPECT_THAT(Sent(), ElementsAre("101/1/0 short"));
}

TEST_F(NetTest, RequestsBeyondTheNumbersThatThereAreFollowOneByOneAndNoneTwice) {
  OpenNow();
  constexpr size_t kAll = 70'000;
  for (size_t i = 0; i < kAll; ++i) net.Send(Packet::LISTROLE_REQ, Packet::ListRoleReq(), true);
  size_t received = Sent().size();
  // Fewer than half of the 65,536 numbers may be under way at once, or old and new ones could not
  // be told apart.
  EXPECT_LT(received, 32'768u);
  link().HangUp();
  Frames();
  ComeBack();
  Sent();
  // The cast wraps as the numbers do: a total of 70,000 is confirmed as 4,464.
  Say(0, 1, static_cast<uint16_t>(received));
  Frames();
  Answer(Outcome::Accepted);
  // Each confirmation lets more requests out, until a look finds none. Begins at 2, as the message
  // above was number 1.
  for (uint16_t i = 2; const size_t count = Sent().size(); ++i) {
    received += count;
    Say(0, i, static_cast<uint16_t>(received));
    Frames();
  }
  EXPECT_EQ(received, kAll);
}

/// A machine on which everything takes its time.
class SlowClock : public engine::Clock {
 public:
  // Every look at the clock costs 10 ms, so work that checks its time soon runs out of it within a
  // frame.
  double RealTime() const override { return time_ += 0.01; }

 private:
  mutable double time_ = 0;
};

TEST_F(NetTest, AServerThatTalksWithoutEndLeavesTimeForFrames) {
  engine::Replaced<engine::Clock, SlowClock> clock;
  OpenNow();
  for (int i = 1; i <= 20; ++i) Say(i, static_cast<uint16_t>(i), 0);
  link().HangUp();
  Frames();
  EXPECT_LT(heard_lines.size(), 10u);
  EXPECT_GT(heard_lines.size(), 0u);
  Frames(10);
  // Twenty messages and the drop, which may be reported only after what had arrived before it.
  EXPECT_EQ(heard_lines.size(), 21u);
  EXPECT_EQ(heard_lines.back(), "drop");
}

TEST_F(NetTest, AsksAQuietServerAndLeavesOneThatIsDead) {
  OpenNow();
  net.StartHeartBeat();
  Frames(10, 1);
  EXPECT_THAT(Sent(), IsEmpty());
  Frames(1, 0.5f);
  EXPECT_THAT(Sent(), ElementsAre("1/1/0"));
  Frames(5, 1);
  Say(9, 1, 1);
  Frames(5, 1);
  EXPECT_THAT(Sent(), IsEmpty());
  // Again 10.5 seconds after the last question, although the server has spoken in between.
  Frames(1, 0.5f);
  EXPECT_THAT(Sent(), ElementsAre("1/2/1"));
  Frames(5, 1);
  EXPECT_TRUE(net.Connected());
  // The second question stays unanswered: the connection still stands after five seconds and is
  // given up by the sixth.
  Frames(2, 0.5f);
  EXPECT_FALSE(net.Connected());
  EXPECT_THAT(heard_lines, ElementsAre("queue 9", "drop"));
}

TEST_F(NetTest, SaysWhichMessagesNobodyHandles) {
  MessageManager::Instance().Process(500, "");
  EXPECT_THAT(info, testing::Contains("[消息处理]消息未处理，消息ID = 500"));
}

}  // namespace
