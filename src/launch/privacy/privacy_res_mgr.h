#pragma once

#include <string>
#include <vector>

namespace engine {
template <class T>
class TypeOf;
}

namespace pelm {

/// Whether the player has agreed to how their data is used. Packages that ask for it do so once, before anything else.
class PrivacyResMgr {
 public:
  /// Opens the panel if it is needed. True if the client has to wait until HasShowPrivacy.
  static bool CheckShowPrivacy();
  static inline bool HasShowPrivacy = false;  // the player has agreed

  static bool ReadGameSettingPrivacyKey();  // whether the player still has to agree
  static void SaveGameSettingPrivacyKey();  // the player has agreed

  static bool TryShowPrivacyPanel();                        // false if the package has none
  static void PrivacyOk() { SaveGameSettingPrivacyKey(); }  // what the panel answers

  /// A file of the package: what the panel says. Empty texts leave what its template has.
  struct PrivacyCfg {
    int blackBGAlpha = 255;  // of what is behind the panel; below 0 as the template has it
    std::string strOk, strRefuse;
    std::string strRefuseMsg;                               // the question whether the player is sure
    std::string strNext, strPrev, strFirst;                 // of the button between the pages; there is no way back
    std::string dialogTitle, dialogContent, dialogBtn1Str;  // comes before the pages, if it has a content
    std::string privacyTitle;
    std::vector<std::string> privacyContent;  // page by page

    static void Describe(engine::TypeOf<PrivacyCfg>& type);
  };
};

}  // namespace pelm
