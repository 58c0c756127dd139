#include "config/files/friend_chat_tools.h"

#include <algorithm>
#include <stdexcept>

#include "engine/data/text_encoding.h"
#include "engine/device/files.h"
#include "engine/object/scene_object.h"

namespace pelm {

using engine::BadValue;

static std::string DataFolder() { return engine::The<engine::Folders>().data; }
static std::string ChatFolder() { return DataFolder() + "/chatcache"; }

static void Check(const std::string& problem) {
  if (!problem.empty()) throw std::runtime_error(problem);
}

/// A path that scripts gave back. It must be one that they may have got here.
static std::string Checked(const std::string& path) {
  for (const std::string& folder : {ChatFolder(), DataFolder() + "/gm"}) {
    if (!path.starts_with(folder + "/")) continue;
    if (auto within = engine::PathWithin(folder, path.substr(folder.size() + 1))) return *within;
  }
  throw BadValue("there are no chat files outside of the chat folder");
}

/// The folder below `root` that the names lead to.
static std::string Join(std::string root, std::initializer_list<std::string> names) {
  for (const std::string& name : names) {
    const bool is_plain = !name.empty() && name != "." && name != ".." && name.find_first_of({"/\\\0", 3}) == name.npos;
    if (!is_plain) throw BadValue("this can't be the name of a chat file or folder");
    root += "/" + name;
  }
  return root;
}

static std::string Provide(const std::string& path) {
  const std::string file = Checked(path);
  if (!engine::IsFile(file)) Check(engine::WriteFile(file, ""));
  return file;
}

std::string FriendChatTools::GetListFileName(const std::string& owner) {
  return Provide(Join(ChatFolder(), {owner, "listcache.txt"}));
}
std::string FriendChatTools::GetChatFileName(const std::string& file, const std::string& folder,
                                             const std::string& owner) {
  return Provide(Join(ChatFolder(), {owner, folder, file}));
}
std::string FriendChatTools::GetGmFilePath(const std::string& file) {
  return Provide(Join(DataFolder() + "/gm/Config", {file}));
}

std::string FriendChatTools::ReadChatHistory(const std::string& path) {
  const engine::FileContent content = engine::ReadFile(Checked(path));
  Check(content.error);
  std::string text = engine::DecodeText(content.bytes);
  std::erase_if(text, [](char c) { return c == '\n' || c == '\r'; });
  return text;
}

void FriendChatTools::WriteChatHistory(const std::string& path, const std::string& text) {
  Check(engine::WriteFile(Checked(path), text));
}

std::optional<std::vector<std::string>> FriendChatTools::GetAllChatFolder() {
  if (!engine::IsFolder(ChatFolder())) return {};
  return engine::FoldersIn(ChatFolder());
}

void FriendChatTools::DeleteFolderByName(const std::string& owner) {
  Check(engine::DeleteFolder(owner == "all" ? ChatFolder() : Join(ChatFolder(), {owner})));
}

void FriendChatTools::DeleteAllChilds(engine::SceneObject& object) {
  for (engine::SceneObject* child : object.Children()) child->Destroy();
}

void FriendChatTools::Describe(engine::TypeOf<FriendChatTools>& type) {
  type.ForScripts().Static<&FriendChatTools::IsEditor>()
      .Static<&FriendChatTools::GetListFileName>()
      .Static<&FriendChatTools::GetChatFileName>()
      .Static<&FriendChatTools::GetAllChatFolder>()
      .Static<&FriendChatTools::DeleteFolderByName>()
      .Static<&FriendChatTools::ReadChatHistory>()
      .Static<&FriendChatTools::WriteChatHistory>()
      .Static<&FriendChatTools::GetGmFilePath>()
      .Static<&FriendChatTools::DeleteAllChilds>();
}

}  // namespace pelm
