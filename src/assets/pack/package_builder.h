#pragma once

#include <string>

namespace pelm {

enum class PackageForm {
  AsConfigured,  // the package's ClientConfig.json says whether it is enciphered, and with which keys
  Enciphered,    // with new keys, which are written there
  Independent    // of content servers: it brings along what they say
};

/// Whether the package was made from the sources as they are now.
bool IsUpToDate(const std::string& source, const std::string& target, PackageForm form = PackageForm::AsConfigured);

/// Makes the package that the client runs from out of its sources; docs/packages.md shows them. Returns false, and does
/// nothing, if the package is up to date. Throws std::runtime_error, and leaves the old one, if something is wrong.
bool BuildPackage(const std::string& source, const std::string& target, PackageForm form = PackageForm::AsConfigured);

/// Makes the next version of a package's content out of the changed sources, and leaves the package as it is: its
/// clients download what has changed. Returns the version, which the sources name from now on.
std::string PublishContent(const std::string& source, const std::string& package);
std::string PublishedContent(const std::string& package);  // the folder that holds it, until the package is made anew
/// The latest one. A package that was made since has it, too.
std::string PublishedVersion(const std::string& source, const std::string& package);

}  // namespace pelm
