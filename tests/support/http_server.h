#pragma once

#include <concepts>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "tests/support/loopback.h"

namespace tests {

/// A web server on the loopback address that answers what the test says, and 404 to everything else.
///
///     HttpServer server;
///     server.Answer("/package.json", "{}");
///     server.AnswerOnce("/package.json", {.status = 500});  // the first request
///     Fetch(server.Url("/package.json"));
class HttpServer {
 public:
  struct Reply {
    int status = 200;
    std::string body;
    std::vector<std::string> headers;  // "Location: /elsewhere"
    bool chunked = false;              // doesn't tell the length
    float delay = 0;                   // seconds of real time before it begins
    size_t stall_at = SIZE_MAX;        // falls silent after so many bytes of the body
    size_t cut_at = SIZE_MAX;          // ends the connection after so many
  };
  struct Request {
    std::string method, path, query, headers, body;
  };

  HttpServer();
  ~HttpServer();

  std::string Url(const std::string& path = "") const;

  void Answer(const std::string& path, Reply reply);
  void Answer(const std::string& path, std::convertible_to<std::string> auto body) {
    Answer(path, Reply{.body = std::move(body)});
  }
  /// Goes before the lasting answer; several are given in their order.
  void AnswerOnce(const std::string& path, Reply reply);

  /// Lets all replies that are delayed or stalled now go on.
  void GoOn();

  /// What was asked so far.
  std::vector<Request> Requests() const;

 private:
  struct Replies {
    std::deque<Reply> once;
    Reply lasting{.status = 404};
  };
  void Serve(Connection& connection);
  void Send(const Reply& reply, bool with_body, int call, Connection& connection);
  void Pause(float seconds, int call);

  mutable std::mutex mutex_;
  std::condition_variable called_;
  int calls_ = 0;  // to go on
  bool is_closing_ = false;
  std::map<std::string, Replies> replies_;
  std::vector<Request> requests_;
  LoopbackServer server_;  // the last member: its threads use the others
};

}  // namespace tests
