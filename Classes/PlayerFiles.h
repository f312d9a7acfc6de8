#pragma once

#include <string>
#include <vector>

/// What belongs to the player and this installation and is no resource, and the addresses that archives come
/// from: no archive may write these files.
inline const std::vector<std::string> kPlayerFiles = {"GameSetting.xml", "LoginInfo.xml",
                                                      "ServerList.xml",  "PackageVersion.xml",
                                                      "Password.key",    "GameConfig.txt"};
