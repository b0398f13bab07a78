/*
 * Runs the rules of co-op matches: the countdown, the strength and rewards of each wave, special
 * creeps, tickets, and a watch over waves that fail to end. Values come from the rows of a wave
 * table where there are any, and from formulas otherwise. Start sets the hit points for the first
 * wave, SetUpWave carries them on from wave to wave, and SetUpSubWave turns them into bosses or
 * creeps. Wave indices start at 0, while the wave numbers in the formulas start at 1.
 */
#include "game/battle/waves/spawning/CoopWaves.h"

#include "game/battle/fight/FightClock.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MatchReports.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"

namespace TDCore {
namespace {

constexpr int intenseMusic = 4;
constexpr float creepSpacing = 1, creepSpeed = 1.1f;
constexpr int maxCreepReward = 50, maxBossReward = 500; // hammers
constexpr int firstWaveOfTwins = 30;                    // without a table, every other wave from here on has two bosses
constexpr int firstWaveOfManySpecials = 50;
constexpr float backupDelay = 2;

// Gives waves 5, 10, 15, 20 and 25, then 30, 32, 34 and so on.
bool HasBoss(int waveNumber) { return waveNumber % (waveNumber < firstWaveOfTwins ? 5 : 2) == 0; }
bool EarnsTickets() { return GameController::CountsForPlayer() && UserData::Available(); }

} // namespace

void CoopWaves::Start() {
    if (GameController::IsMultiplayerGame() && GameController::IsMasterClient()) manager.clock.Rebase();
    coopBossRound = 0;
    const CoopWaveData* first = manager.tables.CoopRow(0);
    coopBaseCreepHP = first != nullptr ? first->coopBaseCreepHP : static_cast<float>(coopStartingCreepHP);
    coopPerCreepHPInc = first != nullptr ? first->coopPerCreepHPInc : ForRound(coopHPWaveInc, 0);
    // SaveTickets adds to this value from before the match.
    if (EarnsTickets()) preGameCoopTickets = PlayerPrefsHandler::GoalTarget();
    manager.SetCurrentWaveIdx(-1);
    manager.spawnCDType = SpawnCDType::Cleared;
    manager.StartRoutine(CountToStart());
}

engine::Routine CoopWaves::CountToStart() {
    startsAt = FightClock::Now() + startTimer;
    co_await engine::StepSeconds(startTimer);
    // TakeOver may have started the game in the meantime, and a second spawn has to be avoided.
    if (!GameControl::HasGameStarted()) manager.clock.Spawn();
}

float CoopWaves::TimeToStart() const { return static_cast<float>(std::max(startsAt - FightClock::Now(), 0.0)); }

void CoopWaves::TakeOver() {
    if (manager.clock.syncedStartTime == 0) manager.clock.Rebase();
    // While time is left, the spawn is left to CountToStart.
    if (!GameControl::HasGameStarted() && TimeToStart() <= 0) manager.clock.Spawn();
}

// ---------------------------------------------------------------- each wave

const CoopWaveData* CoopWaves::CurrentRow() const {
    // The first wave gets no row here, so SetUpSubWave uses the formulas for it, with the hit
    // points that Start took from the table.
    return manager.currentWaveIdx >= 1 ? manager.tables.CoopRow(manager.currentWaveIdx) : nullptr;
}

void CoopWaves::WaveBegins() {
    if (manager.currentWaveIdx == coopIntensifyMusicRound) AudioBridge::PlayGameMusic(intenseMusic);
    MergeGameStatTracker::CoopWaveCleared();
}

void CoopWaves::SetUpWave(Wave& wave) {
    const CoopWaveData* row = manager.tables.CoopRow(wave.waveIdx);
    wave.isBossWave = row != nullptr ? row->isBossWave : HasBoss(wave.waveIdx + 1);
    // The first wave keeps the values from Start.
    if (wave.waveIdx < 1) return;
    if (row != nullptr) {
        coopBaseCreepHP = row->coopBaseCreepHP;
        coopPerCreepHPInc = row->coopPerCreepHPInc;
        return;
    }
    // Continue where the previous wave stopped. A boss wave counts as one creep.
    const int increment = ForRound(coopHPWaveInc, coopBossRound);
    const int creepsBefore = manager.waveList[wave.waveIdx - 1].isBossWave ? 1 : coopCreepSpawnCount;
    // With 100 hit points, 10 more per creep, an increment of 5 and 10 creeps before, the wave
    // starts at 100 + 5 + 10 * 10 = 205. The growth per creep rises to 15 only afterwards, since
    // the creeps before still used the old one.
    coopBaseCreepHP += static_cast<float>(increment + static_cast<std::int64_t>(coopPerCreepHPInc) * creepsBefore);
    coopPerCreepHPInc += increment;
}

void CoopWaves::SetUpSubWave(const Wave& wave, SubWave& subWave) {
    // The row and the number follow `manager.currentWaveIdx`, not `wave.waveIdx`, so the manager
    // must have moved on to this wave before the call.
    const CoopWaveData* row = CurrentRow();
    const int number = manager.currentWaveIdx + 1;
    if (wave.isBossWave) {
        BossPicker& picker = manager.bosses.picker;
        if (row != nullptr) picker.SelectBossByName(row->bossName);
        else picker.SelectBossByOrder(coopBossRound, number >= firstWaveOfTwins);
        // The boss has to be selected first, because NextBossHP reads the modifier from the
        // picker.
        subWave.HP = NextBossHP();
        // Without a row, wave 30 pays 100 * 3 + 100 = 400, and the limit of 500 is reached at wave
        // 40.
        subWave.rscGain[0] =
            std::min(row != nullptr ? 10 * row->baseCreepRscGain : 100 * (number / 10) + 100, maxBossReward);
        return;
    }
    subWave.HP = row != nullptr ? row->coopBaseCreepHP : coopBaseCreepHP;
    // Without a row, wave 12 pays 10 * 2 + 10 = 30, and the limit of 50 is reached at wave 20.
    subWave.rscGain[0] = row != nullptr ? row->baseCreepRscGain : std::min(10 * (number / 5) + 10, maxCreepReward);
    subWave.spawnCount = row != nullptr ? row->creepCount : coopCreepSpawnCount;
    subWave.spacing = creepSpacing;
    subWave.speed = creepSpeed;
}

float CoopWaves::NextBossHP() const {
    if (const CoopWaveData* row = CurrentRow()) return row->coopBaseCreepHP;
    const int wave = manager.currentWaveIdx;
    // The division by 5 below drops the remainder. Index 34 gives 2.2 * 6 + 10 = 23.2 times the
    // creep's hit points, before the boss's modifier.
    const float growth = wave <= 30 ? 1.5f : wave < 40 ? 2.2f : 2.6f;
    return coopBaseCreepHP * (growth * static_cast<float>(wave / 5) + 10) * manager.bosses.picker.GetBossHPMod();
}

std::optional<int> CoopWaves::CoopSpecialCreep(int index, int length) const {
    // From wave 50 on, the odd waves are special, which are the ones that HasBoss leaves to
    // creeps. Before that, an interval of 0 turns specials off and must not reach the modulo.
    const int number = manager.currentWaveIdx + 1;
    const bool isSpecial = number >= firstWaveOfManySpecials
                               ? number % 2 != 0
                               : coopSpecialCreepInterval != 0 && number % coopSpecialCreepInterval == 0;
    const bool atStart = index < ForRound(coopWaveStartSpecials, coopBossRound);
    const bool atEnd = index >= length - ForRound(coopWaveEndSpecials, coopBossRound);
    // In a short wave the two ranges can overlap, and then the kinds for the start are used.
    const std::vector<int>& kinds = atStart ? coopStartSpIndex : coopEndSpIndex;
    if (!isSpecial || !(atStart || atEnd) || kinds.empty()) return std::nullopt;
    return kinds[MatchRandom::Get().Range(0, static_cast<int>(kinds.size()))];
}

// ---------------------------------------------------------------- tickets

int CoopWaves::GetCoopWaveTickets(int numWaves) const {
    if (GameController::match.arena.tutorialReplay) return 0;
    const WaveTables& tables = manager.tables;
    const CoopWaveData* row = tables.CoopRow(manager.currentWaveIdx) != nullptr ? tables.CoopRow(numWaves) : nullptr;
    // Without a row, 10 waves give 11 tickets, 49 give 50 and 50 give 54: from there on, each wave
    // adds 4 instead of 1.
    int tickets = row != nullptr ? row->coopTickets : numWaves + std::max(0, 3 * numWaves - 147) + 1;
    // The table may end with more tickets than the formula gives for the waves after it.
    if (!tables.coopWaveData.empty() && numWaves >= std::ssize(tables.coopWaveData))
        tickets = std::max(tickets, tables.coopWaveData.back().coopTickets);
    return std::clamp(tickets, 0, MAX_TICKETS_PER_RUN);
}

void CoopWaves::SaveTickets() {
    if (!EarnsTickets()) return;
    const int earned = std::max(GetCoopWaveTickets(manager.currentWaveIdx + 1), manager.tutorial.ticketOverride);
    // The sum starts from the value before the match, not from the saved one, so saving again
    // after a later wave doesn't count tickets twice.
    PlayerPrefsHandler::SetGoalTarget(preGameCoopTickets + earned);
    UserData::Instance()->SaveUserData(false);
}

// ---------------------------------------------------------------- waves that don't end

void CoopWaves::ReportStuckBoss() {
    const BossRounds& bosses = manager.bosses;
    // The flag limits this to one report, although the condition may hold for many calls.
    if (isStuckReported || !bosses.IsCountingDown() || bosses.timeToNextBoss > 0) return;
    isStuckReported = true;
    Report::CoopStuck(bosses.timeToNextBoss);
}

void CoopWaves::WatchForStuckWave() {
    const Wave* wave = manager.CurrentWave();
    if (wave == nullptr) return;
    if (wave->CheckClearOnBothBoards()) {
        // Both sides were paid, but a summoned creep came late and died last. So nothing has started the next wave.
        if (wave->IsCleared(true) && wave->IsCleared(false) && manager.clock.timeToNextWaveFull <= 0)
            return manager.SpawnClearedWave(*wave);
        // The timer runs only while both boards are clear. Otherwise the last line of this method
        // sets it back.
        coopBackupSpawnTimer -= engine::Time::Delta();
        const bool nobodyNoticed = !wave->IsCleared(true) && !wave->IsCleared(false);
        // If neither side was marked as cleared, the backup starts at once on either device. In
        // other cases it waits for the timer, and only the master client starts it.
        if (!nobodyNoticed && !(coopBackupSpawnTimer <= 0 && GameController::IsMasterClient())) return;
        if (!backup.IsRunning()) backup = manager.StartRoutine(BackupSpawnCoopWave(wave->waveIdx));
    }
    coopBackupSpawnTimer = COOP_BACKUP_SPAWN_TIME;
}

engine::Routine CoopWaves::BackupSpawnCoopWave(int waveIdx) {
    co_await engine::StepSeconds(backupDelay);
    // The wave is looked up after the delay, so no reference into the list is held while the
    // routine waits.
    Wave& wave = manager.waveList.at(waveIdx);
    // During the delay, the next wave may have begun or a late creep may have appeared, and then
    // nothing must be spawned.
    if (waveIdx != manager.currentWaveIdx || !wave.CheckClearOnBothBoards()) co_return;
    for (const bool isPlayer : {true, false})
        if (!wave.IsCleared(isPlayer)) wave.Cleared(isPlayer);
    manager.SpawnClearedWave(wave);
}

void CoopWaves::Describe(engine::Fields& f) {
    f("startTimer", startTimer)("coopIntensifyMusicRound", coopIntensifyMusicRound);
    f("coopStartingCreepHP", coopStartingCreepHP)("coopCreepSpawnCount", coopCreepSpawnCount);
    f("coopHPWaveInc", coopHPWaveInc)("coopSpecialCreepInterval", coopSpecialCreepInterval);
    f("coopWaveStartSpecials", coopWaveStartSpecials)("coopStartSpIndex", coopStartSpIndex);
    f("coopWaveEndSpecials", coopWaveEndSpecials)("coopEndSpIndex", coopEndSpIndex);
}

} // namespace TDCore
