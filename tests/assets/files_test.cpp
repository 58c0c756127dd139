/*
 * Tests the helpers that digest, read, disguise and archive content files. The fixture keeps its
 * files under the data folder: Put writes one and returns its full path for the call under test,
 * and Get reads a result back by its relative name.
 */
#include <filesystem>
#include <sstream>

#include "assets/files/asset_bundle_md5.h"
#include "assets/files/streaming_assets_loader.h"
#include "assets/files/xor_file_stream.h"
#include "assets/files/zip_helper.h"
#include "config/client/client.h"
#include "config/files/cache_stream.h"
#include "config/files/md5_job.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using pelm::AssetBundleMD5;
using pelm::CacheStream;
using pelm::MD5Job;
using pelm::XORFileStream;
using pelm::ZipHelper;

class ContentFiles : public tests::World {
 protected:
  const std::string folder = The<engine::Folders>().data + "/";

  std::string Put(const std::string& name, const std::string& bytes) {
    EXPECT_EQ(engine::WriteFile(folder + name, bytes), "");
    return folder + name;
  }
  std::string Get(const std::string& name) { return engine::ReadFile(folder + name).bytes; }
};

TEST_F(ContentFiles, HaveTheSameDigestHoweverTheyAreRead) {
  // One byte more than the buffer holds, so the digest can't be made from a single filling.
  const std::string large(CacheStream::BufferBytes + 1, 'x');
  // Paths and digests match by index. The last file was never written, and its digest is the empty
  // string, not that of an empty file.
  const std::vector<std::string> paths{Put("empty", ""), Put("港.txt", "hello"), Put("large", large), folder + "none"};
  const std::vector<std::string> digests{"d41d8cd98f00b204e9800998ecf8427e", "5d41402abc4b2a76b9719d911017c592",
                                         MD5Job::Md5Sum(large), ""};
  EXPECT_EQ(MD5Job::RunMD5Job(paths), digests);
  for (size_t i = 0; i < paths.size(); ++i) EXPECT_EQ(MD5Job::GenerateFileMD5Cached(paths[i]), digests[i]);
  EXPECT_EQ(AssetBundleMD5::GetFileSize(paths[2]), static_cast<int64_t>(large.size()));
  EXPECT_EQ(AssetBundleMD5::GetFileSize(paths[3]), 0);
  // Only the two middle pieces count: "hel" and "lo" give the digest of "hello".
  EXPECT_EQ(AssetBundleMD5::GenerateSrcAssetsMD5({"x", "hel", "lo", "y"}, 1, 2), digests[1]);
  EXPECT_EQ(AssetBundleMD5::GenerateSrcAssetsMD5({}, 0, 0), digests[0]);

  std::filesystem::permissions(paths[1], std::filesystem::perms::owner_read);
  EXPECT_EQ(MD5Job::GenerateFileMD5Cached(paths[1]), digests[1]);
  // This file can be opened, but reading from its start fails, so the error must surface instead
  // of passing for the end of the file.
  EXPECT_THROW(MD5Job::GenerateFileMD5Cached("/proc/self/mem"), std::runtime_error);
}

/// Says that it has more bytes than it gives.
struct Cut : std::stringbuf {
  using std::stringbuf::stringbuf;
  // The buffer still reports 6 bytes but hands over 5, which is the mismatch that the log entry
  // below names.
  std::streamsize xsgetn(char* to, std::streamsize count) override { return std::stringbuf::xsgetn(to, count - 1); }
};

TEST_F(ContentFiles, AreReadWholeOrNotAtAll) {
  std::istringstream text("a text");
  // Reading starts at the stream's position, not at its beginning: past the first 2 of 6
  // characters, "text" is left.
  text.seekg(2);
  EXPECT_EQ(*CacheStream::Read(&text), "text");
  EXPECT_EQ(CacheStream::Read(&text), nullptr) << "nothing is left";
  EXPECT_EQ(CacheStream::Read(nullptr), nullptr);

  Cut buffer("a text", std::ios::in);
  std::istream cut(&buffer);
  EXPECT_EQ(CacheStream::Read(&cut), nullptr);
  ExpectLogged("读取到的长度5,数据流总长度6");
  // A read that failed must give the shared buffer back as well.
  EXPECT_FALSE(CacheStream::IsBusy());
  EXPECT_FALSE(pelm::StreamingAssetsLoader::LoadString("nowhere", false));
  ExpectLogged("can't read nowhere");
}

