#pragma once

#include "game/persistence/files/FileType.h"

#include <optional>
#include <string>
#include <string_view>

/// Reads the two older formats of the save files. The owners of the files only ever see the result, as JSON.
///
/// - Early 2021: other file names, not encrypted. The files are JSON, but the record is an object stream.
/// - March 2022: today's names and encryption. The content is an object stream of the record, or of a single JSON text.
namespace Legacy {

/// Returns the file's path in early 2021, or an empty path for a type that had no file of its own at that time.
std::filesystem::path GetEarly2021FilePath(FileType file);
/// Converts the early file to a current one, and deletes it once that is stored. Does nothing if a current file exists.
/// A damaged file is kept, and the player is told. Throws if the disk can't read or write.
void MigrateEarly2021(FileType file);

bool IsObjectStream(std::string_view decrypted);
/// Throws if the stream is damaged, or doesn't contain what a file of this type must contain.
std::string JsonOfStream(FileType file, std::string_view stream);

// For testers who want to see how the progress of an older player is converted.
/// Writes a file as the version of March 2022 did. Throws for the player's record.
void SaveEncryptedMarch2022(FileType file, const std::string& json);
/// Returns the player's record as JSON if its file has one of the two formats. Doesn't change the file.
std::optional<std::string> LoadObject();

/// Deletes the remaining files of early 2021, and the one of an even older format.
void DeleteEarlyFiles();

} // namespace Legacy
