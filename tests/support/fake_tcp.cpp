#include "tests/support/fake_tcp.h"

namespace tests {

void FakeTcp::Link::Say(std::string_view bytes) {
  cutter_->Add(bytes);
  while (std::optional<std::string> message = cutter_->Next()) arrived_.push_back(std::move(*message));
}

std::optional<std::string> FakeTcp::Link::Receive() {
  if (arrived_.empty()) return {};
  std::string message = std::move(arrived_.front());
  arrived_.pop_front();
  return message;
}

std::shared_ptr<engine::TcpConnection> FakeTcp::Connect(const std::string& host, int port,
                                                        std::unique_ptr<engine::MessageCutter> cutter) {
  addresses.push_back(host + ":" + std::to_string(port));
  return links.emplace_back(std::make_shared<Link>(std::move(cutter)));
}

}  // namespace tests