TEST_F(ContentFiles, AreChangedWithAKeyAndBack) {
  std::string bytes = "secret";
  // Only the low 8 bits of the key count: the bytes are changed with 0x1FF here and read back with
  // 0xFF.
  XORFileStream::XOR(bytes, 0x1FF);
  EXPECT_NE(bytes, "secret");
  XORFileStream stream(Put("changed", bytes), 0xFF);
  std::string read(10, '-');
  stream.seekg(1);
  EXPECT_EQ(stream.Read(std::span(read).subspan(1, 4)), 4);
  EXPECT_EQ(read, "-ecre-----");
  // Five of the six bytes had been passed, so one is left: the "t", which lands at the front of
  // the buffer. The next read gives 0 and leaves the buffer alone.
  EXPECT_EQ(stream.Read(read), 1);
  EXPECT_EQ(stream.Read(read), 0);
  EXPECT_EQ(read, "tecre-----");
  stream.seekg(0);
  EXPECT_EQ(stream.Read(read), 6);
}

TEST_F(ContentFiles, GoIntoArchivesAndComeBack) {
  Put("tree/a.txt", "one");
  Put("tree/deep/er/b.txt", "two");
  ZipHelper::ZipFileDirectory(folder + "tree", folder + "tree.zip");
  EXPECT_EQ(engine::ZipReader(Get("tree.zip")).Entries()[1].name, "deep\\er\\b.txt");
  Put("copy/a.txt", "mine");
  // With false, files that exist are kept and only missing ones are added; with true, below, they
  // are overwritten.
  ZipHelper::UnZip(folder + "tree.zip", folder + "copy", false);
  EXPECT_EQ(Get("copy/a.txt") + Get("copy/deep/er/b.txt"), "minetwo");
  ZipHelper::UnZip(folder + "tree.zip", folder + "copy/", true);
  EXPECT_EQ(Get("copy/a.txt"), "one");

  std::string counts;
  ZipHelper::ZipFiles(
      {folder + "tree/a.txt", folder + "copy/a.txt"}, folder + "two.zip",
      [&](int count) { counts += std::to_string(count); }, 7);
  EXPECT_EQ(counts, "12");
  std::string first = *ZipHelper::UnZipToBufferFromFile(folder + "two.zip", "a.txt");
  // The 7 given to ZipFiles was applied to the contents, so it has to be applied again to get the
  // text back.
  XORFileStream::XOR(first, 7);
  EXPECT_EQ(first, "one");
  EXPECT_THROW(ZipHelper::ZipFile(folder + "none", folder + "none.zip"), std::runtime_error);
}

TEST_F(ContentFiles, CannotLeaveTheFolderOfTheirArchive) {
  engine::ZipWriter writer;
  // The first four names lead out of the target, by "..", by a backslash or from the root, and
  // must leave no file. "in/" is a folder, so it.txt is the only file expected.
  for (const char* name : {"../out.txt", "..\\out.txt", "/out.txt", "a/../../out.txt", "in/", "in/it.txt"})
    writer.Add(name, "x");
  ZipHelper::UnZip(engine::ZipReader(writer.Finish()), folder + "target", true);
  EXPECT_EQ(Get("target/in/it.txt"), "x");
  EXPECT_EQ(engine::FilesIn(folder), std::vector<std::string>());
}

TEST_F(ContentFiles, OfTheServerLieInAnArchiveOfThePackage) {
  engine::Replaced<engine::Folders> folders;
  folders->package = folder;
  EXPECT_FALSE(ZipHelper::UnZipToBytesFromLocalServerJsonZipFile("server_list.json"));
  ExpectLogged("读取配置server_list.json失败");

  engine::ZipWriter writer;
  for (const char* name : {"server_list.json", "old\\SERVER_list.json", "main\\server_list.json"}) {
    // Two entries contain their own name, so the result tells which one was picked among three
    // that differ only in folder and case.
    writer.Add(name, std::string(name) == "server_list.json" ? "" : name);
  }
  Put("serverjson.zip", writer.Finish());
  EXPECT_EQ(ZipHelper::UnZipToBytesFromLocalServerJsonZipFile("http://a/main/server_list.json"),
            "main\\server_list.json");
  EXPECT_FALSE(ZipHelper::UnZipToBytesFromLocalServerJsonZipFile("group.json"));
}

}  // namespace
