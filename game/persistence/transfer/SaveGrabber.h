#pragma once

#include <filesystem>
#include <string>
#include <string_view>

struct SavedProgress;

enum class SaveStatus { SUCCESS, ERR_NO_SPACE, ERR_OTHER };

/// Packs the player's saves into one file for the support, and unpacks such a file for a tester. A mail passes many
/// hands, so it holds nothing by which somebody could pose as the player.
namespace SaveGrabber {

/// Exports hold the files that were named here in this run.
void RegisterSavePath(const std::filesystem::path& path);

struct Export {
    SaveStatus status;
    std::string pathOrError;
};
/// Into the folder for temporary files, in place of earlier ones.
Export GenerateTempExport();
/// The bytes of that file.
std::string GetSaveDataJson();

/// A path as it is on any device, and back.
std::string TokenizePath(const std::filesystem::path& path);
std::filesystem::path UntokenizePath(std::string token);
/// Either way. It only keeps a mail program from taking the file for text.
std::string Scramble(std::string_view bytes);

// These write nothing, and throw unless all is well. `SavedProgress::Adopt` makes the answer the player's.
SavedProgress LoadSaveDataDat(std::string_view bytes);
/// From a player's node under "saves" in the cloud's database.
SavedProgress LoadSaveDataFromRTDBExport(const std::string& json);

} // namespace SaveGrabber
