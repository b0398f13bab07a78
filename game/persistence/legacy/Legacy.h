#pragma once

#include "game/persistence/files/FileType.h"

#include <optional>
#include <string>
#include <string_view>

/// The two older formats of the save files. Their owners never see them: the file layer reads them as JSON.
///
/// - Early 2021: other names, not encrypted. JSON, but the record is an object stream.
/// - March 2022: today's names and encryption around an object stream: the record, or one text of JSON.
namespace Legacy {

/// Empty for a type that had no file of its own then.
std::filesystem::path GetEarly2021FilePath(FileType file);
/// Makes a current file of the early one, which goes once that is safe. Does nothing where a current one exists. A
/// damaged one stays, and the player is told. Throws when the disk refuses.
void MigrateEarly2021(FileType file);

bool IsObjectStream(std::string_view decrypted);
/// Throws when the stream is damaged, or isn't what this type of file held.
std::string JsonOfStream(FileType file, std::string_view stream);

// For testers, who want to see an older player come over.
/// Writes a file as the version of March 2022 did. Throws for the record.
void SaveEncryptedMarch2022(FileType file, const std::string& json);
/// The record that lies here in one of the two formats, as JSON. It stays as it is.
std::optional<std::string> LoadObject();

/// What is left of those formats, and of the one before them.
void DeleteEarlyFiles();

} // namespace Legacy
