/*
 * Keeps one connection at a time and moves packets over it. Open and Connect run through Attempt
 * and end in TryAgain, which alone sets is_connected_ to true. Outgoing messages are serialized
 * and given to ledger_, which numbers them and calls SendPacket to frame them. Update takes in
 * what has arrived, showing each head to ledger_ before MessageManager gets the body, and raises
 * OnDisconnectHandler after a drop. ComeBack then holds requests back, awaits the login and sends
 * again what the server lacks.
 */
#include "net/net.h"

#include <google/protobuf/message.h>

#include <charconv>
#include <optional>
#include <stdexcept>
#include <utility>

#include "config/client/client.h"
#include "config/log/log_info.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/data/base64.h"
#include "engine/data/format.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
#include "net/message_manager.h"
#include "net/packet/frame.h"
#include "net/packet/proto_serializer.h"
#include "net/packet_ledger.h"
#include "net/tcp_client.h"
#include "net/tcp_client_heart_beat.h"

namespace pelm {

using engine::Routine;
using engine::The;

Net& Net::Instance() {
  static engine::Ref<Net> instance;
  if (!instance) instance = The<engine::Scenes>().FindFirst<Net>();
  if (!instance) {
    engine::SceneObject& object = The<engine::Scenes>().Active().Create("Net");
    instance = object.Add<Net>();
    object.SurviveSceneChanges();
  }
  return *instance;
}

Net::Net() : ledger_(std::make_unique<PacketLedger>([this](const PacketData& packet) { SendPacket(packet); })) {}

// Defined here because the unique_ptr members need complete types to delete, and the header only
// declares them.
Net::~Net() = default;

void Net::OnDestroy() { Close(); }

// ---- Connecting

Routine Net::Open(std::vector<std::string> urls) { return Attempt(TryAll(std::move(urls))); }
Routine Net::Open(std::string host, int port) { return Attempt(TryOne(std::move(host), port)); }
Routine Net::Connect() { return Attempt(TryAgain()); }

Routine Net::Attempt(Routine attempt) {
  attempt_.Stop();
  // A later attempt overwrites attempt_ while this one waits, so each caller awaits its own copy
  // of the handle.
  const engine::RoutineHandle mine = attempt_ = StartRoutine(std::move(attempt));
  co_await mine;
}

namespace {
struct Address {
  std::string host;
  int port = 0;
};
}  // namespace

/// From "host:port". An IPv6 address may stand in brackets.
static std::optional<Address> ReadAddress(std::string_view url) {
  // The last colon is taken, since an IPv6 host has colons of its own: "[::1]:7000" gives host
  // "::1" and port 7000.
  const size_t colon = url.rfind(':');
  if (colon == url.npos || colon == 0) return {};
  Address address;
  const char* end = url.data() + url.size();
  const auto [rest, error] = std::from_chars(url.data() + colon + 1, end, address.port);
  // The test of rest refuses text after the number, as in "7000x"; an empty port already comes
  // back as an error.
  if (error != std::errc() || rest != end || address.port < 1 || address.port > 65535) return {};
  std::string_view host = url.substr(0, colon);
  if (host.starts_with('[') && host.ends_with(']')) host = host.substr(1, host.size() - 2);
  address.host = host;
  return address;
}

Routine Net::TryAll(std::vector<std::string> urls) {
  Forget();  // the former connection ends in any case
  The<engine::Random>().Shuffle(urls);
  for (const std::string& url : urls) {
    const std::optional<Address> address = ReadAddress(url);
    if (!address) {
      The<engine::Log>().Warning("\"" + url + "\" is no server: host:port was expected");
      continue;
    }
    LogInfo("服务器[{0}]连接中...", url);
    co_await TryOne(address->host, address->port);
    if (is_connected_) co_return;
  }
}

// The host is taken by value, because a reference could dangle while the routine is suspended.
Routine Net::TryOne(std::string host, int port) {
  Forget();
  // Text that isn't Base64 counts as a missing key. RC4 throws for an empty one, so the attempt
  // ends before a client is made.
  const std::string key = engine::FromBase64(Client::Client_Config().NetKey).value_or("");
  if (key.empty()) {
    The<engine::Log>().Error("ClientConfig.json has no NetKey (Base64), so no server would understand this client");
    co_return;
  }
  client_ = std::make_unique<TcpClient>(std::move(host), port, key);
  co_await TryAgain();
}

Routine Net::TryAgain() {
  if (!client_) co_return;
  // Cleared before the wait, so that Update leaves the client alone during the attempt. The ledger
  // isn't cleared here, unlike in TryOne, and the heartbeat has to be started again afterwards.
  is_connected_ = false;
  heart_beat_.reset();
  is_connected_ = co_await client_->Connect();
}

// ---- The end of a connection

void Net::Disconnect() {
  attempt_.Stop();
  // is_connected_ stays as it is, so the next Update finds the closed client, handles what had
  // arrived and raises the event.
  if (client_) client_->Close();
}

void Net::Close() {
  attempt_.Stop();
  if (client_) Forget();
}

void Net::Forget() {
  client_.reset();
  heart_beat_.reset();
  ledger_->Clear();
  is_connected_ = false;
}

void Net::StartHeartBeat() {
  heart_beat_.reset();
  if (is_connected_) heart_beat_ = std::make_unique<TcpClientHeartBeat>(*this);
}

void Net::CloseHeartBeat() { heart_beat_.reset(); }

// ---- Packets

void Net::Send(uint16_t id, const google::protobuf::Message& message, bool retrans) {
  std::optional<std::string> body = ProtoSerializer::Serialize(message);
  if (!body) throw std::length_error(engine::Format("Message {0} is too long for a packet", id));
  // The connection may have dropped since the last Update. Holding back keeps a new request in the
  // queue instead of sending it into a dead connection. While is_connected_ is true there is a
  // client_, so it needs no test for null.
  if (is_connected_ && !client_->Connected()) ledger_->HoldBack();
  ledger_->Send(id, std::move(*body), retrans);
}

void Net::SendPacket(const PacketData& packet) {
  if (heart_beat_) heart_beat_->OnSendPacket();
  if (client_) client_->Send(PackFrame(packet.ToArray()));
}

void Net::Update() {
  if (!is_connected_) return;  // the server repeats on the next connection what comes late
  // This comes first, so that what arrived before a drop is handled before the drop is told.
  const bool has_dropped = !client_->Connected();
  const bool has_all = Receive();
  // A handler called by Receive may have closed the connection, which leaves client_ null, so
  // is_connected_ is tested again before client_ is used. With packets left over, the drop is told
  // in a later frame.
  if (!has_dropped || !has_all || !is_connected_) return;
  // State is settled before the event is raised, so a handler may start a new attempt without
  // having it undone here.
  is_connected_ = false;
  LogInfo(client_->HowItEnded());
  ledger_->HoldBack();
  heart_beat_.reset();
  OnDisconnectHandler.Raise();
}

/// Returns false if packets are left for the next frame.
bool Net::Receive() {
  constexpr double kPatience = 0.05;  // seconds
  const engine::Clock& clock = The<engine::Clock>();
  const double end = clock.RealTime() + kPatience;
  // client_ is tested in each round, since a handler may call Close and destroy it.
  while (std::optional<std::string_view> packet = client_ ? client_->DequeuePacket() : std::nullopt) {
    if (heart_beat_) heart_beat_->OnRecvPacket();
    PacketHead head;
    head.ParseFromArray(*packet);
    // Comes before the handler, so that a reply sent from there already acknowledges this packet.
    ledger_->OnReceived(head);
    MessageManager::Instance().Process(head._id, packet->substr(PacketHead::Length));
    // Tested after the handling, so each call gets through at least one waiting packet. If each
    // takes 0.02 seconds, the third ends the turn at 0.06.
    if (clock.RealTime() > end) return false;
  }
  return true;
}

// ---- After a drop

engine::RoutineOf<Outcome> Net::ComeBack(engine::RoutineOf<Outcome> login) {
  ResetSeqAndWaitRestore();
  SetUseReverifyingSeq(true);  // the requests wait, so that only the login goes out meanwhile
  const Outcome outcome = co_await login;
  // Has to come before RetransCmd, or the repeated requests would all get the login's fixed number
  // 1 instead of counting on.
  SetUseReverifyingSeq(false);
  if (outcome == Outcome::Unreachable) Disconnect();  // an answer would come too late
  if (outcome == Outcome::Accepted) RetransCmd();
  co_return outcome;
}

// If requests 11 to 13 were sent and the server's next packet acknowledges 11, the ledger drops
// that one, and RetransCmd sends the other two as 12 and 13.
void Net::ResetSeqAndWaitRestore() {
  ledger_->HoldBack();
  ledger_->AwaitTheirCount();
}

void Net::SetUseReverifyingSeq(bool use) { ledger_->UseFirstNumber(use); }
void Net::RetransCmd() { ledger_->SendAgain(); }

}  // namespace pelm
