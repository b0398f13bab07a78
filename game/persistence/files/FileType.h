#pragma once

#include "game/persistence/files/StoredText.h"

#include <filesystem>

/// The files that hold one encrypted text each. Their owners write and read the whole text.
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
/// Offers are drawn anew when their file is damaged.
StoredText::Contents Contents(FileType file);
/// Where the deployment keeps the key of this file.
const char* KeySetting(FileType file);
} // namespace FileTypes
