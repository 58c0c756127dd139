#pragma once

#include <string>

#include "engine/type/object.h"

namespace pelm {

/// Lets scripts store texts on an FTP server, and fetch them. All goes encrypted: a server that can't do so is told
/// nothing. Nobody is told the outcome but the log.
///
/// Addresses are those of files, "ftp://host/folder/file.txt"; others throw std::invalid_argument.
class FTPTool : public engine::SharedObject {
 public:
  static void SetUsrPwd(std::string user, std::string password);  // until then those of the package's ClientConfig
  static void UploadStr(const std::string& address, const std::string& text) { UploadAsync(address, text); }
  static void UploadAsync(const std::string& address, std::string bytes);
  static void Download(const std::string& address);  // writes the text to the log

  static void Describe(engine::TypeOf<FTPTool>& type);
};

}  // namespace pelm
