/*
 * Packs files into an archive in memory and reads them back, then reads an archive made by another
 * program, and last gives the reader archives that are damaged, cut or too large. Opening reads
 * the list of entries and Read unpacks one of them, so an error may come from either step.
 */
#include "engine/data/zip.h"

#include "engine/data/base64.h"
#include "tests/support/world.h"

namespace {

using engine::ZipReader;
using engine::ZipWriter;

class Zip : public tests::World {};

// Takes pairs in place of a map, because the order and a repeated name have to survive.
std::string Pack(const std::vector<std::pair<std::string, std::string>>& files, int level = 6) {
  ZipWriter writer(level);
  for (const auto& [name, bytes] : files) writer.Add(name, bytes);
  return writer.Finish();
}

TEST_F(Zip, KeepsFilesAlsoOfTheSameName) {
  const std::vector<std::pair<std::string, std::string>> files{
      {"a.txt", "first"}, {"a.txt", "second"}, {"港/empty", ""}, {"long", std::string(100000, 'x')}};
  // 0 stores the bytes as they are, 9 packs them as tightly as possible.
  for (int level : {0, 9}) {
    const ZipReader reader(Pack(files, level));
    std::vector<std::pair<std::string, std::string>> read;
    for (const auto& entry : reader.Entries()) read.emplace_back(entry.name, reader.Read(entry));
    EXPECT_EQ(read, files);
  }
}

TEST_F(Zip, ReadsArchivesOfOthers) {  // made with `zip`, the first file from its standard input
  const ZipReader reader(*engine::FromBase64(
      "UEsDBC0AAAAAAKlpn13xhmx6//////////8BABQALQEAEAADAAAAAAAAAAMAAAAAAAAAb25lUEsDBAoAAAAAAKlpn10AAAAAAAAAAAAAAAACAAAA"
      "ZC9QSwMEFAAAAAgAqWmfXfBxGsQGAAAAKAAAAAcAAABkL2IudHh0q6ggDgAAUEsBAh4DLQAAAAAAqWmfXfGGbHoDAAAAAwAAAAEAAAAAAAAAAQAA"
      "AIARAAAAAC1QSwECHgMKAAAAAACpaZ9dAAAAAAAAAAAAAAAAAgAAAAAAAAAAABAA7UE2AAAAZC9QSwECHgMUAAAACACpaZ9d8HEaxAYAAAAoAAAA"
      "BwAAAAAAAAABAAAApIFWAAAAZC9iLnR4dFBLBQYAAAAAAwADAJQAAACBAAAAAAA="));
  std::string content;
  for (const auto& entry : reader.Entries()) content += entry.name + "=" + reader.Read(entry) + " ";
  // The folder "d/" is an entry like the others and reads as an empty content.
  EXPECT_EQ(content, "-=one d/= d/b.txt=" + std::string(40, 'x') + " ");
}

TEST_F(Zip, RefusesWhatIsDamagedOrTooLarge) {
  const std::string archive = Pack({{"a.txt", std::string(1000, 'a')}});
  EXPECT_THROW(ZipReader("no archive"), std::runtime_error);
  // The limit concerns the unpacked size: the file has 1000 bytes, one more than allowed, though
  // it is packed far smaller.
  EXPECT_THROW(ZipReader(archive, 999), std::runtime_error);
  std::string damaged = Pack({{"a.txt", std::string(1000, 'a')}}, 0);  // so that nothing but the checksum tells
  // A file's header has 30 fixed bytes and then the name, here 5, so byte 40 belongs to the
  // content. The list of entries stays intact, and the reader opens; Read is what throws.
  damaged[40] ^= 1;
  const ZipReader reader(damaged);
  EXPECT_THROW(reader.Read(reader.Entries()[0]), std::runtime_error);
  // Cuts at the front, from one byte up to the whole archive. The list of files at the end
  // survives the first cuts but points to places that have moved. at(0) throws as well when no
  // entry is left.
  for (size_t cut = 0; cut < archive.size(); ++cut) {  // with an end that promises more than there is
    EXPECT_ANY_THROW({
      const ZipReader rest(archive.substr(cut + 1));
      rest.Read(rest.Entries().at(0));
    }) << cut;
  }
}

}  // namespace
