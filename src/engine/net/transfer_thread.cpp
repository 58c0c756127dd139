/*
 * Drives all transfers with one curl multi handle on one thread. Start queues a transfer under the
 * mutex and wakes the loop in Run, which moves it to a map of its own, lets curl work, and passes
 * what has ended to Finish, which posts End to the main thread. After Stop, what still runs is
 * finished as aborted.
 */
#include "engine/net/transfer_thread.h"

#include <map>
#include <utility>

#include "engine/base/main_thread.h"
#include "engine/base/service.h"
#include "engine/net/http.h"
#include "engine/net/transfer.h"

namespace engine {

TransferThread::TransferThread() : main_thread_(The<MainThread>()) {
  curl_multi_setopt(curl_, CURLMOPT_MAX_HOST_CONNECTIONS, long{Http::kMostAtOnce});
  thread_ = std::thread([this] { Run(); });
}

TransferThread::~TransferThread() {
  Stop();
  // Only after the join, for Run uses the handle and takes every transfer out of it before it
  // returns.
  curl_multi_cleanup(curl_);
}

void TransferThread::Start(std::shared_ptr<Transfer> transfer) {
  {
    std::lock_guard lock(mutex_);
    if (!is_stopped_) started_.push_back(std::exchange(transfer, nullptr));
  }
  // Still set only if it was refused; it then ends like any other, through a posted End.
  if (transfer) return Finish(std::move(transfer), CURLE_ABORTED_BY_CALLBACK);
  curl_multi_wakeup(curl_);
}

void TransferThread::Stop() {
  {
    std::lock_guard lock(mutex_);
    is_stopped_ = true;
  }
  curl_multi_wakeup(curl_);
  if (thread_.joinable()) thread_.join();
}

void TransferThread::Run() {
  std::map<CURL*, std::shared_ptr<Transfer>> running;
  auto take_out = [&](CURL* curl, CURLcode code) {
    // Before the map lets go of the transfer, whose destructor frees this handle.
    curl_multi_remove_handle(curl_, curl);
    Finish(std::move(running.extract(curl).mapped()), code);
  };

  for (bool goes_on = true; goes_on;) {
    {
      std::lock_guard lock(mutex_);
      for (auto& transfer : std::exchange(started_, {})) {
        curl_multi_add_handle(curl_, transfer->curl());
        running.emplace(transfer->curl(), std::move(transfer));
      }
      // Read under the same lock as the queue: once it is stopped nothing more is queued, so none
      // is left behind.
      goes_on = !is_stopped_;
    }
    int count = 0;
    curl_multi_perform(curl_, &count);
    while (CURLMsg* message = curl_multi_info_read(curl_, &count)) {
      take_out(message->easy_handle, message->data.result);
    }
    // Each round also asks the transfers whether they were aborted or have been silent for too long.
    constexpr int kRound = 50, kIdle = 60'000;  // milliseconds
    // Start and Stop cut this sleep short with a wakeup.
    if (goes_on) curl_multi_poll(curl_, nullptr, 0, running.empty() ? kIdle : kRound, nullptr);
  }
  while (!running.empty()) take_out(running.begin()->first, CURLE_ABORTED_BY_CALLBACK);
}

void TransferThread::Finish(std::shared_ptr<Transfer> transfer, CURLcode code) {
  transfer->Finish(code);
  main_thread_.Post([transfer = std::move(transfer)] { transfer->End(); });
}

}  // namespace engine
