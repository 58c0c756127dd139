/*
 * Starts web and FTP requests with curl and hands out handles to them. Each request begins as a
 * Transfer from Make, gets its options, and goes through Start to the transfer thread, while the
 * caller keeps an HttpRequest that reads the state of that same Transfer. Options have to be set
 * before Start, because from then on the thread works with it.
 */
#include "engine/net/http.h"

#include <cstdlib>

#include "engine/base/service.h"
#include "engine/net/transfer.h"
#include "engine/net/transfer_thread.h"

namespace engine {

bool IsOnThisMachine(std::string_view url) {
  const size_t scheme = url.find("://");
  const std::string_view host = scheme == url.npos ? url : url.substr(scheme + 3);
  return host.starts_with("127.") || host.starts_with("localhost") || host.starts_with("[::1]");
}

// The copies of a request share a pointer of their own, apart from the transfer thread's, so that the last one is
// noticed.
HttpRequest::HttpRequest(std::shared_ptr<Transfer> transfer)
    : transfer_(transfer.get(), [transfer](Transfer*) { transfer->Abandon(); }) {}

bool HttpRequest::IsDone() const { return transfer_->IsDone(); }
const std::string& HttpRequest::Error() const { return transfer_->outcome().error; }
int64_t HttpRequest::Status() const { return transfer_->outcome().status; }
const std::string& HttpRequest::StatusText() const { return transfer_->outcome().status_text; }
// Copies of a request share one transfer, so a body that is changed or moved out through one of
// them is changed for all.
std::string& HttpRequest::Body() const { return transfer_->outcome().body; }
int64_t HttpRequest::ReceivedBytes() const { return transfer_->received(); }
int64_t HttpRequest::TotalBytes() const { return transfer_->total(); }

float HttpRequest::Progress() const {
  if (IsDone() && Error().empty()) return 1;
  constexpr double kHalfWay = 1 << 20;  // bytes, where nobody knows how many there will be
  double received = static_cast<double>(ReceivedBytes());
  // Without a known size the value creeps towards 1 and never gets there: 1 MiB received gives
  // 0.5, and 3 MiB give 0.75. A request that failed also ends up here and keeps the share that it
  // had reached.
  double total = TotalBytes() > 0 ? static_cast<double>(TotalBytes()) : received + kHalfWay;
  return static_cast<float>(received / total);
}

void HttpRequest::Abort() { transfer_->Abort(); }
void HttpRequest::WhenDone(std::function<void()> call) { transfer_->WhenDone(std::move(call)); }

Until HttpRequest::operator co_await() const {
  // The copy keeps the transfer from being abandoned while a coroutine waits, even if the request
  // was a temporary.
  auto is_done = [request = *this] { return request.IsDone(); };
  return Until(is_done);
}

std::unique_ptr<Http> Http::MakeDefault() {
  auto http = std::make_unique<Http>();
  // A service is never destroyed, but no transfer may run on while the libraries under it clean up at the end.
  std::atexit([] { The<Http>().ShutDown(); });
  return http;
}

Http::Http() {
  // Has to come before any other use of curl, and so before the thread exists.
  curl_global_init(CURL_GLOBAL_DEFAULT);
  thread_ = std::make_unique<TransferThread>();
}

Http::~Http() = default;

void Http::ShutDown() { thread_->Stop(); }

std::shared_ptr<Transfer> Http::Make(const std::string& url, const char* schemes) {
  return std::make_shared<Transfer>(url, schemes, silence_limit, size_limit);
}

HttpRequest Http::Start(std::shared_ptr<Transfer> transfer) {
  // Made before the thread gets the transfer, since the move below leaves the pointer empty.
  HttpRequest request(transfer);
  thread_->Start(std::move(transfer));
  return request;
}

HttpRequest Http::Get(const std::string& url) { return Start(Make(url, "http,https,file")); }

HttpRequest Http::Download(const std::string& url, std::string path, const std::string& md5) {
  auto transfer = Make(url, "http,https,file");
  transfer->ReceiveInto(std::move(path), md5);
  return Start(std::move(transfer));
}

HttpRequest Http::Head(const std::string& url) {
  auto transfer = Make(url, "http,https,file");
  transfer->Set(CURLOPT_NOBODY, 1L);
  // A redirect is reported as it is, so the caller sees a 301 and not the status of the page
  // behind it.
  transfer->Set(CURLOPT_FOLLOWLOCATION, 0L);
  return Start(std::move(transfer));
}

// Letters, digits and a few marks stay, and the rest becomes percent codes: "a&b c" turns into
// "a%26b%20c". The text belongs to curl, so curl_free has to release it.
static std::string Encoded(const std::string& text) {
  std::unique_ptr<char, decltype(&curl_free)> encoded(
      curl_easy_escape(nullptr, text.c_str(), static_cast<int>(text.size())), curl_free);
  return encoded.get();
}

// The fields a = "1 2" and b = "x&y" make the body a=1%202&b=x%26y. Names and values are encoded
// one by one, so that their own & and = don't split the form.
HttpRequest Http::Post(const std::string& url, const Form& form) {
  std::string body;
  for (const auto& [name, value] : form) {
    if (!body.empty()) body += '&';
    body += Encoded(name) + '=' + Encoded(value);
  }
  auto transfer = Make(url, "http,https");
  // The size goes first, because curl copies the body during the next call and would otherwise
  // measure it as a C string. It has to be a copy, as body is gone when this returns.
  transfer->Set(CURLOPT_POSTFIELDSIZE, static_cast<long>(body.size()));
  transfer->Set(CURLOPT_COPYPOSTFIELDS, body.c_str());
  return Start(std::move(transfer));
}

HttpRequest Http::FtpStore(const std::string& url, const FtpLogin& login, std::string bytes) {
  auto transfer = MakeFtp(url, login);
  transfer->Send(std::move(bytes));
  return Start(std::move(transfer));
}

HttpRequest Http::FtpFetch(const std::string& url, const FtpLogin& login) { return Start(MakeFtp(url, login)); }

std::shared_ptr<Transfer> Http::MakeFtp(const std::string& url, const FtpLogin& login) {
  auto transfer = Make(url, "ftp,ftps");
  transfer->Set(CURLOPT_USERNAME, login.user.c_str());
  transfer->Set(CURLOPT_PASSWORD, login.password.c_str());
  // Asks for encryption of both commands and data; a server that can't do it makes the request
  // fail instead of going on in the open.
  if (login.encrypted) transfer->Set(CURLOPT_USE_SSL, static_cast<long>(CURLUSESSL_ALL));
  return transfer;
}

}  // namespace engine
