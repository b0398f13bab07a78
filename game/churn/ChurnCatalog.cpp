/*
 * Gives access to the loaded treatments and audits them. Cases, origins and rarities are plain
 * text in the data but are compared with fixed names in code, so `Audit` reports names that could
 * never match.
 */
#include "game/churn/ChurnCatalog.h"

#include "game/churn/ChurnManager.h"
#include "game/core/bundles/Catalog.h"

#include <set>

namespace {

Catalog<ChurnCatalog> churnCatalog("data/ChurnData", &AssetManager::LoadChurnData);

/// Returns whether a value of `E` has this name. Case-sensitive, because the game compares most of these names exactly.
template <class E> bool IsNameIn(std::string_view name) {
    // Counts up from 0 until a value has no name, so the values of `E` must start at 0 and have no
    // gaps. A name after a gap would not be found.
    for (int value = 0; !engine::NameOf(static_cast<E>(value)).empty(); ++value)
        if (engine::NameOf(static_cast<E>(value)) == name) return true;
    return false;
}

} // namespace

const ChurnCatalog& ChurnCatalog::Current() { return churnCatalog.Get(); }

void ChurnCatalog::Describe(engine::Fields& f) { f("churnData", churnData); }

void ChurnCatalog::Audit(CatalogCheck& check) const {
    const std::set<std::string> rarities{"Common", "Rare", "Epic", "Legendary"};
    std::set<int> ids;
    for (const ChurnData& data : churnData) {
        const int id = data.id;
        // `insert` reports false for an id already seen. Cooldowns store only the id, so two
        // treatments that share one couldn't be told apart.
        check.That(ids.insert(id).second, "two treatments have the id {}", id);
        check.That(data.minTrophies <= data.maxTrophies, "{}: minTrophies is above maxTrophies", id);
        check.That(IsNameIn<ChurnManager::ChurnStartCase>(data.startCase), "{}: unknown start case '{}'", id,
                   data.startCase);
        for (const std::string& name : data.endCases)
            check.That(IsNameIn<ChurnManager::ChurnEndCase>(name), "{}: unknown end case '{}'", id, name);
        for (const std::string& name : data.cardOrigins)
            check.That(IsNameIn<Chests::ChestOrigin>(name), "{}: unknown origin '{}'", id, name);
        for (const std::string& name : data.cardRarities)
            check.That(rarities.contains(name), "{}: unknown rarity '{}'", id, name);
    }
}
