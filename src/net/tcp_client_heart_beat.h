#pragma once

#include "engine/routine/routine.h"

namespace pelm {

class Net;

/// Keeps a quiet connection alive, and ends one that is dead: after 10 seconds in which nothing was sent or nothing has
/// arrived it asks the server, which then has 5 seconds to say anything at all.
class TcpClientHeartBeat {
 public:
  explicit TcpClientHeartBeat(Net& net);
  ~TcpClientHeartBeat();

  void OnSendPacket();
  void OnRecvPacket();

 private:
  engine::Routine Watch();
  void SendPing();

  Net& net_;
  double sent_at_, received_at_, asked_at_ = 0;  // seconds
  bool has_asked_ = false;                       // the server hasn't answered yet
  engine::RoutineHandle watch_;
};

}  // namespace pelm
