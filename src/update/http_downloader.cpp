/*
 * Gets a file from one of several mirrors, with repeated attempts. Fetch stays with the first
 * mirror that has attempts left, until a request succeeds or no attempts remain; Download turns
 * the result into the file's bytes or an error. The order of mirrors_ outlives a call, so a mirror
 * that was used up is asked last next time.
 */
#include "update/http_downloader.h"

#include <algorithm>
#include <iterator>
#include <map>

#include "engine/base/log.h"

namespace pelm {

using engine::FileContent;
using engine::The;

static std::string ErrorOf(const engine::HttpRequest& request) {
  return request.Error() == engine::Http::kTimedOut ? "HttpDownloader timeout" : request.Error();
}

engine::RoutineOf<engine::HttpRequest> HttpDownloader::Fetch(std::string file, Begin begin) {
  std::map<std::string, size_t> attempts;
  const auto may_ask = [&](const std::string& mirror) { return attempts[mirror] < std::size(kPauses); };
  for (;;) {
    // There is one: the loop goes on only while a mirror may be asked. mirrors_ must not be empty.
    const std::string mirror = *std::ranges::find_if(mirrors_, may_ask);
    // The number of earlier attempts chooses the pause: the first takes kPauses[0], the second
    // kPauses[1].
    const int pause = kPauses[attempts[mirror]++];
    if (pause > 0) co_await engine::UnscaledSeconds(pause);
    engine::HttpRequest request = begin(mirror + file);
    co_await request;
    if (request.Error().empty()) co_return request;

    const std::string error = ErrorOf(request);
    The<engine::Log>().Warning("[HttpDownloader]" + mirror + file + ",error:" + error +
                               ",retry:" + std::to_string(attempts[mirror]));
    // Another file stays another file, however often one asks.
    if (error == engine::Http::kOtherFile) attempts[mirror] = std::size(kPauses);
    if (may_ask(mirror)) continue;
    // A, B, C becomes B, C, A once A is used up; the rest keep their order.
    std::ranges::stable_partition(mirrors_, [&](const std::string& other) { return other != mirror; });
    if (std::ranges::none_of(mirrors_, may_ask)) co_return request;
  }
}

engine::RoutineOf<FileContent> HttpDownloader::Download(std::string file) {
  const Begin begin = [](const std::string& address) { return The<engine::Http>().Get(address); };
  const engine::HttpRequest request = co_await Fetch(std::move(file), begin);
  FileContent content{"", ErrorOf(request)};
  if (content) content.bytes = std::move(request.Body());
  co_return content;
}

}  // namespace pelm
