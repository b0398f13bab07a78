#pragma once

#include "game/challenge/DailyChallengeUserInfo.h"

#include <filesystem>

/// Stores the record of the daily challenge, and imports it from the encrypted files of older versions.
class DailyChallengeSaveInfoHandler {
public:
    static constexpr const char* FileName = "dcdata";
    static constexpr const char* Key = "UserInfo";

    // Before the saves are loaded, these only log an error.
    static void Save(const DailyChallengeUserInfo& record);
    static std::optional<DailyChallengeUserInfo> Load();

    /// Moves the file that was used before September 2024 into the saves, if it exists. Deletes it only after its
    /// record has been written to disk, and sets it aside if it can't be read. If this returns false, the next start
    /// should try again.
    static bool MigratePreSept2024Save() { return MoveIntoSaves(GetModifiedFilePath()); }
    /// Moves an even older file into the saves in the same way. The game's start doesn't look for it.
    static bool LegacySupportLoad() { return MoveIntoSaves(GetOldModifiedFilePath()); }

    static std::filesystem::path GetModifiedFilePath();
    static std::filesystem::path GetOldModifiedFilePath();

private:
    static bool MoveIntoSaves(const std::filesystem::path& path);
    static std::optional<DailyChallengeUserInfo> LoadOldFile(const std::filesystem::path& path);
};
