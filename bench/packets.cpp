// What the game connection adds to its steps: encode, compress, encipher, send, receive and dispatch.

#include <benchmark/benchmark.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <stdexcept>
#include <thread>

#include "bench/bound.h"
#include "config/client/client.h"
#include "engine/data/base64.h"
#include "engine/frame/run_frame.h"
#include "engine/net/descriptor.h"
#include "net/message_manager.h"
#include "net/messages/ids.pb.h"
#include "net/messages/state.pb.h"
#include "net/net.h"
#include "net/packet/frame.h"
#include "net/packet/packet_data.h"
#include "state/player.h"
#include "state/sync.h"

namespace {

using engine::The;
using Packet::PlayerValuesSync;
using pelm::FrameReader;
using pelm::MessageManager;
using pelm::Net;
using pelm::PacketData;
using pelm::PackFrame;

// BareLoop sends a whole batch from its single thread before anybody reads it. With a batch too
// large for the socket buffers, send would wait forever.
constexpr int kBatch = 1000;  // whose bytes have room on the way
const std::string kKey = "8 bytes!";

/// The other end of a connection, which sends every byte back. Both directions are enciphered alike, so the client
/// understands it.
class Echo {
 public:
  // The address names no port, so the system picks a free one, which getsockname then tells. That
  // way programs running side by side don't collide.
  Echo() : door_(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    // All three calls return 0 when they succeed, so the first failure ends the chain and throws.
    if (bind(door_.number(), plain, size) || listen(door_.number(), 8) || getsockname(door_.number(), plain, &size))
      throw std::runtime_error("No port for the echo");
    port = ntohs(address.sin_port);
  }
  int port = 0;

  /// What has arrived until now.
  void Return() {
    // The guest is accepted at the first call, which waits until somebody connects. A client in
    // the same thread can still connect before that, because the system completes connections to a
    // listening socket by itself.
    if (guest_.number() < 0) guest_ = engine::Descriptor(accept(door_.number(), nullptr, nullptr));
    // MSG_DONTWAIT makes recv return -1 as soon as nothing more is there, which ends the loop
    // instead of blocking the thread that also plays the client.
    for (ssize_t count; (count = recv(guest_.number(), bytes_.data(), bytes_.size(), MSG_DONTWAIT)) > 0;) {
      if (send(guest_.number(), bytes_.data(), count, MSG_NOSIGNAL) != count) std::abort();
    }
  }

