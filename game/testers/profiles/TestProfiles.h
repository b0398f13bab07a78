#pragma once

#include "game/persistence/files/FileType.h"

#include <map>
#include <string>

/// Ready-made accounts along a player's career. The build makes them from "content/testers/profiles.toml".
namespace TestProfiles {

/// With today's dates. One that is missing or empty is an error in the log.
std::map<FileType, std::string> ReadFiles(const std::string& trophyFolder, int profileIndex);

/// Puts an account in the place of the player's, as one commit, and loads the scene anew.
void OverwriteLocalFiles(const std::string& trophyFolder, int profileIndex);

} // namespace TestProfiles
