/*
 * Opens a connection with a few retries, then encrypts what goes out and hands on the packets that
 * have come in. An attempt replaces the connection, its frame reader and the sending cipher
 * together, so that nothing is left over from the one before. The waits are coroutines that look
 * at the clock and the connection's state, so the caller isn't blocked.
 */
#include "net/tcp_client.h"

#include <utility>

#include "config/log/log_info.h"
#include "engine/base/clock.h"
#include "engine/net/tcp.h"
#include "net/packet/frame.h"

namespace pelm {

using engine::The;
using State = engine::TcpConnection::State;

static double Now() { return The<engine::Clock>().UnscaledTime(); }

TcpClient::TcpClient(std::string host, int port, std::string key)
    : host_(std::move(host)), port_(port), key_(std::move(key)), sending_(key_) {}

TcpClient::~TcpClient() = default;

engine::RoutineOf<bool> TcpClient::Connect() {
  int attempt = 0;
  for (const int pause : {0, 1, 2, 4, 8}) {  // seconds
    const double begin = Now() + pause;
    if (pause > 0) co_await engine::Until([&] { return Now() >= begin; });
    LogInfo("第{0}次尝试连接...", ++attempt);
    if (co_await ConnectAsync()) co_return true;
  }
  co_return false;
}

engine::RoutineOf<bool> TcpClient::ConnectAsync() {
  constexpr double kPatience = 2;  // seconds
  connection_ = The<engine::Tcp>().Connect(host_, port_, std::make_unique<FrameReader>(key_));
  // RC4's state moves on with each byte, so the old cipher would no longer fit a stream that
  // starts again at the key.
  sending_ = RC4(key_);
  double end = Now() + kPatience;
  co_await engine::Until([&] {
    const State state = connection_->GetState();
    if (state == State::LookingUp) end = Now() + kPatience;  // that is no fault of the server
    // Relies on the order of the enum: each state after Connecting ends the wait at once,
    // otherwise the deadline does.
    return state > State::Connecting || Now() >= end;
  });
  if (Connected()) co_return true;
  const std::string error = connection_->Error();
  LogInfo("{0}:{1}: {2}", host_, port_, error.empty() ? "No answer" : error);
  // This leaves connection_ set, so that HowItEnded can still ask it for the error.
  Close();
  co_return false;
}

bool TcpClient::Connected() const { return connection_ && connection_->GetState() == State::Open; }

std::string TcpClient::HowItEnded() const {
  const std::string error = connection_ ? connection_->Error() : "";
  return error.empty() ? "Close Socket" : "SelectError Close Socket: " + error;
}

void TcpClient::Send(std::string frame) {
  if (!Connected()) return;  // the cipher counts only what the server gets to see
  sending_.Crypt(frame);
  connection_->Send(frame);
}

std::optional<std::string_view> TcpClient::DequeuePacket() {
  return connection_ ? connection_->Receive() : std::nullopt;
}

void TcpClient::Close() {
  if (connection_) connection_->Close();
}

}  // namespace pelm
