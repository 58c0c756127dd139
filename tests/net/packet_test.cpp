/*
 * Checks the way of a message to the server and back, layer by layer: protobuf bodies, the log of
 * the head, the RC4 cipher, and frames with their length and compression. Many expected bytes are
 * literals, so a change of the wire format shows here. FrameStream joins the layers: PackFrame
 * builds a stream, and Read enciphers it and feeds it in random pieces to a FrameReader, which
 * must stay in step with the fixture's own cipher from one Read to the next.
 */
#include <gmock/gmock.h>

#include "engine/base/random.h"
#include "net/messages/login.pb.h"
#include "net/net_trace_log.h"
#include "net/packet/frame.h"
#include "net/packet/packet_data.h"
#include "net/packet/proto_serializer.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::FitsIntoFrame;
using pelm::FrameReader;
using pelm::NetTraceLog;
using pelm::PacketData;
using pelm::PackFrame;
using pelm::ProtoSerializer;
using std::string_literals::operator""s;
using testing::Each;
using testing::ElementsAre;
using testing::EndsWith;
using testing::StartsWith;

class Packets : public tests::World {};

TEST_F(Packets, CanBeSeenInTheLog) {
  // The head is three little-endian 16-bit numbers: 01 00 is 1, 02 00 is 2 and 03 01 is 3 + 256 =
  // 259. Without the s suffix the text would end at the first zero byte.
  const std::string packet = "\x01\0\x02\0\x03\x01\xAB"s;
  NetTraceLog::PrintDataSend(packet);
  NetTraceLog::PrintDataRecv(packet);
  EXPECT_THAT(info, ElementsAre(EndsWith("：[消息发送]，消息ID:1, 消息序号:2, 确认序号:259"),
                                EndsWith("：[发送数据], 长度:7, 内容:01 00 02 00 03 01 AB "),
                                EndsWith("：[消息接收], 消息ID:1, 消息序号:2, 确认序号:259"),
                                EndsWith("：[接收数据], 内容:01 00 02 00 03 01 AB ")));
  EXPECT_THROW(NetTraceLog::PrintDataSend("short"), std::out_of_range);
}

TEST_F(Packets, BodiesBecomeMessagesOrNone) {
  Packet::EnterRoleReq request;
  // 2^32 no longer fits into 32 bits. After the tag 08 it takes five varint bytes: four with seven
  // zero bits each, then 0x10, for 16 * 2^28.
  request.set_roleid(4294967296);
  const auto body = ProtoSerializer::Serialize(request);
  EXPECT_EQ(body, "\x08\x80\x80\x80\x80\x10");
  EXPECT_EQ(ProtoSerializer::Deserialize<Packet::EnterRoleReq>(*body)->roleid(), 4294967296u);
  EXPECT_EQ(ProtoSerializer::Deserialize<Packet::LoginRep>("")->errcode(), Packet::LoginRep::SUCCESS);

  EXPECT_FALSE(ProtoSerializer::Deserialize<Packet::LoginRep>("\x0A\x09 cut"));
  EXPECT_FALSE(ProtoSerializer::Deserialize<Packet::LoginRep>("\x08\x07"));  // a code that nobody knows
  EXPECT_THAT(info, Each(StartsWith("Protobuf deserialize error ")));
  // Each also holds for an empty log, so the count is needed.
  EXPECT_EQ(info.size(), 2u);
}

TEST_F(Packets, ATicketGoesBackWithFieldsThatAreUnknownHere) {
  // Ten bytes: field 1 with "s", field 2 with 7 and field 13 with "new". The request puts the tag
  // 0A and the length 0A before them.
  const std::string ticket = "\x0A\x01s\x10\x07\x6A\x03new";
  Packet::TokenLoginReq request;
  ASSERT_TRUE(request.mutable_token()->ParseFromString(ticket));
  EXPECT_EQ(request.SerializeAsString(), "\x0A\x0A" + ticket);
}

TEST_F(Packets, TheCipherIsThePublishedOne) {
  std::string text = "Plaintext";
  pelm::RC4("Key").Crypt(text);
  EXPECT_EQ(text, "\xBB\xF3\x16\xE8\xD9\x40\xAF\x0A\xD3");
}

TEST_F(Packets, TravelInFramesThatAreCompressedFrom129BytesOn) {
  const PacketData packet({3, 1, 0}, "\x08\x01");
  EXPECT_EQ(PackFrame(packet.ToArray()), "\x08\0\0\0\x03\0\x01\0\0\0\x08\x01"s);
  EXPECT_EQ(PackFrame(std::string(128, 'x')).substr(0, 4), "\x80\0\0\0"s);
  const std::string compressed = PackFrame(std::string(129, 'x'));
  EXPECT_EQ(compressed[3], '\x40');
  EXPECT_EQ(compressed[4], '\x78');  // with which zlib begins
}

TEST_F(Packets, WhatFitsIntoAFrameStillDoesWithAnotherHead) {
  PacketData packet({3, 1, 0}, std::string(74'700, ' '));
  // Random bytes shrink little, and the loop below trims the body until it just fits. Another
  // sequence number can change the compressed size slightly, and PackFrame must still not throw.
  for (char& letter : packet._body) letter = static_cast<char>(The<engine::Random>().Whole(0, 128));
  while (!FitsIntoFrame(packet)) packet._body.pop_back();
  EXPECT_GT(packet._body.size(), 74'000u);
  for (uint16_t i = 0; i < 30; ++i) {
    packet._head._seq = static_cast<uint16_t>(i * 2083);
    PackFrame(packet.ToArray());
  }
}

/// A connection brings frames in any pieces, and a bad server may send anything.
class FrameStream : public Packets {
 protected:
  std::string Noise(int most) {
    std::string noise(The<engine::Random>().Whole(0, most), ' ');
    for (char& byte : noise) byte = static_cast<char>(The<engine::Random>().Whole(0, 256));
    return noise;
  }
  /// Hands bytes to the reader as the other side enciphers them, in pieces.
  std::vector<std::string> Read(std::string bytes) {
    cipher.Crypt(bytes);
    std::vector<std::string> packets;
    for (size_t size = 0; !bytes.empty(); bytes.erase(0, size)) {
      size = The<engine::Random>().Whole(1, 400);
      reader.Add(std::string_view(bytes).substr(0, size));
      while (const auto packet = reader.Next()) packets.emplace_back(*packet);
    }
    return packets;
  }

  FrameReader reader{"key"};
  pelm::RC4 cipher{"key"};
};

TEST_F(FrameStream, ComeOutAsTheyWentInHoweverTheyAreCut) {
  std::vector<std::string> packets;
  std::string stream;
  for (int i = 0; i < 300; ++i) stream += PackFrame(packets.emplace_back(Noise(i % 10 ? 200 : 5000)));
  EXPECT_EQ(Read(stream), packets);
}

TEST_F(FrameStream, DamagedOnesAreLeftOutAndTheNextIsRead) {
  std::string compressed = PackFrame(std::string(500, 'x'));
  // The bit flips behind the four length bytes, so the frame still ends where it did and the next
  // one can be found.
  compressed[10] ^= 1;
  std::string huge = PackFrame(std::string(17 << 20, 'x'));  // which would fill the memory
  EXPECT_THAT(Read(compressed + huge + PackFrame("whole")), ElementsAre("whole"));
  // Noise comes last, as it may leave the reader waiting for the rest of a frame that was only
  // noise.
  for (int i = 0; i < 20'000; ++i) Read(Noise(64));
  EXPECT_THAT(info, Each(StartsWith("A packet of the server is left out: ")));
}

}  // namespace
