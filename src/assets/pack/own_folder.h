#pragma once

#include <string>

/// Folders that the packing tool makes. Each has its mark from the first moment to the last, so that the next run can
/// clear away what a killed one has left, and never deletes somebody else's. These throw std::runtime_error if a folder
/// is there that isn't the tool's.
namespace pelm {

/// In such a folder: what it was made from, or nothing while that isn't finished.
inline constexpr const char* kStampName = "/sources.txt";

bool IsFinished(const std::string& folder);
void CheckOwnFolder(const std::string& folder);  // one that isn't there will be
void BeginFolder(const std::string& folder);     // an empty one, but for the mark
void DeleteOwnFolder(const std::string& folder);
void ReplaceFolder(const std::string& by, const std::string& folder);

}  // namespace pelm
