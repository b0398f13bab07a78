/*
 * Maps each file type to its name on the disk, its key setting and its kind of content. The enum's
 * value is the index into one table, so the rows must keep the order of `FileType`: `Quests` has
 * the value 5 and gets the sixth row.
 */
#include "game/persistence/files/FileType.h"

#include "engine/platform/Folders.h"

#include <array>

namespace {
struct Entry {
    const char* fileName;
    const char* keySetting;
    StoredText::Contents contents = StoredText::Contents::Progress;
};
// A type added to `all` without a row here still compiles, but gets null pointers as its name and
// key setting.
constexpr std::array<Entry, std::size(FileTypes::all)> entries = {{
    {"gde.save", "saves/recordKey"},
    {"players.save", "saves/inventoryKey"},
    {"user_chests.save", "saves/chestKey"},
    {"user_deals.save", "saves/dealKey", StoredText::Contents::Bookkeeping},
    {"user_match_history.json", "saves/recordKey"},
    {"user_quests.save", "saves/questKey"},
    {"user_sales.save", "saves/recordKey", StoredText::Contents::Bookkeeping},
    {"user_emotedeals.save", "saves/recordKey", StoredText::Contents::Bookkeeping},
}};
} // namespace

const char* FileTypes::FileName(FileType file) { return entries.at(static_cast<std::size_t>(file)).fileName; }
const char* FileTypes::KeySetting(FileType file) { return entries.at(static_cast<std::size_t>(file)).keySetting; }
StoredText::Contents FileTypes::Contents(FileType file) { return entries.at(static_cast<std::size_t>(file)).contents; }
std::filesystem::path FileTypes::Path(FileType file) { return engine::Folders::Data() / FileName(file); }
