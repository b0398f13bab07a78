#include "game/cards/inventory/StoredCards.h"

#include "engine/core/Text.h"
#include "game/persistence/AuditUtils.h"
#include "game/persistence/files/Salvage.h"

#include <algorithm>

namespace {

using Records = std::vector<PlayerInfoDynamic>;

/// Restores one value from the snapshot, or all its values if `value` is empty. Returns false if something is still
/// missing: the snapshot contains no decks, for example.
bool Recall(PlayerInfoDynamic& record, const AuditedCard& remembered, std::string_view value = {}) {
    if (value.empty() || value == "level") record.level = remembered.level;
    if (value.empty() || value == "cardCount") record.cardCount = remembered.copies;
    if (value.empty() || value == "isLocked") record.isLocked = !remembered.unlocked;
    return value == "level" || value == "cardCount" || value == "isLocked";
}

void RecallAll(Records& records, const std::vector<AuditedCard>& snapshot) {
    for (int id = 0; id < std::ssize(snapshot); ++id) {
        if (id == std::ssize(records)) records.emplace_back().id = id;
        if (records[id].id == id) Recall(records[id], snapshot[id]);
    }
}

/// Repairs the value at a path such as "playerDynamic/3/level". Returns whether nothing was lost.
bool Mend(Records& records, const std::string& path, const std::vector<AuditedCard>& snapshot) {
    const auto steps = engine::text::Split(path, '/');
    if (steps.size() < 2) {
        RecallAll(records, snapshot);
        return false;
    }
    const auto position = static_cast<int>(engine::text::ParseInt(steps[1]));
    if (position >= std::ssize(records)) return false;
    PlayerInfoDynamic& record = records[position];
    const std::string_view value = steps.size() > 2 ? steps[2] : "";
    if (value.empty() || value == "id") record.id = position; // the file is sorted by id
    if (value == "id") return true;
    return record.id >= 0 && record.id < std::ssize(snapshot) && Recall(record, snapshot[record.id], value);
}

} // namespace

StoredCards StoredCards::Read(const std::string& json) {
    WrongValues wrong;
    Records records = Salvage<PlayerInfoDynamicCatalog>(FileType::Inventory, json, wrong).playerDynamic;
    if (wrong.all.empty()) return {std::move(records)};
    const std::vector<AuditedCard> snapshot = AuditUtils::Remembered();
    for (const std::string& path : wrong.all)
        if (Mend(records, path, snapshot)) std::erase(wrong.lost, path);
    wrong.KeepFileAndNotify(FileType::Inventory);
    return {std::move(records), true};
}

StoredCards StoredCards::FromSnapshot() {
    StoredCards stored;
    RecallAll(stored.records, AuditUtils::Remembered());
    return stored;
}
