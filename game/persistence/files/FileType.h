#pragma once

#include "game/persistence/files/StoredText.h"

#include <filesystem>

/// Files with the player's data. All except `History` contain a single encrypted text, which is read and written whole.
enum class FileType {
    Save, ///< The player's record.
    Inventory,
    Chests,
    Deals,
    History,
    Quests,
    Sales,
    EmoteDeals,
};

namespace FileTypes {
constexpr FileType all[] = {FileType::Save,    FileType::Inventory, FileType::Chests, FileType::Deals,
                            FileType::History, FileType::Quests,    FileType::Sales,  FileType::EmoteDeals};

const char* FileName(FileType file);
std::filesystem::path Path(FileType file);
/// Returns what kind of content the file has. Offers aren't progress, because they can be drawn again.
StoredText::Contents Contents(FileType file);
/// Returns the path of this file's key in the deployment's settings.
const char* KeySetting(FileType file);
} // namespace FileTypes
