/*
 * Plays the far side of a connection in memory: what the test says goes through the client's own
 * cutter, and only whole messages queue up.
 */
#include "tests/support/fake_tcp.h"

namespace tests {

void FakeTcp::Link::Say(std::string_view bytes) {
  cutter_->Add(bytes);
  while (const auto message = cutter_->Next()) arrived_.emplace_back(*message);
}

std::optional<std::string_view> FakeTcp::Link::Receive() {
  if (arrived_.empty()) return {};
  // Kept in a member, since the caller gets only a view of it.
  taken_ = std::move(arrived_.front());
  arrived_.pop_front();
  return taken_;
}

std::shared_ptr<engine::TcpConnection> FakeTcp::Connect(const std::string& host, int port,
                                                        std::unique_ptr<engine::MessageCutter> cutter) {
  addresses.push_back(host + ":" + std::to_string(port));
  return links.emplace_back(std::make_shared<Link>(std::move(cutter)));
}

}  // namespace tests
