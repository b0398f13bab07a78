/*
 * Turns the boss database into an offer of records for each boss round and keeps a copy of the
 * chosen one. `Load` must come first, since it fills the lists and sets the gate that the offers
 * depend on. An offer is found from the chances, its random slots are rolled, and one of the
 * `SelectBoss` methods then makes a record current. Rolled kinds are written into
 * `completeBossList`, so they last beyond the round.
 */
#include "game/battle/waves/bosses/BossPicker.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/opponents/recordings/CassettePlayer.h"

#include <ranges>

namespace TDCore {
namespace {

constexpr const char* catalog = "resources/DB/BossDB.json";
constexpr int openEnd = 99;
constexpr int maxRerolls = 10;

/// Returns the highest key up to `key` that has data, or `key` itself if none has. A key from `openEnd` on is always
/// returned as it is.
template <class Test> int NearestWithData(int key, Test hasData) {
    // If keys 3 and 6 have data, key 8 gives 6, key 5 gives 3, and key 2 stays 2.
    for (int each = key; key < openEnd && each >= 0; --each)
        if (hasData(each)) return each;
    return key;
}

/// Returns the kind of boss in a slot of a title such as "Twins~King~Golem", or nothing if there is none.
std::optional<std::string> RecordedKind(const std::string& title, std::size_t slot) {
    // The title itself is the first part, hence the extra one: slot 1 of "Twins~King~Golem" drops
    // two parts and gives "Golem". The loop returns at its first part and merely serves to detect
    // that there is one.
    for (const auto part : title | std::views::split('~') | std::views::drop(slot + 1))
        return std::string(part.begin(), part.end());
    return std::nullopt;
}

} // namespace

BossPicker::Gate BossPicker::Gate::OfThisMatch() {
    // The special event is tested first, so it takes precedence over co-op mode.
    if (GameController::IsSpecialEventGame()) return {BossMode::Event, GameController::match.eventWins};
    return {GameControl::IsCoopMode() ? BossMode::Coop : BossMode::PVP, SpawnManager::SyncedArena()};
}

void BossPicker::Load() {
    Read(engine::Assets::Read(catalog));
    gate = Gate::OfThisMatch();
}

void BossPicker::Read(std::string_view json) {
    // The kinds must be read before the loop below turns names into indices into `bossPrefabs`. A
    // name that isn't found there becomes index 0.
    engine::FromJson(json, *this);
    for (Boss& record : completeBossList)
        for (const std::string& kind : record.kinds)
            record.bosses.push_back(kind == "?" ? Boss::randomSlot : GetBaseBossIndex(kind));
}

// ---------------------------------------------------------------- what a round offers

const std::vector<Boss>& BossPicker::GetCurrentBossList(int bossRound) {
    // The new round is stored before the selection. As the stored round starts at -1, a first call
    // for round 0 also selects.
    if (std::exchange(currentBossRound, bossRound) != bossRound) SelectBosses(bossRound);
    return currentBossList;
}

void BossPicker::SelectBosses(int bossRound) {
    currentBossList.clear();
    // The slots are filled in the database record and then copied, so the offer and the database
    // agree on the rolled kinds.
    for (Boss* record : FindOffer(bossRound)) {
        FillSlots(*record);
        currentBossList.push_back(*record);
    }
}

std::vector<Boss*> BossPicker::FindOffer(int bossRound) {
    const auto anyRecord = [&](auto test) { return std::ranges::any_of(completeBossList, test); };
    // The arena falls back first, and the round then falls back within that arena. An arena whose
    // chances are all 0 counts as having no data.
    const int arena = NearestWithData(gate.key, [&](int key) {
        return anyRecord([&](const Boss& record) {
            const auto& info = record.GetCurrentInfo(gate.mode);
            return key < std::ssize(info) && std::ranges::any_of(info[key], [](int chance) { return chance > 0; });
        });
    });
    const int round = NearestWithData(bossRound, [&](int each) {
        return anyRecord([&](const Boss& record) { return record.ChanceAt(gate.mode, arena, each, false) > 0; });
    });

    std::vector<Boss*> offer;
    // The exact arena and round are tried first. Last entries stand in for missing ones only if
    // that finds nothing, for example for a key from `openEnd` on.
    for (const bool useLast : {false, true}) {
        if (!offer.empty()) break;
        for (Boss& record : completeBossList) {
            if (record.ChanceAt(gate.mode, arena, round, useLast) == 0) continue;
            // This looks up the match's own key, not the arena that was fallen back to, so the
            // result can be 0 for a record on offer. `BossRoll::GetWeightedBossList` counts that
            // as 1.
            record.currentChances = record.ChanceAt(gate.mode, gate.key, round, true);
            offer.push_back(&record);
        }
    }
    return offer;
}

void BossPicker::FillSlots(Boss& record) {
    // The flags start afresh with each offer. A slot that was rolled for an earlier one already
    // has a kind, so it is skipped and stays false.
    record.random.assign(record.bosses.size(), false);
    for (std::size_t slot = 0; slot < record.bosses.size(); ++slot) {
        if (record.bosses[slot] >= 0) continue;
        record.bosses[slot] = RollSlot(record, slot);
        record.random[slot] = true;
    }
    NameSlots(record);
}

int BossPicker::RollSlot(const Boss& record, std::size_t slot) {
    const int kinds = static_cast<int>(bossPrefabs.size());
    const bool shared = GameController::IsMultiplayerGame();
    // The title is only peeked at, because further slots need it too and `BossRoll` takes it later
    // to find the rolled record.
    const auto recorded = RecordedKind(CassettePlayer::PeekBossTitle().value_or(""), slot);

    int kind = recorded ? GetBaseBossIndex(*recorded)
               : shared ? TakeSharedNumber(kinds)
                        : MatchRandom::Get().Range(0, kinds);
    // Between two players, a repeated kind moves on to the next one instead of taking another
    // shared number: with 5 kinds, 4 becomes 0. After `maxRerolls` attempts, a repeat is accepted.
    for (int i = 0; i < maxRerolls && !record.allowDuplicates && std::ranges::count(record.bosses, kind) > 0; ++i)
        kind = shared ? (kind + 1) % kinds : MatchRandom::Get().Range(0, kinds);
    return kind;
}

void BossPicker::NameSlots(Boss& record) const {
    record.bossNames.clear();
    record.icons.clear();
    record.bossColors.clear();
    // Every slot must have a kind by now, since `at` throws for `randomSlot`.
    for (const int slot : record.bosses) {
        const BaseBoss& kind = bossPrefabs.at(slot);
        record.bossNames.push_back(kind.bossName);
        record.icons.push_back(kind.icon);
        record.bossColors.push_back(kind.bossColour);
    }
}

int BossPicker::TakeSharedNumber(int count) {
    if (BossRandomNumbers.empty()) {
        // The last number seeds the next one, so two devices that have used the same numbers
        // continue with the same sequence.
        lastSharedNumber = engine::Random(lastSharedNumber).NextBits();
    } else {
        lastSharedNumber = static_cast<unsigned>(BossRandomNumbers.front());
        BossRandomNumbers.pop_front();
    }
    // The unsigned remainder can't be negative, even if the master's number was. The number is
    // used up even when `count` is 0.
    return count > 0 ? static_cast<int>(lastSharedNumber % static_cast<unsigned>(count)) : 0;
}

// ---------------------------------------------------------------- choosing

void BossPicker::SelectBoss(int bossRound, int nextBoss) {
    const std::vector<Boss>& offered = GetCurrentBossList(bossRound);
    // An index outside the offer gives its first record. If nothing is on offer, the first
    // database record is used, whose slots may still need a draw in `Choose`.
    if (!offered.empty()) currentBoss = offered[nextBoss >= 0 && nextBoss < std::ssize(offered) ? nextBoss : 0];
    else if (!completeBossList.empty()) Choose(completeBossList.front());
}

Boss* BossPicker::FindRecord(const std::string& title) {
    // Searches from the back, so the last of several records with the same title wins.
    const auto last = std::ranges::find(completeBossList.rbegin(), completeBossList.rend(), title, &Boss::title);
    return last != completeBossList.rend() ? &*last : nullptr;
}

void BossPicker::SelectBossByName(const std::string& title) {
    if (Boss* record = FindRecord(title)) Choose(*record);
}

void BossPicker::SelectBossByOrder(int bossRound, bool onlyTwinBoss) {
    std::vector<Boss*> order;
    for (const std::string& title : bossOrderCoop)
        if (Boss* record = FindRecord(title)) order.push_back(record);
    if (order.empty()) {
        if (!completeBossList.empty()) Choose(completeBossList[bossRound % completeBossList.size()]);
        return;
    }
    const auto isTwin = [](const Boss* record) { return record->bosses.size() > 1; };
    const int count = static_cast<int>(order.size());
    Boss* record = order[bossRound % count];
    // Suppose the first twin is at index 3 of 5. Round 6 lands on index 1, which is no twin, so it
    // becomes 3 + (6 - 3) % 2 = 4. Records after the first twin aren't tested, so twins must come
    // last in the order. Without twins, `firstTwin` wraps to 0 and the record stays the same.
    if (onlyTwinBoss && dualBossWaveLoop && !isTwin(record)) {
        const int firstTwin = static_cast<int>(std::ranges::find_if(order, isTwin) - order.begin()) % count;
        record = order[firstTwin + std::max(bossRound - firstTwin, 0) % (count - firstTwin)];
    }
    Choose(*record);
}

/// Chooses a record, and draws the kinds for slots that are still random.
void BossPicker::Choose(Boss& record) {
    // These draws don't look for repeats, and they stay in the database record for later rounds.
    for (int& slot : record.bosses)
        if (slot < 0) slot = MatchRandom::Get().Range(0, static_cast<int>(bossPrefabs.size()));
    NameSlots(record);
    currentBoss = record;
}

const UnitCreep* BossPicker::GetBossUnit(int index) const {
    if (bossPrefabs.empty()) return nullptr;
    // An index past the last slot gives the last boss's kind. Before a record is chosen, the first
    // kind is used.
    return bossPrefabs.at(currentBoss ? ForRound(currentBoss->bosses, index) : 0).prefab.Get();
}

std::string BossPicker::GetBaseBossName(int index) const {
    return index >= 0 && index < std::ssize(bossPrefabs) ? bossPrefabs[index].bossName : "Not Found";
}

int BossPicker::GetBaseBossIndex(std::string_view name) const {
    const auto found = std::ranges::find(bossPrefabs, name, &BaseBoss::bossName);
    return found != bossPrefabs.end() ? static_cast<int>(found - bossPrefabs.begin()) : 0;
}

void BossPicker::BaseBoss::Describe(engine::Fields& f) {
    f("prefab", prefab)("bossName", bossName)("icon", icon)("bossColour", bossColour);
}

void BossPicker::Describe(engine::Fields& f) {
    f("bossPrefabs", bossPrefabs)("completeBossList", completeBossList)("bossSpacing", bossSpacing);
    f("bossOrderCoop", bossOrderCoop)("dualBossWaveLoop", dualBossWaveLoop);
}

} // namespace TDCore
