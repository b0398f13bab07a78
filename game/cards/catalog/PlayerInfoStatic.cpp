/*
 * Answers questions about a card by joining its fixed catalog entry with the player's record in
 * the `Inventory`. `Record` looks that record up on each call and gives null while there is no
 * inventory; the getters then return defaults and the setters do nothing. Setters are const
 * because they change the record and not the card, and they save the records right away. Levels
 * and costs come from the table of the card's rarity or else from the card itself. Upgrades and
 * display levels build on these.
 */
#include "game/cards/catalog/PlayerInfoStatic.h"

#include "engine/core/Fields.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/inventory/PlayerInfoDynamic.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/core/time/Seasons.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/AuditFields.h"

#include <algorithm>
#include <fmt/core.h>

float CardStat::At(int level, int mergeLevel, int perkLevel, Merging merging) const {
    const auto entry = [](const std::vector<float>& list, int index) {
        // Indexes outside the list use its nearest end, and an empty list counts as 0.
        return list.empty() ? 0 : list[std::clamp(index, 0, static_cast<int>(list.size()) - 1)];
    };
    const float value = entry(levels, level) + entry(perk, perkLevel), merged = entry(merge, mergeLevel);
    // An empty merge list also ends up here and adds 0. With {0, 3, 6}, merge level 2 adds 6.
    // Otherwise the entry is a factor that also covers the perk: a value of 2 plus a perk of 0.5,
    // with a factor of 2, gives 5 if multiplied and 1.25 if divided.
    if (entry(merge, 0) == 0) return value + merged;
    return merging == Merging::Multiplies ? value * merged : value / merged;
}

void PlayerInfoStatic::Describe(engine::Fields& f) {
    f("id", id)("name", name)("type", type)("baseColor", baseColor)("highlightColor", highlightColor);
    f("arena", arena)("rarity", rarity)("starter", starter);
    f("upgradeCardCosts", ownUpgrades.required)("upgradeCurrencyCosts", ownUpgrades.currency);
    f("experienceGained", ownUpgrades.experience);
    for (int i = 0; i < statCount; ++i) {
        // The names follow the index: 0 gives "overall", "overallMod1" and "overallMod2", and 6
        // gives "stat6", "stat6Mod1" and "stat6Mod2". Mod1 holds the merge levels and Mod2 the
        // perks.
        const std::string stat = i == 0 ? "overall" : "stat" + std::to_string(i);
        f(stat.c_str(), stats[i].levels)((stat + "Mod1").c_str(), stats[i].merge)((stat + "Mod2").c_str(),
                                                                                  stats[i].perk);
    }
    f("category1", category1)("category2", category2)("category3", category3)("category4", category4);
    f("description1", description1)("description2", description2);
    f("description3", description3)("allowCompare", allowCompare);
    f("nonDiscoverable", nonDiscoverable)("vipNonDiscoverable", vipNonDiscoverable);
    f("discoverableSeason", discoverableSeason)("vipDiscoverableSeason", vipDiscoverableSeason);
    f("shopRareDiscovery", shopRareDiscovery);
}

// ---------------------------------------------------------------- texts

std::string PlayerInfoStatic::Text(const char* part) const {
    // Card 12 and the part "Name" make the tag "PIS12Name".
    return LocalizationManager::GetTextWithTag(fmt::format("PIS{}{}", id, part), {}, XMLDatabase::PlayerInfoStatic);
}

std::string PlayerInfoStatic::Name() const { return Text("Name"); }
std::string PlayerInfoStatic::Description1() const { return Text("Desc1"); }
std::string PlayerInfoStatic::Description2() const { return Text("Desc2"); }
std::string PlayerInfoStatic::Description3() const { return Text("Desc3"); }
std::string PlayerInfoStatic::Description4() const { return Text("Desc4"); }
std::string PlayerInfoStatic::Rarity() const {
    return LocalizationManager::GetTextWithTag(RarityInfo::Of(rarity).textTag);
}
std::string PlayerInfoStatic::RarityIconString() const { return RarityInfo::Of(rarity).icon; }

// ---------------------------------------------------------------- the player's record of the card

PlayerInfoDynamic* PlayerInfoStatic::Record() const {
    return Inventory::Available() ? Inventory::Instance()->GetPlayerInfoDynamic(id) : nullptr;
}

bool PlayerInfoStatic::IsLocked() const {
    const auto* record = Record();
    // A card without a record counts as locked, so `GetPendingUpgrades` stops before it needs the
    // upgrade table.
    return record == nullptr || record->isLocked;
}

void PlayerInfoStatic::SetIsLocked(bool locked) const {
    if (auto* record = Record()) {
        record->isLocked = locked;
        Inventory::Instance()->SavePlayerInfoDynamicCatalog();
    }
}

int PlayerInfoStatic::CardCount() const {
    const auto* record = Record();
    return record != nullptr ? record->cardCount : 0;
}

void PlayerInfoStatic::SetCardCount(int count) const {
    if (auto* record = Record()) {
        // A negative count is stored as 0. The check for upgrades comes after this, because it has
        // to see the new count.
        record->cardCount = std::max(count, 0);
        Inventory::Instance()->SavePlayerInfoDynamicCatalog();
        Inventory::Instance()->CheckIfIsUpgradeable(*this);
        // The audit field follows card 0 only, and gets the count as stored, not as passed in.
        if (id == 0 && UserData::Available())
            UserData::Instance()->userDataInfo.audit.firstPlayerCardCount = record->cardCount;
    }
}

