#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/routine/routine.h"

namespace engine {

class Transfer;
class TransferThread;

bool IsOnThisMachine(std::string_view url);  // by its host: "http://localhost:8000/"

/// A transfer that was started. Look at it each frame, or wait for its end in a routine:
///
///     HttpRequest request = The<Http>().Get(address);
///     co_await request;
///     if (request.Error().empty()) Use(request.Body());
///
/// Copies stand for the same transfer. When the last one goes, the transfer is aborted and calls nobody.
class HttpRequest {
 public:
  /// Changes at the start of a frame only. Every request ends, also one that is refused or aborted.
  bool IsDone() const;

  // The outcome; empty until it is done.
  const std::string& Error() const;       // empty after a success; a status of 400 or more is an error
  int64_t Status() const;                 // 200; 0 without an answer
  const std::string& StatusText() const;  // "200 OK"
  std::string& Body() const;              // also that of an error; move a large one out

  /// 0 to 1. Rises with the bytes that arrive, also when the server doesn't say how many there will be.
  float Progress() const;
  int64_t ReceivedBytes() const;
  int64_t TotalBytes() const;  // 0 while unknown

  void Abort();

  /// Called once, at the end, as is everyone else who asked. To let a transfer go on without keeping it, capture it
  /// here.
  void WhenDone(std::function<void()> call);
  Until operator co_await() const;

 private:
  friend class Http;
  explicit HttpRequest(std::shared_ptr<Transfer> transfer);

  std::shared_ptr<Transfer> transfer_;
};

struct FtpLogin {
  std::string user, password;
  bool encrypted = true;  // a server that can't encrypt is told nothing
};

/// Transfers over the network. They run on a thread of their own, and end at the start of a frame. They write nothing
/// to the log: addresses can hold secrets.
///
/// A server is never asked for more than kMostAtOnce things at a time. The next one is asked for as soon as another has
/// arrived, also within a frame.
class Http {
 public:
  using Form = std::vector<std::pair<std::string, std::string>>;
  static constexpr int kMostAtOnce = 10;
  static constexpr int64_t kMostInMemory = 64 << 20;
  // Errors that one can act on.
  static constexpr const char* kTimedOut = "Timed out";
  static constexpr const char* kOtherFile = "The server sent another file than was wanted";

  Http();
  ~Http();
  static std::unique_ptr<Http> MakeDefault();

  /// From an http, https or file address into memory, which has room for kMostInMemory bytes.
  HttpRequest Get(const std::string& url);
  /// The same into a file, which appears, or is replaced, when all of it is there.
  ///
  /// If its digest is known, another file is an error. The download then doesn't wait until the disk has all of it,
  /// which is much faster for many files: whoever opens it after a power cut can tell.
  HttpRequest Download(const std::string& url, std::string path, const std::string& md5 = {});
  /// The status only, also that of a redirect.
  HttpRequest Head(const std::string& url);
  HttpRequest Post(const std::string& url, const Form& form);

  HttpRequest FtpStore(const std::string& url, const FtpLogin& login, std::string bytes);
  HttpRequest FtpFetch(const std::string& url, const FtpLogin& login);

  // They hold for the requests that are made afterwards.
  float silence_limit = 10;               // seconds without a byte until a transfer is given up
  int64_t size_limit = int64_t{1} << 30;  // bytes of a file

  /// Ends all transfers and refuses new ones.
  void ShutDown();

 private:
  std::shared_ptr<Transfer> Make(const std::string& url, const char* schemes);
  std::shared_ptr<Transfer> MakeFtp(const std::string& url, const FtpLogin& login);
  HttpRequest Start(std::shared_ptr<Transfer> transfer);

  std::unique_ptr<TransferThread> thread_;
};

}  // namespace engine
