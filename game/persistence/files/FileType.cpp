#include "game/persistence/files/FileType.h"

#include "engine/platform/Folders.h"

#include <array>

namespace {
struct Entry {
    const char* fileName;
    const char* keySetting;
};
constexpr std::array<Entry, std::size(FileTypes::all)> entries = {{
    {"gde.save", "saves/recordKey"},
    {"players.save", "saves/inventoryKey"},
    {"user_chests.save", "saves/chestKey"},
    {"user_deals.save", "saves/dealKey"},
    {"user_match_history.json", "saves/recordKey"},
    {"user_quests.save", "saves/questKey"},
    {"user_sales.save", "saves/recordKey"},
    {"user_emotedeals.save", "saves/recordKey"},
}};
} // namespace

const char* FileTypes::FileName(FileType file) { return entries.at(static_cast<std::size_t>(file)).fileName; }
const char* FileTypes::KeySetting(FileType file) { return entries.at(static_cast<std::size_t>(file)).keySetting; }
std::filesystem::path FileTypes::Path(FileType file) { return engine::Folders::Data() / FileName(file); }
