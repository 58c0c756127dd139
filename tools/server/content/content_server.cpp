#include "tools/server/content/content_server.h"

#include <httplib.h>

#include <stdexcept>

#include "assets/pack/package_builder.h"
#include "engine/data/json.h"
#include "engine/device/files.h"

namespace server {

using engine::Json;

/// A server list of the sources, with the servers and the content that there really are.
static std::string Complete(const std::string& server_list, const std::string& version, GamePorts game) {
  Json list = engine::ParseJson(server_list);
  list["version_max"] = version;
  const auto address = [](int port) { return Json::array({"127.0.0.1:" + std::to_string(port)}); };
  for (Json& server : list["servers"]) {
    server["urls_login"] = address(game.login);
    server["urls_game"] = address(game.game);
  }
  return engine::WriteJson(list, true);
}

/// What was published for a package, or else its own content. Somebody may be publishing right now.
static std::string ContentOf(const std::string& package) {
  const std::string published = pelm::PublishedContent(package);
  return engine::IsFolder(published) ? published : package;
}

static engine::FileContent ReadWithin(const std::string& folder, const std::string& name) {
  return engine::ReadFile(engine::PathWithin(folder, name).value_or(""));
}

static void Send(engine::FileContent file, httplib::Response& response) {
  response.status = file ? 200 : 404;
  if (file) response.set_content(std::move(file.bytes), "application/octet-stream");
}

ContentServer::ContentServer(const std::string& sample, const std::string& package, int port, GamePorts game)
    : server_(std::make_unique<httplib::Server>()) {
  if (!package.empty()) {
    server_->Get("/[^/]+/assets/(.+)", [=](const httplib::Request& request, httplib::Response& response) {
      Send(ReadWithin(ContentOf(package), request.matches[1]), response);
    });
  }
  server_->Get("/(.+)", [=](const httplib::Request& request, httplib::Response& response) {
    engine::FileContent file = ReadWithin(sample + "/server", request.matches[1]);
    if (file && request.path.ends_with("/server_list.json")) {
      file.bytes = Complete(file.bytes, pelm::PublishedVersion(sample, package), game);
    }
    Send(std::move(file), response);
  });

  // Clients keep a handful of connections, and each has a thread.
  server_->new_task_queue = [] { return new httplib::ThreadPool(64); };
  server_->set_keep_alive_max_count(SIZE_MAX);
  server_->set_keep_alive_timeout(1);  // its end waits for idle ones
  server_->set_tcp_nodelay(true);
  port_ = port == 0 ? server_->bind_to_any_port("127.0.0.1") : server_->bind_to_port("127.0.0.1", port) ? port : -1;
  if (port_ < 0) throw std::runtime_error("port " + std::to_string(port) + " can't be had for the content server");
  thread_ = std::thread([this] { server_->listen_after_bind(); });
  while (!server_->is_running()) std::this_thread::yield();
}

ContentServer::~ContentServer() {
  server_->stop();
  thread_.join();
}

}  // namespace server
