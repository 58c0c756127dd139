#include "engine/net/http.h"

#include <gmock/gmock.h>
#include <openssl/ssl.h>
#include <unistd.h>

#include <memory>
#include <thread>

#include "engine/device/files.h"
#include "engine/object/behaviour.h"
#include "tests/support/ftp_server.h"
#include "tests/support/http_server.h"
#include "tests/support/world.h"

namespace {

using engine::HttpRequest;
using engine::The;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using tests::FtpServer;
using tests::HttpServer;

class Http : public tests::World {
 protected:
  const HttpRequest& Ended(const HttpRequest& request) {
    WaitUntil([&] { return request.IsDone(); });
    return request;
  }

  HttpServer server;
  engine::Replaced<engine::Http> http;
};

class Reader : public engine::Behaviour {
 public:
  std::string text;
  engine::Routine Read(std::string url) {
    HttpRequest request = The<engine::Http>().Get(url);
    co_await request;
    text = request.Body();
  }
};

TEST_F(Http, GetsAFileForARoutine) {
  server.Answer("/texts/ä b.json", "{}");
  auto& reader = Make("reader").Add<Reader>();
  reader.StartRoutine(reader.Read(server.Url("/texts/ä b.json?v=1")));
  WaitUntil([&] { return !reader.text.empty(); });
  EXPECT_EQ(reader.text, "{}");
  EXPECT_EQ(server.Requests().at(0).query, "v=1");
}

TEST_F(Http, AsksNoProxyForServersOnThisMachine) {
  setenv("http_proxy", "http://127.0.0.1:9", 1);
  server.Answer("/", "here");
  std::string url = server.Url("/");
  EXPECT_EQ(Ended(http->Get(url)).Body(), "here");
  url.replace(url.find("127.0.0.1"), 9, "localhost");
  EXPECT_EQ(Ended(http->Get(url)).Body(), "here");
}

TEST_F(Http, EndsAtTheStartOfAFrame) {
  server.Answer("/", {.status = 201, .body = "made"});
  HttpRequest request = http->Get(server.Url("/"));
  int calls = 0;
  request.WhenDone([&] { ++calls; });
  request.WhenDone([&] { calls += 10; });
  while (request.ReceivedBytes() < 4) std::this_thread::yield();
  EXPECT_FALSE(request.IsDone());
  EXPECT_EQ(request.Body(), "");
  EXPECT_EQ(calls, 0);

  Ended(request);
  EXPECT_EQ(calls, 11);
  EXPECT_EQ(request.Error(), "");
  EXPECT_EQ(request.Status(), 201);
  EXPECT_EQ(request.Body(), "made");
}

TEST_F(Http, TakesNoMoreIntoMemoryThanItHasRoomFor) {
  const std::string large(engine::Http::kMostInMemory + 1, 'x');
  server.Answer("/large", {.body = large});
  EXPECT_THAT(Ended(http->Get(server.Url("/large"))).Error(), testing::HasSubstr("larger than"));
  EXPECT_EQ(Ended(http->Download(server.Url("/large"), The<engine::Folders>().data + "/large")).Error(), "");
}

TEST_F(Http, SaysWhatWentWrong) {
  std::string closed = HttpServer().Url("/");
  server.Answer("/broken", {.status = 500, .body = "sorry"});
  server.Answer("/cut", {.body = "0123456789", .cut_at = 5});
  server.Answer("/large", {.body = std::string(1001, 'x')});
  server.Answer("/endless", {.body = std::string(1001, 'x'), .chunked = true});
  server.Answer("/round", {.status = 302, .headers = {"Location: /round"}});
  server.Answer("/inside", {.status = 302, .headers = {"Location: file:///etc/hostname"}});
  http->size_limit = 1000;

  struct {
    std::string url, error;
    int status;
    std::string body;
  } rows[] = {
      {server.Url("/missing"), "answered 404", 404, ""},
      {server.Url("/broken"), "answered 500", 500, "sorry"},
      {server.Url("/cut"), "5 bytes", 200, "01234"},
      {server.Url("/large"), "larger than 1000", 200, ""},
      {server.Url("/endless"), "larger than 1000", 200, ""},
      {server.Url("/round"), "redirects", 302, ""},
      {server.Url("/inside"), "disabled", 302, ""},
      {closed, "connect", 0, ""},
      {"ftp://127.0.0.1/file", "disabled", 0, ""},
      {"file:///no/such/file", "open", 0, ""},
      {"", "URL", 0, ""},
  };
  for (const auto& row : rows) {
    HttpRequest request = Ended(http->Get(row.url));
    EXPECT_THAT(request.Error(), HasSubstr(row.error)) << row.url;
    EXPECT_EQ(request.Status(), row.status) << row.url;
    EXPECT_EQ(request.Body(), row.body) << row.url;
  }
}

TEST_F(Http, GivesUpASilentServer) {
  server.Answer("/silent", {.delay = 3600});
  server.Answer("/stalled", {.body = "0123456789", .stall_at = 5});
  http->silence_limit = 0.1f;
  for (const char* path : {"/silent", "/stalled"}) {
    EXPECT_EQ(Ended(http->Get(server.Url(path))).Error(), "Timed out") << path;
  }
}

TEST_F(Http, ErrorsTellNoSecrets) {
  std::string address = server.Url("/missing?key=secret");
  address.insert(std::string("http://").size(), "user:secret@");
  EXPECT_THAT(Ended(http->Get(address)).Error(), Not(HasSubstr("secret")));
  EXPECT_THAT(Ended(http->Get("nonsense://user:secret@host:x/?secret")).Error(), Not(HasSubstr("secret")));
}

TEST_F(Http, ProgressRisesWithTheBytes) {
  for (bool chunked : {false, true}) {
    server.Answer("/", {.body = "0123456789", .chunked = chunked, .stall_at = 5});
    HttpRequest request = http->Get(server.Url("/"));
    WaitUntil([&] { return request.ReceivedBytes() == 5; });
    EXPECT_GT(request.Progress(), 0);
    EXPECT_LT(request.Progress(), 1);
    EXPECT_EQ(request.TotalBytes(), chunked ? 0 : 10);
    server.GoOn();
    EXPECT_EQ(Ended(request).Progress(), 1);
  }
}

TEST_F(Http, DownloadsReplaceTheFileWhenTheyAreComplete) {
  const std::string folder = The<engine::Folders>().data + "/maps", path = folder + "/map";
  auto download = [&] { return http->Download(server.Url("/map"), path); };

  server.AnswerOnce("/map", {.body = "old"});
  EXPECT_EQ(Ended(download()).Error(), "");
  EXPECT_EQ(engine::ReadFile(path).bytes, "old");

  server.AnswerOnce("/map", {.status = 404, .body = "an error page"});
  EXPECT_EQ(Ended(download()).Body(), "an error page");
  server.AnswerOnce("/map", {.body = "half", .cut_at = 2});
  EXPECT_NE(Ended(download()).Error(), "");
  server.Answer("/map", {.body = "new", .stall_at = 1});
  HttpRequest request = download();
  WaitUntil([&] { return request.ReceivedBytes() == 1; });
  EXPECT_EQ(engine::ReadFile(path).bytes, "old");
  server.GoOn();
  EXPECT_EQ(Ended(request).Error(), "");
  EXPECT_EQ(engine::ReadFile(path).bytes, "new");

  server.Answer("/map", "");
  EXPECT_EQ(Ended(download()).Error(), "");
  EXPECT_EQ(engine::ReadFile(path).bytes, "");
  EXPECT_THAT(engine::FilesIn(folder), ElementsAre("map"));  // no parts are left

  EXPECT_THAT(Ended(http->Download(server.Url("/map"), folder)).Error(), HasSubstr("Can't write " + folder));
  EXPECT_THAT(Ended(http->Download(server.Url("/map"), path + "/below a file")).Error(), HasSubstr("Can't write"));
}

TEST_F(Http, DownloadsKnowWhetherItIsTheRightFile) {
  const std::string path = The<engine::Folders>().data + "/map", digest = "0cc175b9c0f1b6a831c399e269772661";  // of "a"
  server.Answer("/map", "a");
  EXPECT_EQ(Ended(http->Download(server.Url("/map"), path, digest)).Error(), "");
  server.Answer("/map", "another");
  EXPECT_EQ(Ended(http->Download(server.Url("/map"), path, digest)).Error(), engine::Http::kOtherFile);
  EXPECT_EQ(engine::ReadFile(path).bytes, "a");
}

TEST_F(Http, HeadSeesARedirect) {
  server.Answer("/moved", {.status = 301, .body = "there", .headers = {"Location: /there"}});
  HttpRequest request = Ended(http->Head(server.Url("/moved")));
  EXPECT_EQ(request.Status(), 301);
  EXPECT_EQ(request.Error(), "");
  EXPECT_EQ(server.Requests().size(), 1u);
  EXPECT_EQ(server.Requests()[0].method, "HEAD");
}

TEST_F(Http, PostsAForm) {
  server.Answer("/login", "welcome");
  EXPECT_EQ(Ended(http->Post(server.Url("/login"), {{"user", "a b"}, {"key", "1&2=ä"}, {"empty", ""}})).Body(),
            "welcome");
  HttpServer::Request sent = server.Requests().at(0);
  EXPECT_EQ(sent.method, "POST");
  EXPECT_EQ(sent.body, "user=a%20b&key=1%262%3D%C3%A4&empty=");
  EXPECT_THAT(sent.headers, HasSubstr("Content-Type: application/x-www-form-urlencoded\n"));

  EXPECT_EQ(Ended(http->Post(server.Url("/login"), {})).Error(), "");
  EXPECT_EQ(server.Requests().at(1).body, "");
}

TEST_F(Http, EveryRequestEndsUnlessNobodyHoldsIt) {
  server.Answer("/", {.delay = 3600});
  std::vector<std::string> ends;
  auto start = [&](std::string name) {
    HttpRequest request = http->Get(server.Url("/"));
    request.WhenDone([&ends, name] { ends.push_back(name); });
    return request;
  };

  HttpRequest aborted = start("aborted"), running = start("running");
  start("dropped");
  WaitUntil([&] { return server.Requests().size() >= 2; });
  aborted.Abort();
  EXPECT_EQ(Ended(aborted).Error(), "Aborted");
  EXPECT_FALSE(running.IsDone());

  http->ShutDown();
  HttpRequest refused = start("refused");
  Frames();
  EXPECT_EQ(running.Error(), "Aborted");
  EXPECT_EQ(refused.Error(), "Aborted");
  EXPECT_THAT(ends, ElementsAre("aborted", "running", "refused"));
}

TEST_F(Http, StoresAndFetchesOverFtp) {
  FtpServer ftp;
  engine::FtpLogin login{.user = "me", .password = "secret", .encrypted = false};
  HttpRequest stored = Ended(http->FtpStore(ftp.Url("/logs/today.txt"), login, "all is well"));
  EXPECT_EQ(stored.Error(), "");
  EXPECT_EQ(stored.StatusText(), "226 Stored");
  EXPECT_EQ(ftp.File("/logs/today.txt"), "all is well");
  EXPECT_THAT(ftp.Commands(), testing::IsSupersetOf({"USER me", "PASS secret"}));
  EXPECT_EQ(Ended(http->FtpFetch(ftp.Url("/logs/today.txt"), login)).Body(), "all is well");
  EXPECT_NE(Ended(http->FtpFetch(ftp.Url("/logs/other.txt"), login)).Error(), "");
  EXPECT_NE(Ended(http->FtpFetch(server.Url("/logs/today.txt"), login)).Error(), "");
}

TEST_F(Http, TellsNoPasswordToAnFtpServerThatCannotEncrypt) {
  FtpServer ftp;
  EXPECT_NE(Ended(http->FtpStore(ftp.Url("/file"), {.user = "me", .password = "secret"}, "text")).Error(), "");
  EXPECT_THAT(ftp.Commands(), testing::Contains(HasSubstr("AUTH")));
  EXPECT_THAT(ftp.Commands(), Not(testing::Contains(HasSubstr("PASS"))));
}

/// Takes one connection and proves to be whom it likes.
void ServeWithOwnCertificate(tests::Port& port) {
  std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
  std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
  X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate.get()), "CN", MBSTRING_ASC,
                             reinterpret_cast<const unsigned char*>("127.0.0.1"), -1, -1, 0);
  X509_set_issuer_name(certificate.get(), X509_get_subject_name(certificate.get()));
  X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
  X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
  X509_set_pubkey(certificate.get(), key.get());
  X509_sign(certificate.get(), key.get(), EVP_sha256());

  std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> context(SSL_CTX_new(TLS_server_method()), SSL_CTX_free);
  SSL_CTX_use_certificate(context.get(), certificate.get());
  SSL_CTX_use_PrivateKey(context.get(), key.get());
  std::unique_ptr<SSL, decltype(&SSL_free)> tls(SSL_new(context.get()), SSL_free);
  int socket = port.Accept();
  SSL_set_fd(tls.get(), socket);
  const std::string answer = "HTTP/1.1 200\r\nContent-Length: 0\r\n\r\n";
  if (SSL_accept(tls.get()) == 1) SSL_write(tls.get(), answer.data(), static_cast<int>(answer.size()));
  close(socket);
}

TEST_F(Http, ChecksCertificates) {
  tests::Port port;
  std::thread server([&] { ServeWithOwnCertificate(port); });
  HttpRequest request = Ended(http->Get("https://127.0.0.1:" + std::to_string(port.number())));
  server.join();
  EXPECT_THAT(request.Error(), HasSubstr("certificate"));
  EXPECT_EQ(request.Status(), 0);
}

}  // namespace
