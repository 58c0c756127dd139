/*
 * Writes, lists and deletes real files in the test's own data folder. Functions that change
 * something return an error text, empty on success, and ReadFile returns bytes and an error
 * together. The later tests make writing fail on purpose and check which names PathWithin accepts
 * below a folder.
 */
#include "engine/device/files.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include "tests/support/world.h"

namespace engine {

using ::testing::ElementsAre;
using ::testing::HasSubstr;

class Files : public tests::World {
 protected:
  const std::string folder = The<Folders>().data;
};

TEST_F(Files, AreWrittenReadAndDeleted) {
  // The length of 3 keeps the zero byte and what follows it. Folders a and b don't exist yet; the
  // first write makes them.
  const std::string path = folder + "/a/b/größe.txt", bytes("x\0y", 3);
  EXPECT_EQ(WriteFile(path, "something longer"), "");
  // Shorter than what is there, so any rest of the old content would show.
  EXPECT_EQ(WriteFile(path, bytes), "");
  EXPECT_EQ(ReadFile(path).bytes, bytes);
  EXPECT_EQ(MakeFolder(folder + "/a/c"), "");
  EXPECT_THAT(FilesIn(folder + "/a/b"), ElementsAre("größe.txt"));
  EXPECT_THAT(FoldersIn(folder + "/a"), ElementsAre("b", "c"));

  EXPECT_EQ(DeleteFile(path), "");
  // Deleting what is already gone counts as success.
  EXPECT_EQ(DeleteFile(path), "");
  EXPECT_FALSE(IsFile(path));
  EXPECT_EQ(DeleteFolder(folder + "/a"), "");
  EXPECT_FALSE(IsFolder(folder + "/a"));
  EXPECT_TRUE(FilesIn(folder + "/a").empty());
}

TEST_F(Files, SayWhyTheyCantBeUsed) {
  const std::string path = folder + "/file";
  EXPECT_EQ(ReadFile(path).error, "can't read " + path + ": No such file or directory");
  ASSERT_EQ(WriteFile(path, "text"), "");
  EXPECT_THAT(ReadFile(folder).error, HasSubstr("Is a directory"));
  EXPECT_THAT(WriteFile(path + "/below", "text"), HasSubstr("Not a directory"));
  EXPECT_THAT(WriteFile(folder, "text"), HasSubstr("Is a directory"));
  EXPECT_FALSE(IsFile(folder + ".~new"));
}

TEST_F(Files, KeepTheOldContentIfTheNewOneCantBeWritten) {
  const std::string path = folder + "/file";
  ASSERT_EQ(WriteFile(path, "old"), "");
  // New content goes first into a file with this ending and takes the old one's place when
  // complete. A folder of that name makes the first step fail, before the old file is touched.
  ASSERT_EQ(MakeFolder(path + ".~new"), "");  // stands in the way
  EXPECT_NE(WriteFile(path, "new"), "");
  EXPECT_EQ(ReadFile(path).bytes, "old");
}

TEST_F(Files, NamesCantLeaveTheirFolder) {
  ASSERT_EQ(WriteFile(folder + "/inside/file", ""), "");
  // One link leads out of the folder, the other stays inside, so a name has to be judged by where
  // its links end.
  ASSERT_EQ(symlink("/etc", (folder + "/out").c_str()), 0);
  ASSERT_EQ(symlink("inside", (folder + "/in").c_str()), 0);
  EXPECT_EQ(PathWithin(folder, "inside/file"), folder + "/inside/file");
  // Two dots at the start of a longer name are no step upwards, and the file needn't exist.
  EXPECT_EQ(PathWithin(folder + "/", "new/..name"), folder + "/new/..name");
  EXPECT_EQ(PathWithin(folder, "in/file"), folder + "/in/file");
  // Refuses the folder itself too, whether written as ".", as nothing or as "inside/..".
  for (std::string_view name :
       {"", ".", "/etc/passwd", "..", "../x", "inside/../../x", "inside/..", "out/passwd", "out"}) {
    EXPECT_EQ(PathWithin(folder, name), std::nullopt) << name;
  }
  // The system would end the name at the zero byte and use another file than the one checked.
  EXPECT_EQ(PathWithin(folder, std::string_view("a\0b", 3)), std::nullopt);
}

}  // namespace engine
