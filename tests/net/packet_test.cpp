#include <gmock/gmock.h>
#include <google/protobuf/wrappers.pb.h>

#include "net/net_trace_log.h"
#include "net/proto_serializer.h"
#include "tests/support/world.h"

namespace {

using google::protobuf::StringValue;
using pelm::NetTraceLog;
using pelm::ProtoSerializer;
using std::string_literals::operator""s;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

class Packets : public tests::World {};

TEST_F(Packets, AreShownOnlyToDevelopers) {
  const std::string packet = "\x01\0\x02\0\x03\x01\xAB"s;
  NetTraceLog::PrintDataSend(packet);
  EXPECT_THAT(info, IsEmpty());

  NetTraceLog::ShowsPackets = true;
  NetTraceLog::PrintDataSend(packet);
  NetTraceLog::PrintDataRecv(packet);
  EXPECT_THAT(info, ElementsAre(EndsWith("：[消息发送]，消息ID:1, 消息序号:2, 确认序号:259"),
                                EndsWith("：[发送数据], 长度:7, 内容:01 00 02 00 03 01 AB "),
                                EndsWith("：[消息接收], 消息ID:1, 消息序号:2, 确认序号:259"),
                                EndsWith("：[接收数据], 内容:01 00 02 00 03 01 AB ")));
  EXPECT_THROW(NetTraceLog::PrintDataSend("short"), std::out_of_range);
}

TEST_F(Packets, BodiesBecomeMessagesOrNone) {
  StringValue message;
  message.set_value("Ada");
  const auto body = ProtoSerializer::Serialize(message);
  EXPECT_EQ(body,
            "\x0A\x03"
            "Ada");
  EXPECT_EQ(ProtoSerializer::Deserialize<StringValue>(*body)->value(), "Ada");
  EXPECT_EQ(ProtoSerializer::Deserialize<StringValue>("")->value(), "");

  EXPECT_FALSE(ProtoSerializer::Deserialize<StringValue>("\x0A\x09 cut"));
  EXPECT_THAT(info, ElementsAre(testing::StartsWith("Protobuf deserialize error ")));
}

}  // namespace