 private:
  engine::Descriptor door_, guest_;
  std::string bytes_ = std::string(1 << 16, '\0');
};

/// Thirty values, as after a battle: enough to be compressed.
PlayerValuesSync Values(int64_t seed) {
  PlayerValuesSync sync;
  sync.set_source(-1);
  for (uint32_t key = 0; key < 30; ++key) {
    auto* entry = sync.add_values();
    entry->set_key(key);
    // The seed makes the bodies differ from packet to packet: seed 1 and key 2 give 7919 + 209458
    // = 217377.
    entry->set_value(seed * 7919 + key * 104729);
  }
  return sync;
}

// Goes straight to the dispatcher with a serialized body, without frame, cipher or socket.
void Handle(std::string_view body) { MessageManager::Instance().Process(Packet::PLAYER_VALUES_SYNC, body); }

void Prepare() {
  // The configuration takes the key in base64, while BareLoop hands the raw bytes to its cipher.
  // It has to be set before a connection is opened.
  pelm::Client::Client_Config().NetKey = engine::ToBase64(kKey);
  pelm::HandleSyncMessages();
}

// ---- There and back

void BareLoop(benchmark::State& state) {
  Prepare();
  Echo echo;
  const engine::Descriptor socket(::socket(AF_INET, SOCK_STREAM, 0));
  const sockaddr_in address{
      .sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(echo.port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  if (connect(socket.number(), reinterpret_cast<const sockaddr*>(&address), sizeof address)) std::abort();
  // Cipher and reader start from the same key and last as long as the connection. RC4 is a stream
  // cipher, so both ends have to go through the bytes in the same order.
  pelm::RC4 cipher(kKey);
  FrameReader reader(kKey);
  std::string bytes(1 << 16, '\0');
  while (state.KeepRunningBatch(kBatch)) {
    for (int i = 0; i < kBatch; ++i) {
      std::string frame =
          PackFrame(PacketData({Packet::PLAYER_VALUES_SYNC, 1, 1}, Values(i).SerializeAsString()).ToArray());
      cipher.Crypt(frame);
      if (send(socket.number(), frame.data(), frame.size(), 0) < 0) std::abort();
    }
    // The loop below waits for kBatch packets without calling the echo again, so this one call has
    // to return the whole batch.
    echo.Return();
    for (int handled = 0; handled < kBatch;) {
      const ssize_t count = recv(socket.number(), bytes.data(), bytes.size(), 0);
      reader.Add(std::string_view(bytes).substr(0, count));
      // What recv brought may hold several packets or end in the middle of one. Next gives none
      // when no whole packet is left, and the reader is then fed again.
      for (; const auto packet = reader.Next(); ++handled) Handle(PacketData(*packet)._body);
    }
  }
}
// Real time, because waiting for a socket takes no processor time. GameConnection does the same,
// and both sides of a bound need the same clock.
BENCHMARK(BareLoop)->UseRealTime();

void GameConnection(benchmark::State& state) {
  Prepare();
  Echo echo;
  Net& net = Net::Instance();
  // Opening is a routine that goes on from frame to frame, so frames have to run until the
  // connection stands.
  The<engine::Routines>().Start(net.Open("127.0.0.1", echo.port));
  while (!net.Connected()) engine::RunFrame(0);
  // Static, because a lambda that becomes a plain function pointer can't capture anything. It is
  // set back below, since the library may call this function more than once.
  static int handled;
  handled = 0;
  MessageManager::Instance().Handle(
      Packet::SCRIPTCALL_NTF, +[](const Packet::ScriptCallNtf&) { ++handled; });
  while (state.KeepRunningBatch(kBatch)) {
    for (int i = 0; i < kBatch; ++i) net.Send(Packet::PLAYER_VALUES_SYNC, Values(i), false);
    net.Send(Packet::SCRIPTCALL_NTF, Packet::ScriptCallNtf(), false);  // the last one
    // TCP keeps the order, so once the closing message is handled, the thousand before it have
    // arrived too. Each round returns the bytes, gives them a moment and runs a frame, which sends
    // and receives for the client.
    for (const int before = handled; handled == before; engine::RunFrame(0)) {
      echo.Return();
      std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
  }
  // Net is one shared instance, and the next run opens it again towards another echo.
  net.Close();
}
BENCHMARK(GameConnection)->UseRealTime();

// ---- A frame with a thousand packets

void Handlers(benchmark::State& state) {
  Prepare();
  std::vector<std::string> bodies;
  // Serialized ahead of the loop, so that the time holds parsing and handling alone.
  for (int i = 0; i < kBatch; ++i) bodies.push_back(Values(i).SerializeAsString());
  while (state.KeepRunningBatch(kBatch)) {
    for (const std::string& body : bodies) Handle(body);
  }
}
BENCHMARK(Handlers);

void FrameThatHandlesThem(benchmark::State& state) {
  Prepare();
  const std::string body = Values(0).SerializeAsString();
  Echo echo;
  Net& net = Net::Instance();
  The<engine::Routines>().Start(net.Open("127.0.0.1", echo.port));
  while (!net.Connected()) engine::RunFrame(0);
  // One pass counts as 1,000 iterations, so the result is the time per packet and can be compared
  // with Handlers.
  while (state.KeepRunningBatch(kBatch)) {
    state.PauseTiming();
    for (int i = 0; i < kBatch; ++i) net.Send(Packet::PLAYER_VALUES_SYNC, Values(i), false);
    echo.Return();
    // Until all are there, and without going cold: the handlers alone are measured warm too.
    using Time = std::chrono::steady_clock;
    for (const auto end = Time::now() + std::chrono::milliseconds(10); Time::now() < end;) Handle(body);
    state.ResumeTiming();
    // The clock runs for this one frame, which finds the packets of the whole batch waiting.
    engine::RunFrame(0);
  }
  net.Close();
}
BENCHMARK(FrameThatHandlesThem);

const bench::Bound kGameConnection("GameConnection", 1.6, "BareLoop");
const bench::Bound kFrameThatHandlesThem("FrameThatHandlesThem", 1.33, "Handlers");

}  // namespace
