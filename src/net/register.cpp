#include "net/register.h"

#include "net/message_manager.h"
#include "net/messages/ids.pb.h"
#include "net/messages/state.pb.h"

namespace pelm {

/// That something has arrived is all that matters.
static void PacketHandlerClientPingRep(const Packet::ClientPing*) {}

void RegisterNet() { MessageManager::Instance().Handle(Packet::CLIENT_PING, PacketHandlerClientPingRep); }

}  // namespace pelm