bool PlayerInfoStatic::IsNew() const {
    const auto* record = Record();
    return record != nullptr && record->isNew;
}

void PlayerInfoStatic::SetIsNew(bool isNew) const {
    if (auto* record = Record()) {
        record->isNew = isNew;
        Inventory::Instance()->SavePlayerInfoDynamicCatalog();
    }
}

bool PlayerInfoStatic::IsSelected() const {
    const auto* record = Record();
    return record != nullptr && record->rosterSlots[Inventory::Instance()->SelectedRoster()] >= 0;
}

std::array<int, 4> PlayerInfoStatic::RosterSlots() const {
    const auto* record = Record();
    // Takes the slots of a fresh record, so that the default is defined in one place.
    return record != nullptr ? record->rosterSlots : PlayerInfoDynamic().rosterSlots;
}

void PlayerInfoStatic::SetRosterSlot(int deck, int slot) const {
    if (auto* record = Record()) {
        // `at` throws if `deck` isn't one of the four decks, instead of writing past the array.
        record->rosterSlots.at(deck) = slot;
        Inventory::Instance()->SavePlayerInfoDynamicCatalog();
    }
}

// ---------------------------------------------------------------- levels

namespace {
// The table's row wins over the card's own steps. This uses the inventory without asking whether
// it is available, so `Level` and `DisplayLevel` look for a record first.
const InventoryItemUpgrade& Upgrades(const PlayerInfoStatic& card) {
    const InventoryItemUpgrade* row = Inventory::Instance()->upgradeInfo.Find(card.rarity);
    return row != nullptr ? *row : card.ownUpgrades;
}
int Entry(const std::vector<int>& list, int level) { return level >= 0 && level < std::ssize(list) ? list[level] : 0; }
} // namespace

bool PlayerInfoStatic::HasLevels() const { return !Upgrades(*this).required.empty(); }
// Not below 0, because `Level` clamps to the range from 0 to this, and `std::clamp` needs a lower
// bound that isn't above the upper one.
int PlayerInfoStatic::TopLevel() const { return std::max(Upgrades(*this).TopLevel(), 0); }

int PlayerInfoStatic::Level() const {
    const auto* record = Record();
    // A stored level above the top is only cut for the caller; the record keeps it.
    return record != nullptr ? std::clamp(record->level, 0, TopLevel()) : 0;
}

void PlayerInfoStatic::SetLevel(int level) const {
    auto* record = Record();
    if (record == nullptr || level <= record->level) return;
    // With a top level of 10, asking for 12 stores 10.
    record->level = std::min(level, TopLevel());
    Inventory::Instance()->SavePlayerInfoDynamicCatalog();
}

int PlayerInfoStatic::DisplayLevel() const { return Record() != nullptr ? DisplayLevelAt(Level()) : 0; }

int PlayerInfoStatic::DisplayLevelAt(int level) const {
    // Aligns the cards at the top: if the table's highest level is 14 and this card's is 9, level
    // 0 is shown as 5 and level 9 as 14. A card without levels shows its level plus 1.
    return level + (HasLevels() ? Inventory::Instance()->upgradeInfo.MaxLevel() - TopLevel() : 1);
}

int PlayerInfoStatic::CurrentOverall() const {
    const auto& overall = stats[0].levels;
    // Drops the fraction. Unlike `CardStat::At`, a level beyond the list gives 0 and not the last
    // entry.
    return Level() < std::ssize(overall) ? static_cast<int>(overall[Level()]) : 0;
}

// ---------------------------------------------------------------- upgrades

int PlayerInfoStatic::GetUpgradeCardCost(int level) const {
    const auto& upgrades = Upgrades(*this);
    // The list may have an entry at the top level or above, but no upgrade follows there, so the
    // cost is 0.
    return level < upgrades.TopLevel() ? Entry(upgrades.required, level) : 0;
}

int PlayerInfoStatic::GetUpgradeCurrencyCost(int level) const { return Entry(Upgrades(*this).currency, level); }
int PlayerInfoStatic::GetExperienceGains(int level) const { return Entry(Upgrades(*this).experience, level); }

bool PlayerInfoStatic::IsUpgradeable() const { return GetPendingUpgrades() > 0; }

int PlayerInfoStatic::GetPendingUpgrades() const {
    if (IsLocked()) return 0;
    int steps = 0;
    // Spends the copies level by level until they run out. With 25 copies and costs of 5, 10 and
    // 20, 20 and then 10 are left, the third step would need 10 more, and the result is 2. The
    // break skips the increment, so the step that can't be paid isn't counted.
    for (int level = Level(), copies = CardCount(); level < TopLevel(); ++level, ++steps) {
        copies -= GetUpgradeCardCost(level);
        if (copies < 0) break;
    }
    return steps;
}

// ---------------------------------------------------------------- discovery

bool PlayerInfoStatic::NonDiscoverable() const { return nonDiscoverable || Seasons::Current() < discoverableSeason; }

bool PlayerInfoStatic::VipNonDiscoverable() const {
    // A first season of 5 hides the card through season 4 and allows it from 5 on, unless the flag
    // hides it regardless of the season.
    return vipNonDiscoverable || Seasons::Current() < vipDiscoverableSeason;
}

bool PlayerInfoStatic::IsNonDiscoverable(bool discoverVipCards) const {
    const bool isVip = UserData::Instance() && UserData::Instance()->IsBattlePassUnlocked();
    // The two rules aren't combined: with the pass, or if the caller asks for its cards, the
    // ordinary flag and season play no part.
    return isVip || discoverVipCards ? VipNonDiscoverable() : NonDiscoverable();
}
