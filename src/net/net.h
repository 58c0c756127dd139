#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/event/event.h"
#include "engine/object/behaviour.h"

namespace google::protobuf {
class Message;
}

namespace pelm {

class PacketLedger;
struct PacketData;
class TcpClient;
class TcpClientHeartBeat;

/// How a question to a server ended.
enum class Outcome { Accepted, Unreachable, Refused };

/// The way to the login server and to the game server. There is one connection at a time; what arrives on it goes to
/// the MessageManager, once a frame. A server that talks without end gets a part of each frame.
///
///     co_await Net::Instance().Open(Client::GameUrls);
///     if (Net::Instance().Connected()) Net::Instance().Send(Packet::LISTROLE_REQ, Packet::ListRoleReq(), true);
class Net : public engine::Behaviour {
 public:
  static Net& Instance();
  Net();
  ~Net() override;

  // ---- The connection. These take their time; a new attempt, or an end, ends the one that is under way.
  /// To one of these servers, each as "host:port". They are tried one after the other, in any order.
  engine::Routine Open(std::vector<std::string> urls);
  engine::Routine Open(std::string host, int port);
  /// To the same server again. Requests that it hasn't got stay in the queue.
  engine::Routine Connect();
  bool Connected() const { return is_connected_; }

  /// Once for each connection that drops.
  engine::Event<> OnDisconnectHandler;
  void Disconnect();  // as if it had dropped
  void Close();       // for good: no event, and nothing is kept

  void StartHeartBeat();
  void CloseHeartBeat();

  // ---- What is said on it.
  /// A request is kept until the server has it, also over a connection that drops. Throws std::length_error if the
  /// message is too long for a packet.
  void Send(uint16_t id, const google::protobuf::Message& message, bool retrans);

  // ---- After a drop.
  /// Goes on where the connection has dropped: `login` connects to the same server again and logs in there. If that is
  /// accepted, the server gets the requests that were lost or had to wait.
  engine::RoutineOf<Outcome> ComeBack(engine::RoutineOf<Outcome> login);

  // Its steps. The server's next packet says how many packets it has got. RetransCmd sends it the other requests.
  void ResetSeqAndWaitRestore();
  void SetUseReverifyingSeq(bool use);  // for the packet that the server doesn't count: the login
  void RetransCmd();

 private:
  void Update() override;
  void OnDestroy() override;

  engine::Routine Attempt(engine::Routine attempt);
  engine::Routine TryAll(std::vector<std::string> urls);
  engine::Routine TryOne(std::string host, int port);
  engine::Routine TryAgain();
  void Forget();
  void SendPacket(const PacketData& packet);
  bool Receive();

  std::unique_ptr<TcpClient> client_;
  std::unique_ptr<TcpClientHeartBeat> heart_beat_;
  std::unique_ptr<PacketLedger> ledger_;
  engine::RoutineHandle attempt_;
  bool is_connected_ = false;
};

}  // namespace pelm
