/*
 * Takes over a file's name and bytes unchanged, and decodes the text anew whenever it is asked
 * for, so that only the bytes are stored.
 */
#include "engine/asset/data_file.h"

#include "engine/asset/asset_readers.h"
#include "engine/data/text_encoding.h"

namespace engine {

std::string DataFile::Text() const { return DecodeText(bytes); }

std::shared_ptr<DataFile> DataFile::Read(const AssetFile& file) {
  auto data = std::make_shared<DataFile>();
  data->name = file.name;
  data->bytes = file.bytes;
  return data;
}

void DataFile::Describe(TypeOf<DataFile>& type) {
  type.Field<&DataFile::name>().Field<&DataFile::bytes>().Computed("text", &DataFile::Text);
}

}  // namespace engine
