/*
 * Hands scripts the paths of chat files and settings, and reads, writes and deletes by
 * FileCacheManager objects made for a single call. Names are joined by Join, which throws before
 * the manager is asked for anything. Paths that scripts give back go through HomeOf, which picks
 * the folder that the manager must hold them to. A script asks for a path first, which also makes
 * the file, and then reads or writes by it.
 */
#include "config/files/friend_chat_tools.h"

#include "config/files/file_cache_manager.h"
#include "engine/device/files.h"
#include "engine/object/scene_object.h"

namespace pelm {

static constexpr const char *kChats = "chatcache", *kSettings = "gm/Config";

/// Scripts read and write both kinds by the paths that they got here.
static FileCacheManager HomeOf(const std::string& path) {
  // This only chooses the home and doesn't judge the path: one that begins otherwise counts as a
  // chat path, and the manager for chatcache has to refuse it if it lies elsewhere.
  const bool is_setting = path.starts_with(engine::The<engine::Folders>().data + "/" + kSettings);
  return FileCacheManager(is_setting ? kSettings : kChats);
}

static std::string Join(std::initializer_list<std::string> names) {
  std::string joined;
  for (const std::string& name : names) {
    // The length 3 is given because the last of the characters is a zero byte, where a plain C
    // string would end. With separators refused, each name adds exactly one level: "a", "b" and
    // "c.txt" give "a/b/c.txt".
    const bool is_plain = !name.empty() && name != "." && name != ".." && name.find_first_of({"/\\\0", 3}) == name.npos;
    if (!is_plain) throw engine::BadValue("this can't be the name of a chat file or folder");
    joined += (joined.empty() ? "" : "/") + name;
  }
  return joined;
}

std::string FriendChatTools::GetListFileName(const std::string& owner) {
  return FileCacheManager(kChats).Provide(Join({owner, "listcache.txt"}));
}
std::string FriendChatTools::GetChatFileName(const std::string& file, const std::string& folder,
                                             const std::string& owner) {
  return FileCacheManager(kChats).Provide(Join({owner, folder, file}));
}
std::string FriendChatTools::GetGmFilePath(const std::string& file) {
  return FileCacheManager(kSettings).Provide(Join({file}));
}

std::string FriendChatTools::ReadChatHistory(const std::string& path) { return HomeOf(path).GetContent(path); }
void FriendChatTools::WriteChatHistory(const std::string& path, const std::string& text) {
  HomeOf(path).WriteContent(path, text);
}

std::optional<std::vector<std::string>> FriendChatTools::GetAllChatFolder() {
  return FileCacheManager(kChats).GetChildFolders("");
}

void FriendChatTools::DeleteFolderByName(const std::string& owner) {
  // Here chatcache is the folder to delete and not the home, since an empty name, which would mean
  // the home itself, deletes nothing.
  if (owner == "all")
    FileCacheManager().DeleteFolder(kChats);
  else
    FileCacheManager(kChats).DeleteFolder(Join({owner}));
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
