/*
 * Feeds bytes through an OpenSSL digest context and spells the result in hexadecimal; the one-call
 * function is a stream with a single Add.
 */
#include "engine/data/md5.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace engine {

std::string Md5(std::string_view bytes) {
  Md5Stream stream;
  stream.Add(bytes);
  return stream.Finish();
}

Md5Stream::Md5Stream() : context_(EVP_MD_CTX_new(), EVP_MD_CTX_free) {
  if (!EVP_DigestInit_ex(context_.get(), EVP_md5(), nullptr)) {
    throw std::runtime_error("there is no MD5 on this machine");
  }
}

void Md5Stream::Add(std::string_view bytes) { EVP_DigestUpdate(context_.get(), bytes.data(), bytes.size()); }

std::string Md5Stream::Finish() {
  unsigned char digest[16];
  EVP_DigestFinal_ex(context_.get(), digest, nullptr);
  std::string text;
  for (unsigned char byte : digest) {
    // The high half comes first: 0xA3 gives 10 and 3, so "a3".
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

}  // namespace engine
