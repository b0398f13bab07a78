#pragma once

#include "game/challenge/DailyChallengeUserInfo.h"

#include <filesystem>

/// Stores the record of the daily challenge, and brings it over from the encrypted files of older versions.
class DailyChallengeSaveInfoHandler {
public:
    static constexpr const char* FileName = "dcdata";
    static constexpr const char* Key = "UserInfo";

    // Before the saves are loaded, each logs an error and does nothing.
    static void Save(const DailyChallengeUserInfo& record);
    static std::optional<DailyChallengeUserInfo> Load();

    /// Moves the file that was used before September 2024 into the saves, if there is one. It is deleted only once
    /// its record is on the disk; one that can't be read is set aside. False: try again at the next start.
    static bool MigratePreSept2024Save() { return MoveIntoSaves(GetModifiedFilePath()); }
    /// The same for the still older file, which the game's start doesn't look for.
    static bool LegacySupportLoad() { return MoveIntoSaves(GetOldModifiedFilePath()); }

    static std::filesystem::path GetModifiedFilePath();
    static std::filesystem::path GetOldModifiedFilePath();

private:
    static bool MoveIntoSaves(const std::filesystem::path& path);
    static std::optional<DailyChallengeUserInfo> LoadOldFile(const std::filesystem::path& path);
};
