/*
 * Prepares a curl handle, collects what arrives through curl's callbacks, and turns its end into
 * one outcome. The callbacks fill result_ and the file; Finish then settles the error and the
 * file, and End moves result_ to outcome_ and calls those who wait. No lock guards this, so End
 * may run only after Finish; the abort flag and the byte counts are atomic because both threads
 * use them meanwhile.
 */
#include "engine/net/transfer.h"

#include <algorithm>
#include <cctype>
#include <string_view>
#include <utility>

#include "engine/base/log.h"
#include "engine/net/http.h"

namespace engine {

/// Names of files may hold spaces and letters that an address may not.
static std::string Escaped(const std::string& url) {
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
  char* escaped = nullptr;
  if (curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), CURLU_URLENCODE | CURLU_ALLOW_SPACE | CURLU_GUESS_SCHEME) ||
      curl_url_get(parts.get(), CURLUPART_URL, &escaped, 0)) {
    return url;  // the transfer will say what is wrong with it
  }
  // The string is copied before the temporary pointer frees curl's text. "a b.png" in a path comes
  // out as "a%20b.png".
  return std::unique_ptr<char, decltype(&curl_free)>(escaped, curl_free).get();
}

Transfer::Transfer(const std::string& url, const char* schemes, float silence_limit, int64_t size_limit)
    : size_limit_(size_limit),
      silence_limit_(std::chrono::duration_cast<Time::duration>(std::chrono::duration<float>(silence_limit))) {
  Set(CURLOPT_URL, Escaped(url).c_str());
  if (IsOnThisMachine(url)) Set(CURLOPT_PROXY, "");  // a proxy would look for it on its own machine
  Set(CURLOPT_PROTOCOLS_STR, schemes);
  // Whatever schemes the first address may have, a redirect can't lead to a local file.
  Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  Set(CURLOPT_FOLLOWLOCATION, 1L);
  Set(CURLOPT_MAXREDIRS, 10L);
  Set(CURLOPT_NOSIGNAL, 1L);
  Set(CURLOPT_QUICK_EXIT, 1L);  // else aborting waits for the look-up of a name, and all other transfers with it

  Set(CURLOPT_ERRORBUFFER, curl_error_);
  Set(CURLOPT_HEADERFUNCTION, &OnHeader);
  Set(CURLOPT_HEADERDATA, this);
  Set(CURLOPT_WRITEFUNCTION, &OnBytes);
  Set(CURLOPT_WRITEDATA, this);
  // Without this curl doesn't call OnProgress, and neither an abort nor a silence would be
  // noticed.
  Set(CURLOPT_NOPROGRESS, 0L);
  Set(CURLOPT_XFERINFOFUNCTION, &OnProgress);
  Set(CURLOPT_XFERINFODATA, this);
}

Transfer::~Transfer() { curl_easy_cleanup(curl_); }

void Transfer::ReceiveInto(std::string path, const std::string& md5) {
  file_.emplace(std::move(path));
  wanted_md5_ = md5;
  if (!md5.empty()) md5_.emplace();
}

void Transfer::Send(std::string bytes) {
  to_send_ = std::move(bytes);
  Set(CURLOPT_UPLOAD, 1L);
  Set(CURLOPT_INFILESIZE_LARGE, static_cast<curl_off_t>(to_send_.size()));
  Set(CURLOPT_READFUNCTION, &OnSend);
  Set(CURLOPT_READDATA, this);
}

size_t Transfer::OnSend(char* buffer, size_t, size_t room, void* self) {
  auto& transfer = *static_cast<Transfer*>(self);
  // Ten bytes with room for four go out as 4, 4, 2 and then 0, which tells curl that this was all.
  size_t count = transfer.to_send_.copy(buffer, room, transfer.sent_);
  transfer.sent_ += count;
  return count;
}

