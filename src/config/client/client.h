#pragma once

#include <string>
#include <vector>

#include "config/client/client_config.h"

namespace pelm {

/// What this client is, and where it plays. Everybody asks here.
class Client {
 public:
  /// What was decided when it was built. It can be changed, and all see the change.
  static ClientConfig& Client_Config();

  // ---- Settled while it runs.
  static inline std::string Version = "1.0.0.1";  // of the resources in use
  static void SetClientVersion(std::string version) { Version = std::move(version); }
  static inline bool IsReviewBuild = false;  // a build for a store's review
  static inline int OnlineState = 1;         // AppConst::Online or AppConst::Offline

  static inline int Zone = 0;  // the server that the player chose, by its id
  static inline OrNone<std::string> ZoneName;
  static inline OrNone<std::vector<std::string>> LoginUrls, GameUrls;  // its addresses: host:port

  // ---- The channel through which the client came to the player, as a number for each who asks.
  static inline int ShopChannel = 0;           // the shop or site that it came from; the platform says so
  static int SDKChannel();                     // for the platform's service
  static int Channel();                        // for the servers
  static int ChannelToGetGoodsId();            // for the shop
  static inline int ChannelToLocateGroup = 0;  // for the list of server groups
  static inline int groupSuffix = 0;           // chooses among channels that are alike

  // ---- Files of the package may be enciphered; they lie there under other names then.
  static bool CheckFileIsEncryptor();                                   // lists and settings
  static bool CheckABDESFlieIsEncrypt();                                // the names of asset bundles
  static std::string DecryptorByString(const std::string& enciphered);  // throws std::runtime_error
  /// The other name of the archive that holds the servers' files.
  static const std::string& GetServerJsonName() { return Client_Config().encrypServerJsonName; }

  /// A page that is always there, to find out whether the client is online.
  static inline std::string CheckOnlineUrl = "https://www.example.com/";

  static std::string Tostring();  // for people

  static void Describe(engine::TypeOf<Client>& type);
  /// Lets scripts call DESHelper without a key: then it takes the one that the settings have for texts.
  static void DescribeTextCipher();
};

}  // namespace pelm
