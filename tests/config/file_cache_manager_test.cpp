/*
 * Checks a store of small texts that lie in folders under the data folder. GetFilePath makes the
 * file and hands out its path, which the calls for reading and writing then take. The second test
 * tries paths that lead outside the data folder, and these must throw.
 */
#include "config/files/file_cache_manager.h"

#include "engine/device/files.h"
#include "tests/support/world.h"

namespace {

using Names = std::optional<std::vector<std::string>>;

class FileCache : public tests::World {
 protected:
  pelm::FileCacheManager& cache = pelm::FileCacheManager::Instance();
  const std::string& data = engine::The<engine::Folders>().data;
};

TEST_F(FileCache, KeepsTextsByFolderAndName) {
  const std::string path = cache.GetFilePath("chat/old", "123");
  EXPECT_EQ(path, data + "/chat/old/123.txt");
  // The file exists but is empty. Without the call of GetFilePath this would throw, as it does
  // after the deletion below.
  EXPECT_EQ(cache.GetContent(path), "");
  cache.WriteContent(path, "a longer text");
  // The shorter text must replace the longer one completely. Line ends are dropped, so "ab" comes
  // back.
  cache.WriteContent(path, "a\r\nb\n");
  EXPECT_EQ(cache.GetFilePath("chat/old", "123"), path);
  EXPECT_EQ(cache.GetContent(path), "ab");

  EXPECT_EQ(cache.GetChildFolders("chat"), Names({"old"}));
  // A folder without children gives an empty list, while an unknown folder gives no list.
  EXPECT_EQ(cache.GetChildFolders("chat/old"), Names(std::in_place));
  EXPECT_EQ(cache.GetChildFolders("nowhere"), Names());
  cache.DeleteFile("chat/old", "123");
  // Deleting what is already gone is no error.
  cache.DeleteFile("chat/old", "123");
  EXPECT_THROW(cache.GetContent(path), std::runtime_error);
  cache.DeleteFolder("chat");
  // Writing doesn't bring a deleted folder back.
  EXPECT_THROW(cache.WriteContent(path, "too late"), std::runtime_error);
  EXPECT_FALSE(engine::IsFolder(data + "/chat"));
}

TEST_F(FileCache, NeverLeavesTheDataFolder) {
  ASSERT_EQ(engine::WriteFile(data + "/kept", "text"), "");
  cache.DeleteFolder("");
  for (const char* folder : {"..", "a/../..", "/etc", "."}) {
    EXPECT_ANY_THROW(cache.DeleteFolder(folder)) << folder;
  }
  EXPECT_ANY_THROW(cache.GetFilePath("../..", "file"));
  EXPECT_ANY_THROW(cache.GetContent("/etc/hostname"));
  EXPECT_ANY_THROW(cache.GetContent(data + "/../../etc/hostname"));
  // This path begins with the same letters as the data folder but lies beside it, so a plain
  // comparison of beginnings would let it through.
  EXPECT_ANY_THROW(cache.WriteContent(data + "x/file", "text"));
  EXPECT_TRUE(engine::IsFile(data + "/kept"));
}

}  // namespace
