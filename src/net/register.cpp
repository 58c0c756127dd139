#include "net/register.h"

#include "net/message_manager.h"
#include "net/messages/ids.pb.h"

namespace pelm {

/// Net has heard already that something has arrived.
static void PacketHandlerClientPingRep() {}

void RegisterNet() { MessageManager::Instance().Handle(Packet::CLIENT_PING, PacketHandlerClientPingRep); }

}  // namespace pelm