size_t Transfer::OnHeader(char* bytes, size_t, size_t count, void* self) {
  // "HTTP/1.1 404 Not Found", or "226 Transfer complete" from an FTP server; the last one counts.
  std::string_view line(bytes, count);
  line = line.substr(0, line.find_last_not_of("\r\n ") + 1);
  // The space at 8 takes 9 characters away and leaves "404 Not Found". Without a space the size
  // less one is the smaller value, and the whole line goes.
  if (line.starts_with("HTTP/")) line.remove_prefix(std::min(line.find(' '), line.size() - 1) + 1);
  if (!line.empty() && std::isdigit(static_cast<unsigned char>(line[0]))) {
    static_cast<Transfer*>(self)->result_.status_text = line;
  }
  return count;
}

size_t Transfer::OnBytes(char* bytes, size_t, size_t count, void* self) {
  return static_cast<Transfer*>(self)->Take(bytes, count) ? count : CURL_WRITEFUNC_ERROR;
}

bool Transfer::Take(const char* bytes, size_t count) {
  long status = 0;
  curl_easy_getinfo(curl_, CURLINFO_RESPONSE_CODE, &status);
  const bool is_for_memory = !file_ || status >= 400;  // the page of an error isn't the file
  const int64_t limit = is_for_memory ? std::min(size_limit_, Http::kMostInMemory) : size_limit_;
  size_ += static_cast<int64_t>(count);
  if (size_ > limit) return Fail("The answer is larger than " + std::to_string(limit) + " bytes");
  if (is_for_memory) {
    result_.body.append(bytes, count);
    return true;
  }
  if (md5_) md5_->Add({bytes, count});
  return file_->Write(bytes, count) || Fail("Can't write " + file_->path());
}

int Transfer::OnProgress(void* self, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t sent) {
  auto& transfer = *static_cast<Transfer*>(self);
  transfer.total_ = total;
  transfer.received_ = received;

  auto now = Time::now();
  bool has_moved = std::exchange(transfer.moved_, received + sent) != received + sent;
  // The first call starts the clock. With a limit of 10 seconds and the last movement at 3, the
  // first call after 13 gives up.
  if (has_moved || !transfer.last_move_) transfer.last_move_ = now;
  bool is_silent = now - *transfer.last_move_ > transfer.silence_limit_;
  if (is_silent) transfer.Fail(Http::kTimedOut);
  // Anything but 0 makes curl end with CURLE_ABORTED_BY_CALLBACK. Finish tells the two cases apart
  // by the error that Fail has left.
  return is_silent || transfer.is_aborted_;
}

bool Transfer::Fail(std::string error) {
  result_.error = std::move(error);
  return false;
}

void Transfer::Finish(CURLcode code) {
  long status = 0;
  curl_easy_getinfo(curl_, CURLINFO_RESPONSE_CODE, &status);
  result_.status = status;
  // The first cause wins: each step looks only if none was found before. A full disk thus isn't
  // reported as curl's own complaint about the refused bytes.
  if (result_.error.empty() && code == CURLE_ABORTED_BY_CALLBACK) Fail("Aborted");
  if (result_.error.empty() && code != CURLE_OK) Fail(*curl_error_ ? curl_error_ : curl_easy_strerror(code));
  if (result_.error.empty() && status >= 400) Fail("The server answered " + result_.status_text);
  if (result_.error.empty() && file_) CompleteFile();
  // Removes the part of a failed download before anyone hears of the end.
  file_.reset();
}

void Transfer::CompleteFile() {
  // The digest is compared before Complete renames the part, so a wrong file never replaces the
  // old one.
  if (md5_ && md5_->Finish() != wanted_md5_)
    Fail(Http::kOtherFile);
  else if (!file_->Complete(!md5_))
    Fail("Can't write " + file_->path());
}

void Transfer::End() {
  // Set before the calls, so that a WhenDone from within one runs at once. Each call is taken out
  // of the queue before it runs, since it may clear the queue through Abandon.
  is_done_ = true;
  outcome_ = std::move(result_);
  while (!when_done_.empty()) {  // a call may make the others needless
    auto call = std::move(when_done_.front());
    when_done_.pop_front();
    Guard("The end of a transfer", call);
  }
}

void Transfer::WhenDone(std::function<void()> call) {
  if (is_done_) return call();
  when_done_.push_back(std::move(call));
}

void Transfer::Abandon() {
  // The transfer still ends on its own thread and End still runs, but finds nobody to call.
  when_done_.clear();
  Abort();
}

}  // namespace engine
