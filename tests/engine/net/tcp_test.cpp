/*
 * Runs TCP connections against a server on the same machine and checks what arrives, in which
 * state a connection ends and how it behaves under load. The fixture keeps one connection, whose
 * incoming bytes a line cutter splits into messages. Its helpers wait until a state or message
 * turns up, because the other side works at its own pace. Each test scripts that side, through a
 * callback or by hand on a raw socket.
 */
#include "engine/net/tcp.h"

#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>

#include "tests/support/loopback.h"
#include "tests/support/world.h"

namespace {

using engine::TcpConnection;
using tests::Connection;
using tests::LoopbackServer;
using State = TcpConnection::State;

/// Messages are lines.
class Lines : public engine::MessageCutter {
 public:
  void Add(std::string_view bytes) override { text_ += bytes; }
  // The returned view points into text_, so it holds only until the text changes. Taken lines stay
  // in the buffer until a call finds no further line end: with "a\nb\nha", two calls return "a"
  // and "b", the third cuts off those four characters and keeps "ha".
  std::optional<std::string_view> Next() override {
    const size_t end = text_.find('\n', begin_);
    if (end == text_.npos) {
      text_.erase(0, std::exchange(begin_, 0));
      return {};
    }
    const size_t begin = std::exchange(begin_, end + 1);
    return std::string_view(text_).substr(begin, end - begin);
  }

 private:
  std::string text_;
  size_t begin_ = 0;
};

class Tcp : public tests::World {
 protected:
  void ConnectTo(int port, const std::string& host = "127.0.0.1") {
    connection = engine::The<engine::Tcp>().Connect(host, port, std::make_unique<Lines>());
    // The comparison relies on Connecting coming before the states that follow it in the enum, so
    // a failed attempt ends the wait too.
    WaitUntil([&] { return connection->GetState() > State::Connecting; });
  }
  std::string Next() {
    std::optional<std::string_view> line;
    WaitUntil([&] { return (line = connection->Receive()).has_value(); });
    return std::string(*line);
  }
  void WaitForTheEnd() {
    WaitUntil([&] { return connection->GetState() != State::Open; });
  }

  std::shared_ptr<TcpConnection> connection;
};

TEST_F(Tcp, MovesWholeMessagesBothWaysAndKeepsThoseFromBeforeTheEnd) {
  LoopbackServer server([](Connection& guest) {
    guest.Send("wel");
    guest.Send("come\nwhat ");
    guest.Send("do you want, " + guest.ReadLine() + "?\nbye\nhalf a li");
  });
  ConnectTo(server.port(), "localhost");
  EXPECT_EQ(Next(), "welcome");
  // The server is now waiting for a line, and "what " has no line end yet, so there is nothing to
  // take.
  EXPECT_EQ(connection->Receive(), std::nullopt);
  connection->Send("Ada\r\n");
  WaitForTheEnd();
  EXPECT_EQ(connection->GetState(), State::Closed);
  EXPECT_EQ(Next(), "what do you want, Ada?");
  EXPECT_EQ(Next(), "bye");
  EXPECT_EQ(connection->Receive(), std::nullopt);
}

TEST_F(Tcp, TellsAClosedFromABrokenConnectionAndWhyThereIsNone) {
  tests::Port port;
  ConnectTo(port.number());
  connection->Send("nobody reads this");
  int guest = port.Accept();
  send(guest, "listen!\n", 8, 0);
  // Closing a socket with unread input resets the connection instead of ending it in order, which
  // is why the unread text was sent first.
  close(guest);
  WaitForTheEnd();
  EXPECT_EQ(connection->GetState(), State::Broken);
  EXPECT_NE(connection->Error(), "");
  EXPECT_EQ(Next(), "listen!");

  port.Close();
  ConnectTo(port.number());
  EXPECT_EQ(connection->GetState(), State::Broken);
  EXPECT_EQ(connection->Error(), "Connection refused");
  ConnectTo(1, "nowhere.invalid");
  EXPECT_EQ(connection->GetState(), State::Broken);
  EXPECT_NE(connection->Error(), "");
}

TEST_F(Tcp, GetsOutWhatWasSentBeforeItWasClosed) {
  const std::string text(3'000'000, 'x');
  std::atomic<size_t> arrived = 0;
  LoopbackServer server([&](Connection& guest) {
    guest.Send("unread\n");
    arrived = guest.ReadAll().size();
  });
  ConnectTo(server.port());
  connection->Send(text);
  connection->Send("logout");
  connection = nullptr;
  // The server sets the count once, after reading to the end, so any value but 0 is final.
  WaitUntil([&] { return arrived != 0; });
  EXPECT_EQ(arrived, text.size() + 6);
}

TEST_F(Tcp, HoldsTheServerBackWhileNobodyTakesTheMessages) {
  constexpr int kLines = 50'000;
  std::atomic<int> sent = 0;
  LoopbackServer server([&](Connection& guest) {
    for (; sent < kLines; ++sent) guest.Send(std::string(1000, 'x') + "\n");
  });
  ConnectTo(server.port());
  // A count that stays the same for 200 ms means that the server is stuck in Send. Starting from
  // -1 forces at least one round.
  for (int last = -1; sent != last;) {
    last = sent;
    usleep(200'000);
  }
  EXPECT_LT(sent, kLines / 2);  // what the system holds on the way is a few megabytes

  for (int i = 0; i < kLines; ++i) ASSERT_EQ(Next().size(), 1000u) << i;
  WaitForTheEnd();
  EXPECT_EQ(connection->GetState(), State::Closed);
}

}  // namespace
