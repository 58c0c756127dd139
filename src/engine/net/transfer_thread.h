#pragma once

#include <curl/curl.h>

#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

class MainThread;
class Transfer;

/// Carries out all transfers side by side and hands each to the main thread when it has ended, for whatever reason.
class TransferThread {
 public:
  TransferThread();
  ~TransferThread();

  void Start(std::shared_ptr<Transfer> transfer);
  void Stop();

 private:
  void Run();
  void Finish(std::shared_ptr<Transfer> transfer, CURLcode code);

  MainThread& main_thread_;
  CURLM* curl_ = curl_multi_init();

  std::mutex mutex_;
  std::vector<std::shared_ptr<Transfer>> started_;  // and not yet taken over
  bool is_stopped_ = false;

  std::thread thread_;  // the last member: it uses the others
};

}  // namespace engine
