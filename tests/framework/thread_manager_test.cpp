/*
 * Downloads files from a local test server through the thread manager and collects what it
 * reports. Events go in by method name with a map and a callback, as from a script; reports come
 * back while the test waits, both to the callback and to the views. One test follows two downloads
 * to their end, the other checks that failures reach the log but not the callback.
 */
#include "framework/thread_manager.h"

#include <gmock/gmock.h>

#include "engine/ui/graphics/text.h"
#include "framework/facade/app_view.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace {

using engine::Value;
using testing::AllOf;
using testing::EndsWith;
using testing::StartsWith;

class Downloads : public tests::World {
 protected:
  /// As a script does it.
  void AddEvent(const char* key, Value::List parameters, std::vector<std::string>& reports) {
    // The callback holds the list by reference, so the list must outlive the downloads. ToText
    // puts strings in quotes, which the expected texts have to contain as well.
    const engine::Callable report(
        [&reports](const pelm::NotiData& data) { reports.push_back(data.evName + " " + data.evParam.ToText()); });
    engine::CallMethod(threads, "AddEvent",
                       std::vector<Value>{Value::Map{{"Key", key}, {"evParams", std::move(parameters)}}, report});
  }

  tests::HttpServer server;
  pelm::ThreadManager& threads = Make("GameManager").Add<pelm::ThreadManager>();
  std::string path = engine::The<engine::Folders>().data + "/map.txt";
};

TEST_F(Downloads, TellTheirProgressAndTheirEndToTheLatestCallbackAndToTheViews) {
  auto& view = Make("GlobalGenerator").Add<pelm::AppView>();
  auto* shown = view.object().AllBelow<engine::Text>().back();
  const auto end_of = [](const std::string& file) { return "UpdateDownload \"" + file + '"'; };
  std::vector<std::string> earlier, reports;
  // The server holds this answer back halfway until GoOn, so the big file can't end before the
  // test wants it to.
  server.Answer("/map", {.body = std::string(100'000, 'x'), .stall_at = 50'000});
  server.Answer("/tiny", "tiny");
  AddEvent("UpdateDownload", {server.Url("/map"), path}, earlier);
  AddEvent("UpdateDownload", {server.Url("/tiny"), path + "2"}, reports);
  // Nothing is reported from within the call itself, only while the test waits.
  EXPECT_TRUE(reports.empty());
  WaitUntil([&] { return std::ranges::count(reports, end_of(path + "2")) == 1; });
  EXPECT_THAT(reports.front(), AllOf(StartsWith("UpdateProgress "), EndsWith(" kb/s\"")));

  WaitUntil([&] { return server.Requests().size() == 2; });  // the small file may have been the first
  server.GoOn();
  WaitUntil([&] { return reports.back() == end_of(path); });
  EXPECT_EQ(engine::ReadFile(path).bytes.size(), 100'000u);
  EXPECT_EQ(shown->GetText(), path);
  // The second event replaced the callback for both downloads: even the end of the first one went
  // to the later list.
  EXPECT_TRUE(earlier.empty());
}

TEST_F(Downloads, ThatFailSaySoInTheLogOnly) {
  std::vector<std::string> reports;
  AddEvent("UpdateDownload", {server.Url("/nowhere"), path}, reports);
  AddEvent("UpdateDownload", {server.Url("/nowhere")}, reports);  // to where?
  AddEvent("Else", {}, reports);
  // Three events make only two errors, since the unknown key is passed over without a word.
  WaitUntil([&] { return errors.size() == 2; });
  ExpectLogged("The download to " + path + " failed: ");
  ExpectLogged("a download needs an address and a path");
  EXPECT_FALSE(engine::IsFile(path));
  EXPECT_TRUE(reports.empty());
}

}  // namespace
