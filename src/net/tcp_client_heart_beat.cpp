/*
 * Watches the time since the last packet in each direction, once a frame, and pings when either
 * gets too old. Net reports its traffic through the two On methods, and gets the ping or the order
 * to disconnect in return.
 */
#include "net/tcp_client_heart_beat.h"

#include "config/log/log_info.h"
#include "engine/base/clock.h"
#include "net/messages/ids.pb.h"
#include "net/messages/state.pb.h"
#include "net/net.h"

namespace pelm {

using engine::The;

static constexpr double kIdle = 10, kPatience = 5;  // seconds

static double Seconds() { return The<engine::Clock>().UnscaledTime(); }

TcpClientHeartBeat::TcpClientHeartBeat(Net& net) : net_(net), sent_at_(Seconds()), received_at_(Seconds()) {
  LogInfo("心跳检测开始");
  watch_ = net.StartRoutine(Watch());
}

TcpClientHeartBeat::~TcpClientHeartBeat() {
  // The routine uses this object's members, so it has to end before they do.
  watch_.Stop();
  LogInfo("心跳检测结束");
}

void TcpClientHeartBeat::OnSendPacket() { sent_at_ = Seconds(); }

void TcpClientHeartBeat::OnRecvPacket() {
  received_at_ = Seconds();
  has_asked_ = false;
}

engine::Routine TcpClientHeartBeat::Watch() {
  for (;; co_await engine::NextFrame()) {
    // If the last packet came at 100 and a single ping went out just after 110, this ends the
    // connection just after 115. Nothing here is touched after Disconnect.
    if (has_asked_ && Seconds() > asked_at_ + kPatience) co_return net_.Disconnect();
    const bool hears_nothing = !has_asked_ && Seconds() > received_at_ + kIdle;
    if (hears_nothing || Seconds() > sent_at_ + kIdle) SendPing();
  }
}

void TcpClientHeartBeat::SendPing() {
  net_.Send(Packet::CLIENT_PING, Packet::ClientPing(), false);
  has_asked_ = true;
  asked_at_ = Seconds();
}

}  // namespace pelm
