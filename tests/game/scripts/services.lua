-- What scripts ask of the client and of the machine.

function Test.PreferencesKeepWhatIsSet()
  PlayerPrefsX.Set("tea", 3)
  Expect(PlayerPrefsX.Get("tea"), 3)
  Expect(PlayerPrefsX.HasKey("tea"), true)
  PlayerPrefsX.DeleteKey("tea")
  Expect(PlayerPrefsX.Get("tea"), nil)
end

function Test.SecretsCanBeReadAgain()
  local key, vector = DESHelper.GetEncryptorKey(), DESHelper.GetEncryptorIV()
  local secret = DESHelper.Encryptor("Ahoy!", key, vector)
  Expect(DESHelper.Decryptor(secret, key, vector), "Ahoy!")
  local settings = Client.Client_Config
  settings.TextDESKey, settings.TextDESIV = key, vector
  Expect(DESHelper.Encryptor("Ahoy!"), secret)
  Expect(DESHelper.Decryptor(secret), "Ahoy!")
end

function Test.ChatsAreKept()
  local file = FriendChatTools.GetChatFileName("Bram", "today", "Mira")
  FriendChatTools.WriteChatHistory(file, "More tea?")
  Expect(FriendChatTools.ReadChatHistory(file), "More tea?")
  Expect(#FriendChatTools.GetAllChatFolder(), 1)
  FriendChatTools.DeleteFolderByName("all")
end

function Test.NamesMustBeDecent()
  Expect(LuaFramework.LuaHelper.IsValidName("Ada"), true)
  Expect(LuaFramework.LuaHelper.IsValidName("Adalandlubber"), false)
end

function Test.ClicksAreIgnoredForAMoment()
  DelayLuaFun.SetNow()
  Expect(DelayLuaFun.IsInCountDown(), true)
  WaitForSeconds(DelayLuaFun.Interval + 0.1)
  Expect(DelayLuaFun.IsInCountDown(), false)
end

function Test.TheMachineIsKnown()
  Expect(DeviceTool.RealWidth, Engine.Screen.width)
  Expect(DeviceTool.IsLowAndroidLevel, false)
  Expect(DeviceTool.MemoryLevel, DeviceLevel.High)
  Expect(Engine.Application.version ~= "", true)
  Expect(LuaFramework.AppConst.ExtName, ".ormun3d")
  Expect(PelmProfiler.TotalAllocMemory > 0, true)
  Expect(LanguageMgr.Instance.LanguageName ~= "", true)
  DynamicResolution.SetMaxSize(1334, 750)
  Expect(DynamicResolution.ScaleRatio > 0, true)
  Expect(#OrmunBattleVersion.GetPathFileList("nowhere"), 0)
end
