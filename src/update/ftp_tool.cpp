/*
 * Starts FTP transfers for scripts and returns without waiting; once a transfer is done, its
 * outcome goes to the log. One login serves all requests. It is read when a request starts, so
 * SetUsrPwd acts on those that come after it.
 */
#include "update/ftp_tool.h"

#include <optional>
#include <stdexcept>

#include "config/client/client.h"
#include "engine/base/log.h"
#include "engine/data/text_encoding.h"
#include "engine/net/http.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::The;

static std::optional<engine::FtpLogin> login;

static engine::FtpLogin Login() {
  // The config is read even if a login was set, since value_or needs its argument beforehand.
  return login.value_or(engine::FtpLogin{Client::Client_Config().FtpUser, Client::Client_Config().FtpPassword});
}

static void Check(const std::string& address) {
  if (!address.starts_with("ftp://")) throw std::invalid_argument("an address that begins with ftp:// was expected");
}

void FTPTool::SetUsrPwd(std::string user, std::string password) {
  login = engine::FtpLogin{std::move(user), std::move(password)};
}

void FTPTool::UploadAsync(const std::string& address, std::string bytes) {
  // Comes first, so a wrong address throws in the caller before a request is made.
  Check(address);
  engine::HttpRequest request = The<engine::Http>().FtpStore(address, Login(), std::move(bytes));
  request.WhenDone([request] {  // which keeps it until then
    if (!request.Error().empty()) The<engine::Log>().Error("[FTPTool] An upload failed: " + request.Error());
  });
}

void FTPTool::Download(const std::string& address) {
  Check(address);
  engine::HttpRequest request = The<engine::Http>().FtpFetch(address, Login());
  request.WhenDone([request] {
    if (request.Error().empty())
      The<engine::Log>().Info(engine::DecodeText(request.Body()));
    else
      The<engine::Log>().Error("[FTPTool] A download failed: " + request.Error());
  });
}

void FTPTool::Describe(engine::TypeOf<FTPTool>& type) {
  type.ForScripts()
      .Constructor<>()
      .Static<&FTPTool::SetUsrPwd>()
      .Static<&FTPTool::UploadStr>()
      .Static<&FTPTool::Download>();
}

}  // namespace pelm
