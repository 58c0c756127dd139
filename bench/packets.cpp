// What the game connection adds to its steps: encode, compress, encipher, send, receive and dispatch.

#include <benchmark/benchmark.h>

#include "bench/bound.h"
#include <netinet/in.h>
#include <sys/socket.h>

#include <stdexcept>
#include <thread>

#include "config/client/client.h"
#include "engine/data/base64.h"
#include "engine/frame/frame_loop.h"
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
using pelm::MakeFrame;
using pelm::MessageManager;
using pelm::Net;
using pelm::PacketData;

constexpr int kBatch = 1000;
const std::string kKey = "8 bytes!";

/// Gives back every byte. Both directions are enciphered alike, so the client understands it.
class Echo {
 public:
  Echo() : door_(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    if (bind(door_.number(), plain, size) || listen(door_.number(), 8) || getsockname(door_.number(), plain, &size))
      throw std::runtime_error("No port for the echo");
    port = ntohs(address.sin_port);
    thread_ = std::thread([this] { Run(); });
  }
  ~Echo() {
    shutdown(door_.number(), SHUT_RDWR);
    thread_.join();
  }
  int port = 0;

 private:
  void Run() {
    const engine::Descriptor guest(accept(door_.number(), nullptr, nullptr));
    std::string bytes(1 << 20, '\0');
    for (ssize_t count; (count = recv(guest.number(), bytes.data(), bytes.size(), 0)) > 0;) {
      for (ssize_t sent = 0; sent < count;) {
        const ssize_t more = send(guest.number(), bytes.data() + sent, count - sent, MSG_NOSIGNAL);
        if (more <= 0) return;
        sent += more;
      }
    }
  }

  engine::Descriptor door_;
  std::thread thread_;
};

/// Ten values, as after a battle.
PlayerValuesSync Values(int64_t seed) {
  PlayerValuesSync sync;
  sync.set_source(-1);
  for (uint32_t key = 0; key < 10; ++key) {
    auto* entry = sync.add_values();
    entry->set_key(key);
    entry->set_value(seed * 7919 + key * 104729);
  }
  return sync;
}

void Handle(std::string_view body) { MessageManager::Instance().Process(Packet::PLAYER_VALUES_SYNC, body); }

void Prepare() {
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
  pelm::RC4 cipher(kKey);
  FrameReader reader(kKey);
  std::string bytes(1 << 16, '\0');
  while (state.KeepRunningBatch(kBatch)) {
    for (int i = 0; i < kBatch; ++i) {
      std::string frame =
          *MakeFrame(PacketData({Packet::PLAYER_VALUES_SYNC, 1, 1}, Values(i).SerializeAsString()).ToArray());
      cipher.Crypt(frame);
      if (send(socket.number(), frame.data(), frame.size(), 0) < 0) std::abort();
    }
    for (int handled = 0; handled < kBatch;) {
      const ssize_t count = recv(socket.number(), bytes.data(), bytes.size(), 0);
      reader.Add(std::string_view(bytes).substr(0, count));
      for (; const auto packet = reader.Next(); ++handled) Handle(PacketData(*packet)._body);
    }
  }
}
BENCHMARK(BareLoop)->MeasureProcessCPUTime()->UseRealTime();

void GameConnection(benchmark::State& state) {  // at most 1.6 times the bare loop
  Prepare();
  Echo echo;
  Net& net = Net::Instance();
  The<engine::Routines>().Start(net.Open("127.0.0.1", echo.port));
  while (!net.Connected()) The<engine::FrameLoop>().Step(0);
  static int handled;
  handled = 0;
  MessageManager::Instance().Handle(
      Packet::SCRIPTCALL_NTF, +[](const Packet::ScriptCallNtf&) { ++handled; });
  while (state.KeepRunningBatch(kBatch)) {
    for (int i = 0; i < kBatch; ++i) net.Send(Packet::PLAYER_VALUES_SYNC, Values(i), false);
    net.Send(Packet::SCRIPTCALL_NTF, Packet::ScriptCallNtf(), false);  // the last one
    for (const int before = handled; handled == before; The<engine::FrameLoop>().Step(0))
      std::this_thread::sleep_for(std::chrono::microseconds(100));
  }
  net.Close();
}
BENCHMARK(GameConnection)->MeasureProcessCPUTime()->UseRealTime();

// ---- A frame with a thousand packets

void Handlers(benchmark::State& state) {
  Prepare();
  std::vector<std::string> bodies;
  for (int i = 0; i < kBatch; ++i) bodies.push_back(Values(i).SerializeAsString());
  while (state.KeepRunningBatch(kBatch)) {
    for (const std::string& body : bodies) Handle(body);
  }
}
BENCHMARK(Handlers);

void FrameThatHandlesThem(benchmark::State& state) {  // at most 1.33 times the handlers
  Prepare();
  Echo echo;
  Net& net = Net::Instance();
  The<engine::Routines>().Start(net.Open("127.0.0.1", echo.port));
  while (!net.Connected()) The<engine::FrameLoop>().Step(0);
  while (state.KeepRunningBatch(kBatch)) {
    state.PauseTiming();
    for (int i = 0; i < kBatch; ++i) net.Send(Packet::PLAYER_VALUES_SYNC, Values(i), false);
    std::this_thread::sleep_for(std::chrono::milliseconds(30));  // until all are there
    state.ResumeTiming();
    The<engine::FrameLoop>().Step(0);
  }
  net.Close();
}
BENCHMARK(FrameThatHandlesThem);

const bench::Bound kGameConnection("GameConnection", 1.6, "BareLoop");
const bench::Bound kFrameThatHandlesThem("FrameThatHandlesThem", 1.33, "Handlers");

}  // namespace
