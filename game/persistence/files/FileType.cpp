#include "game/persistence/files/FileType.h"

#include "engine/platform/Folders.h"

#include <array>

namespace {
struct Entry {
    const char* fileName;
    const char* keySetting;
    StoredText::Holds holds = StoredText::Holds::Progress;
};
constexpr std::array<Entry, std::size(FileTypes::all)> entries = {{
    {"gde.save", "saves/recordKey"},
    {"players.save", "saves/inventoryKey"},
    {"user_chests.save", "saves/chestKey"},
    {"user_deals.save", "saves/dealKey", StoredText::Holds::Bookkeeping},
    {"user_match_history.json", "saves/recordKey"},
    {"user_quests.save", "saves/questKey"},
    {"user_sales.save", "saves/recordKey", StoredText::Holds::Bookkeeping},
    {"user_emotedeals.save", "saves/recordKey", StoredText::Holds::Bookkeeping},
}};
} // namespace

const char* FileTypes::FileName(FileType file) { return entries.at(static_cast<std::size_t>(file)).fileName; }
const char* FileTypes::KeySetting(FileType file) { return entries.at(static_cast<std::size_t>(file)).keySetting; }
StoredText::Holds FileTypes::Holds(FileType file) { return entries.at(static_cast<std::size_t>(file)).holds; }
std::filesystem::path FileTypes::Path(FileType file) { return engine::Folders::Data() / FileName(file); }
