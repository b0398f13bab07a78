#pragma once

#include "game/persistence/files/FileType.h"

#include <map>
#include <string>

/// Ready-made accounts with different numbers of trophies. The build creates them from "content/testers/profiles.toml".
namespace TestProfiles {

/// Returns an account's files, with today's dates. Missing and empty files are left out and logged as errors.
std::map<FileType, std::string> ReadFiles(const std::string& trophyFolder, int profileIndex);

/// Replaces the player's account with this one, and reloads the scene.
void OverwriteLocalFiles(const std::string& trophyFolder, int profileIndex);

} // namespace TestProfiles
