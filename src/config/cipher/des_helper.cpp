/*
 * Enciphers and deciphers texts and text files with triple DES in CBC mode, and makes random keys,
 * vectors, names and seeds. Keys, vectors and enciphered texts are Base64 outside and bytes
 * inside. Both directions go through Cipher, which throws when a length is wrong or OpenSSL fails;
 * the file methods only add reading and writing around the text methods.
 */
#include "config/cipher/des_helper.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <cmath>
#include <memory>
#include <stdexcept>
#include <vector>

#include "config/log/debug_log.h"
#include "engine/data/base64.h"
#include "engine/data/date_time.h"
#include "engine/data/text_encoding.h"
#include "engine/device/files.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::The;

static std::string Decode(const std::string& base64, const char* what) {
  auto bytes = engine::FromBase64(base64);
  if (!bytes) throw std::runtime_error(std::string(what) + " is no Base64");
  return std::move(*bytes);
}

// The order matters: the values go to OpenSSL as its direction flag, where 0 deciphers and 1
// enciphers.
enum class Way { Decipher, Encipher };

static std::string Cipher(Way way, const std::string& input, const std::string& key_text,
                          const std::string& vector_text) {
  std::string key = Decode(key_text, "the key");
  const std::string vector = Decode(vector_text, "the initialisation vector");
  // Triple DES takes three keys of 8 bytes. A key of 16 bytes has two, and the first serves again
  // as the third.
  if (key.size() == 16) key += key.substr(0, 8);
  if (key.size() != 24 || vector.size() != 8) throw std::runtime_error("the key or the vector has a wrong length");

  const auto bytes = [](const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  // Padding adds 1 to 8 bytes, so 5 bytes become 8 and 16 become 24; 8 more than the input is
  // always enough.
  std::string output(input.size() + 8, '\0');
  auto* to = reinterpret_cast<unsigned char*>(output.data());
  int size = 0, rest = 0;
  // Update writes the whole blocks and Final the last one behind them. When deciphering, Final
  // also looks at the padding, which is where a wrong key usually shows.
  if (!EVP_CipherInit_ex(context.get(), EVP_des_ede3_cbc(), nullptr, bytes(key), bytes(vector),
                         static_cast<int>(way)) ||
      !EVP_CipherUpdate(context.get(), to, &size, bytes(input), static_cast<int>(input.size())) ||
      !EVP_CipherFinal_ex(context.get(), to + size, &rest)) {
    throw std::runtime_error("this text wasn't enciphered with this key");
  }
  // Cuts off what wasn't written: 5 bytes enciphered have a buffer of 13, of which 8 remain.
  output.resize(size + rest);
  return output;
}

std::string DESHelper::Encryptor(const std::string& text, const std::string& key, const std::string& vector) {
  return engine::ToBase64(Cipher(Way::Encipher, text, key, vector));
}

std::string DESHelper::Decryptor(const std::string& enciphered, const std::string& key, const std::string& vector) {
  return Cipher(Way::Decipher, Decode(enciphered, "the enciphered text"), key, vector);
}

static std::string ReadText(const std::string& path) {
  return engine::DecodeText(engine::Must(engine::ReadFile(path)));
}

void DESHelper::EncryptorFile(const std::string& source, const std::string& target, const std::string& key,
                              const std::string& vector) {
  // A missing source is only logged and the target stays untouched, whereas a bad key or vector
  // throws.
  if (!engine::IsFile(source)) return DebugLog::LogErrorFormat("加密的文件不存在：{0}", source);
  engine::Must(engine::WriteFile(target, Encryptor(ReadText(source), key, vector)));
}

void DESHelper::DecryptorFile(const std::string& source, const std::string& target, const std::string& key,
                              const std::string& vector) {
  if (!engine::IsFile(source)) return DebugLog::LogErrorFormat("解密的文件不存在：{0}", source);
  const double start = The<engine::Clock>().RealTime();
  engine::Must(engine::WriteFile(target, Decryptor(ReadText(source), key, vector)));
  DebugLog::LogFormat("解密文件耗时:{0}毫秒", (The<engine::Clock>().RealTime() - start) * 1000);
}

// Fills the numbers with random bytes from OpenSSL. On failure it throws, since the vector would
// otherwise go out with its initial zeros.
template <class T>
static std::vector<T> Chance(size_t count) {
  std::vector<T> numbers(count);
  if (RAND_bytes(reinterpret_cast<unsigned char*>(numbers.data()), static_cast<int>(count * sizeof(T))) != 1) {
    throw std::runtime_error("the system has no random numbers");
  }
  return numbers;
}

std::string DESHelper::GetRandomBase64StringContent(bool ends_with_equals, int length) {
  static constexpr std::string_view kLetters = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
  constexpr int kLongest = 1 << 20;  // keys and names have 32 letters at most
  // Too short a length gives an empty text, too long a one throws.
  if (length < 2) return "";
  if (length > kLongest) throw std::runtime_error("a random text can't have " + std::to_string(length) + " letters");
  std::string text;
  // The equals sign counts towards the length, so 12 with it means 11 letters. 64 bits a letter
  // keep the remainder practically even; a single byte would favour the first 8 letters, as 256 =
  // 4 * 62 + 8.
  for (uint64_t number : Chance<uint64_t>(length - ends_with_equals)) text += kLetters[number % kLetters.size()];
  return ends_with_equals ? text + '=' : text;
}

// 32 letters of 6 bits are 192 bits, the 24 bytes that Cipher wants for a key.
std::string DESHelper::GetEncryptorKey() { return GetRandomBase64StringContent(false, 32); }
// 11 letters hold 66 bits, enough for the 8 bytes of a vector, and the equals sign fills the last
// group of four.
std::string DESHelper::GetEncryptorIV() { return GetRandomBase64StringContent(true, 12); }
std::string DESHelper::GetRandomFileName() { return GetRandomBase64StringContent(false, 16); }
// Any 32-bit value can come, negative ones too.
int32_t DESHelper::GetRandomSeed() { return Chance<int32_t>(1).front(); }

// Whole seconds, rounded to the nearest, counted by local time: 8 hours ahead of UTC the result is
// 28800 more than Unix time.
int64_t DESHelper::GetTimeStamp() {
  const auto since_1970 = engine::DateTime::Local() - *engine::DateTime::Of(1970, 1, 1);
  return std::llrint(std::chrono::duration<double>(since_1970).count());
}

void DESHelper::Describe(engine::TypeOf<DESHelper>& type) {
  type.ForScripts().Constructor<>()
      .Static<&DESHelper::Encryptor>()
      .Static<&DESHelper::Decryptor>()
      .Static<&DESHelper::EncryptorFile>()
      .Static<&DESHelper::DecryptorFile>()
      .Static<&DESHelper::GetRandomBase64StringContent>()
      .Static<&DESHelper::GetEncryptorKey>()
      .Static<&DESHelper::GetEncryptorIV>()
      .Static<&DESHelper::GetRandomSeed>()
      .Static<&DESHelper::GetTimeStamp>()
      .Static<&DESHelper::GetRandomFileName>();
}

}  // namespace pelm
