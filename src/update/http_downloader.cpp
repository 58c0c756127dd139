#include "update/http_downloader.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/net/http.h"

namespace pelm {

using engine::FileContent;
using engine::The;

static engine::RoutineOf<FileContent> Get(std::string url) {
  engine::HttpRequest request = The<engine::Http>().Get(url);
  co_await request;
  FileContent file{"", request.Error()};
  if (file) file.bytes = std::move(request.Body());
  if (file.error == engine::Http::kTimedOut) file.error = "HttpDownloader timeout";
  co_return file;
}

engine::RoutineOf<FileContent> HttpDownloader::Download(std::string file) {
  FileContent content;
  for (size_t tried = 0; tried < mirrors_.size(); ++tried) {
    const std::string url = mirrors_.front() + file;
    for (int attempt = 1; const int pause : kPauses) {
      if (pause > 0) co_await engine::UnscaledSeconds(pause);
      content = co_await Get(url);
      if (content) co_return content;
      The<engine::Log>().Warning("[HttpDownloader]" + url + ",error:" + content.error +
                                 ",retry:" + std::to_string(attempt++));
    }
    std::ranges::rotate(mirrors_, mirrors_.begin() + 1);
  }
  co_return content;
}

}  // namespace pelm
