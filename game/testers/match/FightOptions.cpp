/*
 * Adds entries to the tester menu that change or inspect a running fight: its towers, bosses, test
 * creeps, waves and pauses. Options hold values, such as a boss title or hit points, that the
 * actions then use. Each action is made by `Change`, so its function runs only once
 * `TestedFight::BeginChange` has agreed. The list of bosses on offer comes from a picker of its
 * own and leaves the match's picker alone.
 */
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameController.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/bosses/BossArenaInfo.h"
#include "game/core/testers/Option.h"
#include "game/opponents/recordings/Cassette.h"
#include "game/testers/match/TestedFight.h"

namespace FightOptions {
namespace {

using namespace TDCore;

// Passed to `SpawnTestCreep` at the moment of the tap, so a new value affects later creeps only.
float testCreepHp = 100'000;
std::string nextBossTitle;

// The boss round that `BossesOnOffer` shows. `offerArenaOrWins` is the arena or, for events, the number of wins.
BossMode offerMode = BossMode::PVP;
int offerArenaOrWins = 0, offerRound = 0;

std::string BossesOnOffer() {
    static BossPicker picker; // not the match's own, whose gate decides which bosses come
    // The list is loaded at the first use and kept. If it is still empty, the next call tries
    // again.
    if (picker.completeBossList.empty()) picker.Load();
    // Set on every call, because the tester may have changed the mode or the arena since the last
    // one, and before `FindOffer`, so that the offer fits them.
    picker.gate = {offerMode, offerArenaOrWins};
    std::vector<std::string> records;
    for (const Boss* record : picker.FindOffer(offerRound))
        records.push_back(fmt::format("{} {}", record->title, record->currentChances));
    return fmt::format("{}", fmt::join(records, ", "));
}

bool MeetsRecording() { return GameController::match.opponent.recording != nullptr; }
/// Returns the recording's bosses that don't belong to its arena.
std::string BossesOutsideArena() {
    // There is no null check here, so the option has to keep `MeetsRecording` as its condition.
    const CassetteMetadata& recording = GameController::match.opponent.recording->metadata;
    return fmt::format("{}",
                       fmt::join(BossArenaInfo::CassetteBossesOutsideArena(recording.Bosses, recording.arena), ", "));
}

// Without a tower manager this shows -1, which is also the lowest value that the setter accepts.
int PreSetBuilding() { return TowerManager::Available() ? TowerManager::Instance()->rules.PreSetBuildingOverride : -1; }
void SetPreSetBuilding(int place) {
    // Keeps the place between -1 and the last index of the deck: -5 becomes -1, and `deckSize`
    // becomes `deckSize - 1`.
    if (TestedFight::BeginChange())
        TowerManager::Instance()->rules.PreSetBuildingOverride = std::clamp(place, -1, TowerManager::deckSize - 1);
}

// Dereferences the singleton unchecked, so whatever uses it needs a condition that ensures a spawn
// manager.
SpawnManager& Waves() { return *SpawnManager::Instance(); }
// `MayChange` has to be asked first, so that `Waves` isn't reached when no fight can be changed.
bool IsInTestMode() { return TestedFight::MayChange() && Waves().testCreep.IsTestMode(); }

// `text` is taken by value because the numbers are appended to it. Odds of 0.5 and 0.25 give one
// log line that ends in "0.5  0.25  ".
void DebugDisplayList(std::span<const float> list, std::string text) {
    for (const float value : list) text += fmt::format("{}  ", value);
    engine::Log::Info("{}", text);
}

/// Logs `attOdds` of each kind of creep for the next wave.
void LogOddsOfNextWave() {
    std::vector<float> odds;
    // The odds depend on the wave's index, and adding 1 looks one wave ahead without advancing the
    // match.
    for (const GenItem& item : Waves().generator.genItemList)
        odds.push_back(item.attOdds.GetValue(Waves().currentWaveIdx + 1));
    DebugDisplayList(odds, "Odds of the next wave: ");
}

/// Logs what `CoopSpecialCreep` returns for each place of the current wave, or -1 for nothing.
void LogCoopSpecialCreeps() {
    std::vector<float> kinds;
    for (int i = 0, length = Waves().coop.coopCreepSpawnCount; i < length; ++i)
        kinds.push_back(static_cast<float>(Waves().coop.CoopSpecialCreep(i, length).value_or(-1)));
    DebugDisplayList(kinds, "Special creeps: ");
}

/// Sets whether generated waves decide their creeps' hit points, shields, speed and hammers. If not, the creeps keep
/// the usual values of their kind.
void SetAllOverride(bool on) {
    for (GenItem& item : Waves().generator.genItemList)
        item.enableHPOverride = item.enableSHOverride = item.enableSpeedOverride = item.enableRscOverride = on;
}

// `needs` is the condition attached to the menu entry, while `BeginChange` is asked when the
// action runs and can still refuse. `change` is a plain function pointer, so the lambdas in the
// table below can't capture anything.
testers::Action Change(int sort, const char* name, void (*change)(), bool (*needs)() = &TestedFight::MayChange) {
    return {"Fight",
            name,
            [change] {
                if (TestedFight::BeginChange()) change();
            },
            {.sort = sort, .needs = needs}};
}

// The sort numbers of options and actions form one sequence. That puts `NextBossTitle` (2) just
// before `QueueNextBoss` (3), and `TestCreepHp` (5) before `SpawnTestCreep` (6). A new entry needs
// a number that fits both arrays.
const testers::Option options[] = {
    {"Overrides", "PreSetBuilding", &PreSetBuilding, &SetPreSetBuilding},
    {"Fight", "NextBossTitle", &nextBossTitle, {.sort = 2}},
    {"Fight", "TestCreepHp", &testCreepHp, {.step = 10'000, .min = 1, .sort = 5}},
    {"Fight", "OfferMode", &offerMode, {.sort = 10}},
    {"Fight", "OfferArenaOrWins", &offerArenaOrWins, {.min = 0, .sort = 11}},
    {"Fight", "OfferRound", &offerRound, {.min = 0, .sort = 12}},
    {"Fight", "BossesOnOffer", &BossesOnOffer, {.sort = 13}},
    {"Fight",
     "StoodStill",
     [] { return Waves().clock.totalPauseTimeThisBossWave; },
     {.sort = 20, .needs = &SpawnManager::Available}},
    {"Recordings", "BossesOutsideArena", &BossesOutsideArena, {.needs = &MeetsRecording}},
};
const testers::Action actions[] = {
    Change(1, "DestroyAllTowers", [] { TowerManager::DestroyAllTowers(true); }),
    Change(3, "QueueNextBoss", [] { Waves().bosses.roll.testingBossTitles.push_back(nextBossTitle); }),
    Change(4, "EnterTestMode", [] { Waves().testCreep.EnterTestMode(); }),
    Change(
        6, "SpawnTestCreep", [] { Waves().testCreep.SpawnTestCreep(true, testCreepHp); }, &IsInTestMode),
    Change(
        7, "ClearTestCreep", [] { Waves().testCreep.ClearTestCreep(); }, &IsInTestMode),
    Change(8, "LetAllCreepsCome", [] { Waves().generator.UpdateUnitList(); }),
    Change(9, "GenerateWave", [] { Waves().GenerateWave(); }),
    Change(14, "LogOddsOfNextWave", &LogOddsOfNextWave),
    Change(15, "LogCoopSpecialCreeps", &LogCoopSpecialCreeps),
    Change(16, "WavesSetCreepValues", [] { SetAllOverride(true); }),
    Change(17, "CreepsKeepTheirValues", [] { SetAllOverride(false); }),
    Change(18, "StandStill", [] { Waves().clock.MultiplayerGamePaused(true); }),
    Change(19, "GoOn", [] { Waves().clock.MultiplayerGamePaused(false); }),
};

} // namespace
} // namespace FightOptions
