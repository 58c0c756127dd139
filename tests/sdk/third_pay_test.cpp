/*
 * Asks a local HTTP server whether third-party payment is allowed and checks the flag that
 * results. It takes status 200 and the code 100000, as a number or as text, to allow it; a missing
 * code or an empty body forbids it.
 */
#include "sdk/third_pay.h"

#include "sdk/sdk_manager.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace {

using pelm::SDKManager;

class ThirdPay : public tests::World {};

TEST_F(ThirdPay, IsAllowedOnlyByAClearYes) {
  const struct {
    const char* answer;
    int status;
    bool is_allowed;
  } rows[] = {
      {R"({"code": 100000})", 200, true},
      {R"({"code": "100000"})", 200, true},
      {R"({"code": 100000})", 500, false},
      {R"({"code": 0})", 200, false},
      {"{}", 200, false},
      {"", 200, false},
  };
  tests::HttpServer server;
  SDKManager::platformConfig = {{"extra_params", server.Url("/pay")}, {"app_id", "7"}};
  for (const auto& row : rows) {
    // Starts from the opposite of what is expected, so an answer that leaves the flag alone fails
    // the row.
    SDKManager::SupportThirdPay = !row.is_allowed;
    server.Answer("/pay", {.status = row.status, .body = row.answer});
    info.clear();
    pelm::AskForThirdPay("ada");
    // The request runs in the background; a line in the info log is the sign that its answer has
    // been dealt with.
    WaitUntil([&] { return !info.empty(); });
    EXPECT_EQ(SDKManager::SupportThirdPay, row.is_allowed) << row.status << row.answer;
  }
  // The config above names no channel, so that field is sent empty.
  EXPECT_EQ(server.Requests().front().body, "userId=ada&appId=7&channelId=");
  errors.clear();
}

}  // namespace
