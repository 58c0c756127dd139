#pragma once

#include <curl/curl.h>

#include <atomic>
#include <chrono>
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/data/md5.h"
#include "engine/net/part_file.h"

namespace engine {

/// One transfer, from its preparation on the main thread through its life on the transfer thread to its end on the main
/// thread.
class Transfer {
 public:
  Transfer(const std::string& url, const char* schemes, float silence_limit, int64_t size_limit);
  ~Transfer();
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;

  // Before the start.
  template <class Value>
  void Set(CURLoption option, Value value) {
    curl_easy_setopt(curl_, option, value);
  }
  void ReceiveInto(std::string path, const std::string& md5);  // without one, any file is right
  void Send(std::string bytes);

  // On the transfer thread.
  CURL* curl() const { return curl_; }
  void Finish(CURLcode code);

  // On the main thread.
  struct Outcome {
    std::string error, status_text, body;
    int64_t status = 0;
  };
  void End();
  bool IsDone() const { return is_done_; }
  Outcome& outcome() { return outcome_; }
  void WhenDone(std::function<void()> call);
  void Abandon();  // nobody is interested any more

  // From any thread.
  void Abort() { is_aborted_ = true; }
  int64_t received() const { return received_; }
  int64_t total() const { return total_; }

 private:
  using Time = std::chrono::steady_clock;

  // What curl calls.
  static size_t OnHeader(char* bytes, size_t, size_t count, void* self);
  static size_t OnBytes(char* bytes, size_t, size_t count, void* self);
  static size_t OnSend(char* buffer, size_t, size_t room, void* self);
  static int OnProgress(void* self, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t sent);

  bool Take(const char* bytes, size_t count);
  bool Fail(std::string error);  // returns false
  void CompleteFile();

  // The transfer thread's, once it has started.
  CURL* curl_ = curl_easy_init();
  char curl_error_[CURL_ERROR_SIZE] = "";
  const int64_t size_limit_;
  const Time::duration silence_limit_;
  std::optional<Time::time_point> last_move_;  // empty while it waits for its turn
  int64_t moved_ = 0, size_ = 0;               // bytes both ways, and of the answer
  std::string to_send_;
  size_t sent_ = 0;
  std::optional<PartFile> file_;
  std::string wanted_md5_;
  std::optional<Md5Stream> md5_;
  Outcome result_;  // becomes the outcome at the end

  std::atomic<bool> is_aborted_ = false;
  std::atomic<int64_t> received_ = 0, total_ = 0;

  // The main thread's.
  bool is_done_ = false;
  Outcome outcome_;
  std::deque<std::function<void()>> when_done_;
};

}  // namespace engine
