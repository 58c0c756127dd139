#pragma once

#include <memory>
#include <string>
#include <string_view>

struct evp_md_ctx_st;  // of OpenSSL

namespace engine {

/// The MD5 digest, as 32 digits and small letters. It tells files apart; it protects nothing.
std::string Md5(std::string_view bytes);

/// The same of bytes that come piece by piece.
class Md5Stream {
 public:
  Md5Stream();
  void Add(std::string_view bytes);
  std::string Finish();

 private:
  std::shared_ptr<evp_md_ctx_st> context_;
};

}  // namespace engine
