/*
 * Answers one request per connection, on that connection's thread: it reads the request, chooses a
 * reply by path and sends it with the pauses and breaks that the reply asks for. One mutex guards
 * the replies, the recorded requests and the counter of calls, and it is free while bytes are
 * sent. A waiting reply goes on when its time is up, when the counter changes or when the server
 * closes.
 */
#include "tests/support/http_server.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <memory>
#include <sstream>
#include <utility>

namespace tests {

HttpServer::HttpServer() : server_([this](Connection& connection) { Serve(connection); }) {}

HttpServer::~HttpServer() {
  // Has to happen before server_ is destroyed, which joins the threads: a stalled reply would hold
  // that up for as long as an hour.
  std::lock_guard lock(mutex_);
  is_closing_ = true;
  called_.notify_all();
}

std::string HttpServer::Url(const std::string& path) const {
  return "http://127.0.0.1:" + std::to_string(server_.port()) + path;
}

void HttpServer::Answer(const std::string& path, Reply reply) {
  std::lock_guard lock(mutex_);
  replies_[path].lasting = std::move(reply);
}

void HttpServer::AnswerOnce(const std::string& path, Reply reply) {
  std::lock_guard lock(mutex_);
  replies_[path].once.push_back(std::move(reply));
}

void HttpServer::GoOn() {
  std::lock_guard lock(mutex_);
  ++calls_;
  called_.notify_all();
}

std::vector<HttpServer::Request> HttpServer::Requests() const {
  std::lock_guard lock(mutex_);
  return requests_;
}

static std::string Unescaped(const std::string& path) {
  std::unique_ptr<char, decltype(&curl_free)> text(curl_easy_unescape(nullptr, path.c_str(), 0, nullptr), curl_free);
  return text.get();
}

static HttpServer::Request ReadRequest(Connection& connection) {
  HttpServer::Request request;
  std::string first = connection.ReadLine();  // GET /path?query HTTP/1.1
  request.method = first.substr(0, first.find(' '));
  first.erase(0, request.method.size() + 1);
  std::string target = first.substr(0, first.find(' '));
  // Without a question mark end is the whole length and the query stays empty; "/a?b=1" gives "/a"
  // and "b=1".
  size_t end = std::min(target.find('?'), target.size());
  request.path = Unescaped(target.substr(0, end));
  if (end < target.size()) request.query = target.substr(end + 1);

  size_t length = 0;
  for (std::string line; !(line = connection.ReadLine()).empty();) {
    request.headers += line + "\n";
    if (line.starts_with("Content-Length: ")) length = std::stoul(line.substr(16));
  }
  request.body = connection.Read(length);
  return request;
}

void HttpServer::Serve(Connection& connection) {
  Request request = ReadRequest(connection);
  if (request.method.empty()) return;  // the client went without a word
  bool with_body = request.method != "HEAD";
  Reply reply;
  int call;
  {
    std::lock_guard lock(mutex_);
    // A path that nobody has set gets a new entry here, with 404 as its lasting reply.
    Replies& replies = replies_[request.path];
    reply = replies.lasting;
    if (!replies.once.empty()) {
      reply = std::move(replies.once.front());
      replies.once.pop_front();
    }
    // Read under the lock that also records the request. If a test sees the request and calls GoOn
    // before Pause begins, the counter already differs and the call isn't lost.
    call = calls_;
    requests_.push_back(std::move(request));
  }
  Send(reply, with_body, call, connection);
}

void HttpServer::Send(const Reply& reply, bool with_body, int call, Connection& connection) {
  if (reply.delay > 0) Pause(reply.delay, call);
  std::string head = "HTTP/1.1 " + std::to_string(reply.status) + "\r\nConnection: close\r\n";
  for (const std::string& header : reply.headers) head += header + "\r\n";
  // The length is that of the full body even if cut_at shortens it, so the client can tell that
  // bytes are missing.
  head += reply.chunked ? "Transfer-Encoding: chunked" : "Content-Length: " + std::to_string(reply.body.size());
  connection.Send(head + "\r\n\r\n");
  if (!with_body) return;

  auto send = [&](const std::string& part) {
    if (!reply.chunked) return connection.Send(part);
    std::ostringstream size;
    size << std::hex << part.size();
    connection.Send(size.str() + "\r\n" + part + "\r\n");
  };
  // With 10 bytes, stall_at 3 and cut_at 8, it sends 3 bytes, waits, and sends 5 more.
  std::string body = reply.body.substr(0, reply.cut_at);
  if (reply.stall_at < body.size()) {
    // An empty chunk would mean the end of the body, so none is sent before a stall at 0.
    if (reply.stall_at > 0) send(body.substr(0, reply.stall_at));
    Pause(3600, call);
    body.erase(0, reply.stall_at);
  }
  if (!body.empty()) send(body);
  // The empty chunk ends a chunked body; a cut one goes without it and so looks broken off.
  if (reply.chunked && reply.cut_at >= reply.body.size()) send("");
}

void HttpServer::Pause(float seconds, int call) {
  std::unique_lock lock(mutex_);
  called_.wait_for(lock, std::chrono::duration<float>(seconds), [&] { return calls_ != call || is_closing_; });
}

}  // namespace tests
