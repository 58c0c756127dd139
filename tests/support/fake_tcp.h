#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/net/tcp.h"

namespace tests {

/// Connections without a network: the test is the other side.
///
///     engine::Replaced<engine::Tcp, FakeTcp> tcp;
///     tcp->links.back()->Accept();
class FakeTcp : public engine::Tcp {
 public:
  class Link : public engine::TcpConnection {
   public:
    explicit Link(std::unique_ptr<engine::MessageCutter> cutter) : cutter_(std::move(cutter)) {}

    void LookUp() { state_ = State::LookingUp; }  // until the next of these
    // What the other side does.
    void Accept() { state_ = State::Open; }
    void Refuse(std::string error) { state_ = State::Broken, error_ = std::move(error); }
    void Say(std::string_view bytes);
    void HangUp() { state_ = State::Closed; }

    std::string sent;  // by the client

    State GetState() const override { return state_; }
    std::string Error() const override { return error_; }
    void Send(std::string_view bytes) override { sent += bytes; }
    std::optional<std::string_view> Receive() override;
    void Close() override { state_ = State::Closed; }

   private:
    State state_ = State::Connecting;
    std::string error_;
    const std::unique_ptr<engine::MessageCutter> cutter_;
    std::deque<std::string> arrived_;
    std::string taken_;
  };

  std::vector<std::shared_ptr<Link>> links;  // in the order of connecting

  std::shared_ptr<engine::TcpConnection> Connect(const std::string& host, int port,
                                                 std::unique_ptr<engine::MessageCutter> cutter) override;
  std::vector<std::string> addresses;  // of the same
};

}  // namespace tests
