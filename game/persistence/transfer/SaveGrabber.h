#pragma once

#include <filesystem>
#include <string>
#include <string_view>

struct SavedProgress;

enum class SaveStatus { SUCCESS, ERR_NO_SPACE, ERR_OTHER };

/// Packs the player's saves into one file for support, and unpacks such a file for a tester. A mail passes through many
/// hands, so the file contains nothing that would let somebody pose as the player.
namespace SaveGrabber {

/// Registers a file for exports.
void RegisterSavePath(const std::filesystem::path& path);

struct Export {
    SaveStatus status;
    std::string pathOrError;
};
/// Creates the export in the folder for temporary files, and deletes earlier ones.
Export GenerateTempExport();
/// Returns the content of the exported file.
std::string GetSaveDataJson();

/// These replace known folders and files in a path with tokens, and back.
std::string TokenizePath(const std::filesystem::path& path);
std::filesystem::path UntokenizePath(std::string token);
/// Scrambles bytes, or restores them. This only keeps mail programs from treating the file as text.
std::string Scramble(std::string_view bytes);

// These write nothing, and throw if the progress would be invalid. Call `Adopt` on the result to make it the player's.
SavedProgress LoadSaveDataDat(std::string_view bytes);
/// Reads an export of a player's node under "saves" in the cloud's database.
SavedProgress LoadSaveDataFromRTDBExport(const std::string& json);

} // namespace SaveGrabber
