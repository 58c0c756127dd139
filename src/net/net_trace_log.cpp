/*
 * Writes a packet to the log in two entries, first the numbers of its head and then its bytes in
 * hexadecimal. PrintHead runs first and throws for a packet under six bytes, so nothing is logged
 * for it. GetTickCount stands apart and only reads the clock.
 */
#include "net/net_trace_log.h"

#include "engine/base/log.h"
#include "engine/data/date_time.h"
#include "engine/data/format.h"
#include "net/packet/packet_head.h"

namespace pelm {

using engine::Format;
using engine::The;

uint64_t NetTraceLog::GetTickCount() {
  const auto since_1970 = The<engine::Clock>().Now().time_since_epoch();
  return static_cast<uint64_t>(std::chrono::duration_cast<std::chrono::milliseconds>(since_1970).count());
}

static std::string Stamp() { return engine::DateTime::Local().ToText("yyyy-MM-dd HH:mm:ss.ffff"); }

// The format's places are fixed: 0 is the time, 1 the id, 2 the packet's number, 3 the
// acknowledged one.
static void PrintHead(const char* format, std::string_view packet) {
  PacketHead head;
  head.ParseFromArray(packet);
  The<engine::Log>().Info(Format(format, Stamp(), head._id, head._seq, head._ack));
}

static std::string Dump(std::string_view packet) {
  std::string dump;
  // The cast keeps bytes from 0x80 up from turning negative where char is signed; 0x0A and 0xFF
  // become "0A FF ".
  for (const char byte : packet) dump += Format("{0:X2} ", static_cast<uint8_t>(byte));
  return dump;
}

void NetTraceLog::PrintDataSend(std::string_view packet) {
  PrintHead("{0}：[消息发送]，消息ID:{1}, 消息序号:{2}, 确认序号:{3}", packet);
  The<engine::Log>().Info(Format("{0}：[发送数据], 长度:{1}, 内容:{2}", Stamp(), packet.size(), Dump(packet)));
}

void NetTraceLog::PrintDataRecv(std::string_view packet) {
  PrintHead("{0}：[消息接收], 消息ID:{1}, 消息序号:{2}, 确认序号:{3}", packet);
  The<engine::Log>().Info(Format("{0}：[接收数据], 内容:{1}", Stamp(), Dump(packet)));
}

}  // namespace pelm
