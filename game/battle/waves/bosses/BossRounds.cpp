/*
 * Leads a duel through its boss rounds. `ShowNextBoss` starts a roll, `BeginCountdown` turns its
 * result into a countdown, and `CountDown` ends that countdown by sending two messages: one merges
 * the creeps, the other calls the boss wave a little later. `EndBossWave` then asks for the next
 * round. Between two players, the master sends these steps as remote calls, which the free
 * functions at the top receive on each device. `timeToNextBoss`, `isPvpBossWaveInProgress` and
 * `hasMerged` together tell the phase of a round, and `TakeOver` reads them to find the step that
 * is due.
 */
#include "game/battle/waves/bosses/BossRounds.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/flow/MatchIntro.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/persistence/record/UserData.h"

namespace TDCore {
namespace {

constexpr float atOnce = 0.01f; // in seconds; 0 would mean that no countdown is running

BossRounds& Rounds() { return SpawnManager::Instance()->bosses; }

void OnShowNextBoss(int first, int second, int third) { Rounds().ShowNextBoss({first, second, third}); }
void OnMerge() { Rounds().MergeCreepsIntoBossRPC(); }
/// Starts the merge on a guest that returns in the middle of it. The creeps in `walkerIds` don't merge.
void OnMergeAllBut(const std::vector<int>& walkerIds) {
    // A copy, because the loops below change the active list. The walkers are out of that list
    // while the merge begins and return right after it, so the merge can't pick them up there.
    std::vector<Unit*> walkers = ActiveUnits::GetActiveUnitList();
    std::erase_if(walkers, [&](Unit* creep) { return std::ranges::count(walkerIds, RemoteCalls::IdOf(*creep)) == 0; });
    for (Unit* creep : walkers) ActiveUnits::Remove(*creep->GetCreep());
    OnMerge();
    for (Unit* creep : walkers) ActiveUnits::Add(*creep->GetCreep());
}
void OnDelayedSpawn(double roomTime) {
    // The message carries the room time at which the boss is due. If it takes 0.3 seconds to
    // arrive, this device waits 0.3 seconds less, so both boards get their boss at about the same
    // time. A message that comes too late gives 0.
    const double seconds =
        GameController::IsMultiplayerGame() ? roomTime - RemoteCalls::RoomTime() : BossMerge::seconds;
    Rounds().CallBossIn(std::clamp(static_cast<float>(seconds), 0.0f, BossMerge::seconds));
}

const RemoteCall<&OnShowNextBoss> showNextBoss{NetworkGameEvent::ShowNextBoss, From::Master};
const RemoteCall<&OnMerge> mergeCreepsIntoBoss{"MergeCreepsIntoBossRPC", From::Master};
const RemoteCall<&OnMergeAllBut> mergeAllBut{"MergeAllCreepsBut", From::Master};
const RemoteCall<&OnDelayedSpawn> delayedSpawn{"DelayedSpawn", From::Master};

} // namespace

void BossRounds::Start(bool setBoss) {
    nextBoss = bossRoundWave = 0;
    // `ShowNextBoss` increments this before it uses it, so the first round has index 0.
    bossRound = -1;
    timeToNextBoss = noCountdown;
    readyToSpawnBoss = true;
    if (setBoss) return SetNextBoss();

    // Without a roll, the waves begin right away. `timeToNextBoss` stays infinite, so `CountDown`
    // does nothing.
    manager.clock.StartSpawnCountDown(atOnce);
    GameControl::Instance()->timeSinceWaveStart = 0;
    bossRound = 0;
    bossRoundWave = -1;
}

// ---------------------------------------------------------------- the roll

void BossRounds::SetNextBoss() {
    // A queued round already has its numbers in `picker`, so it starts here without a new message.
    // Otherwise a guest does nothing and waits for the master's.
    if (!GameController::IsMultiplayerGame() || queuedBossSpawn) return ShowNextBoss();
    if (!GameController::IsMasterClient()) return;
    manager.clock.Rebase();
    engine::Random& chance = MatchRandom::Get();
    // A braced list is evaluated from left to right. As arguments of a call, the three draws could
    // happen in any order.
    const int numbers[] = {chance.NextInt(), chance.NextInt(), chance.NextInt()};
    showNextBoss.ToAllViaServer(numbers[0], numbers[1], numbers[2]);
}

void BossRounds::ShowNextBoss(const std::array<int, numbersPerRound>& numbers) {
    if (std::ssize(sharedNumbers) > SpawnManager::maxWaves) return;
    // Kept for a guest that returns later. The size also tells `FollowRounds` which rounds this
    // device has had.
    sharedNumbers.insert(sharedNumbers.end(), numbers.begin(), numbers.end());
    picker.BossRandomNumbers.assign(numbers.begin(), numbers.end()); // replaces what the last round has left
    ShowNextBoss();
}

void BossRounds::ShowNextBoss() {
    // Before `Start` has run, the round is only noted. `Start` then comes back here through
    // `SetNextBoss`.
    queuedBossSpawn = !readyToSpawnBoss;
    if (queuedBossSpawn || !GameControl::IsPVPMode()) return;
    // The master's message ends the last round, even if a guest hasn't finished it.
    isPvpBossWaveInProgress = hasMerged = false;
    timeToNextBoss = noCountdown;
    bossCall.Stop();
    manager.spawnCDType = SpawnCDType::Spawned;
    manager.spawner.BeginBossRound();
    ++bossRound;
    // Below 0 means that no wave of this round has come yet. `DelayedSpawn` relies on this.
    bossRoundWave = -1;

    std::vector<Boss> offer = picker.GetCurrentBossList(bossRound);
    if (offer.empty()) {
        engine::Log::Error("No Bosses in Boss List");
        picker.SelectBoss(bossRound, 0);
        offer.push_back(picker.CurrentBoss() != nullptr ? *picker.CurrentBoss() : Boss());
    }
    // Must come before the roll, which takes the list over by move.
    onNextBossE(offer);
    roll.Start(std::move(offer), bossRound == 0 ? MatchIntro::versusSeconds : BossRoll::laterDelay);
    CleanseStunsOfAllTowers();
}

void BossRounds::CleanseStunsOfAllTowers() {
    for (const auto& tower : TowerManager::GetActiveTowerList()) tower->effects.CleanseStuns();
}

// ---------------------------------------------------------------- the countdown

void BossRounds::BeginCountdown(int bossIndex, const Boss& boss) {
    // Finds the last entry above 0. With {60, 45, 0}, `last` becomes 1, so round index 0 gets 60
    // seconds and all from index 1 on get 45. The list needs at least one entry, or `at` throws.
    int last = static_cast<int>(bossTimerList.size()) - 1;
    while (last > 0 && !(bossTimerList[last] > 0)) --last;
    timeToNextBoss = countdownLength = bossTimerList.at(std::clamp(bossRound, 0, std::max(last, 0)));
    nextBoss = bossIndex;
    nextBossName = boss.title;
    manager.clock.lastBossWaveIdx = std::max(manager.currentWaveIdx, 0);
    manager.clock.StartSpawnCountDown(atOnce);
    onCloseNextBossWindowE(bossIndex, boss);
}

void BossRounds::CountDown() {
    if (!IsCountingDown()) return;
    if (GameController::IsMultiplayerGame()) timeToNextBoss = manager.clock.SecondsUntil(countdownLength);
    else timeToNextBoss -= engine::Time::Delta();
    if (timeToNextBoss <= 0) EndCountdown();
}

void BossRounds::EndCountdown() {
    // Sets `timeToNextBoss` to infinity, so `CountDown` can't come here again in this round.
    PrepareBossWave();
    mergeCreepsIntoBoss.ToAll(); // not via the server: a creep created in the meantime would merge on one device only
    delayedSpawn.ToAllViaServer(RemoteCalls::RoomTime() + BossMerge::seconds);
}

// ---------------------------------------------------------------- the boss wave

void BossRounds::PrepareBossWave() {
    // This may run twice in a round, first from `EndCountdown` and then from the merge message, so
    // it must do no harm when repeated.
    timeToNextBoss = noCountdown;
    picker.SelectBoss(bossRound, nextBoss);
    isPvpBossWaveInProgress = true;
    manager.spawnCDType = SpawnCDType::Cleared;
}

void BossRounds::MergeCreepsIntoBossRPC() {
    PrepareBossWave(); // in case this guest's countdown is still running, because its clock is slightly behind
    hasMerged = true;
    merge.Begin();
}

void BossRounds::CallBossIn(float seconds) {
    // A second message restarts the wait. Two waits side by side could call two waves.
    bossCall.Stop();
    bossCall = manager.StartRoutine(DelayedSpawn(seconds));
}

engine::Routine BossRounds::DelayedSpawn(float seconds) {
    co_await engine::StepSeconds(seconds);
    // The last master may have called the boss wave already. The second condition is for devices that were both away
    // for the whole countdown: there, the current wave is still the previous round's boss wave.
    if (!SpawnManager::IsBossWave() || bossRoundWave < 0) manager.clock.CallNextWave(true);
}

float BossRounds::NextBossHP() const {
    if (!GameControl::IsPVPMode()) return manager.coop.NextBossHP();
    if (const PvPWaveData* row = manager.tables.PvPRow(manager.currentWaveIdx)) return row->pvpBaseCreepHP;
    // In round index 2, this gives 50,000 * 5 * 5 = 1,250,000, times the record's modifier.
    return firstBossHP * std::pow(hpGrowthPerRound, static_cast<float>(bossRound)) * picker.GetBossHPMod();
}

void BossRounds::OnBossGone(const UnitCreep& boss, bool reachedEnd) {
    manager.TogglePortal(boss.IsPlayer, true);
    if (boss.IsPlayer && GameControl::IsPVPMode() && GameController::CountsForPlayer() && UserData::Available())
        UserData::Instance()->BossResult(boss.prefabID, bossRound, !reachedEnd, boss.abilities.bossAbilityCount);
}

void BossRounds::EndBossWave() {
    manager.spawnCDType = SpawnCDType::Spawned;
    isPvpBossWaveInProgress = false;
    // On a guest, this normally returns at once, and the round stays over until the master's
    // message arrives.
    SetNextBoss();
}

// ---------------------------------------------------------------- two players

void BossRounds::FollowRounds(const std::vector<int>& numbers) {
    // Skips the rounds that this device already has. With 6 numbers here and 12 from the master,
    // it starts two rounds, from indices 6 and 9. An incomplete group at the end is ignored.
    for (std::size_t at = sharedNumbers.size(); at + numbersPerRound <= numbers.size(); at += numbersPerRound)
        ShowNextBoss({numbers[at], numbers[at + 1], numbers[at + 2]});
}

void BossRounds::FollowToBoss(int bossIndex) {
    roll.Stop();
    // Must be set before `PrepareBossWave`, which selects the boss by this index.
    nextBoss = bossIndex;
    PrepareBossWave();
}

void BossRounds::TellMergeAgain() const {
    if (!merge.IsRunning()) return;
    std::vector<int> walkerIds;
    // Creeps that are still in the active list are the ones that walk on. `OnMergeAllBut` keeps
    // them out of the merge.
    for (const Unit* creep : ActiveUnits::GetActiveUnitList()) walkerIds.push_back(RemoteCalls::IdOf(*creep));
    mergeAllBut.ToOthers(walkerIds);
}

void BossRounds::TakeOver() {
    WaveClock& clock = manager.clock;
    // A roll or a waiting wave will lead on by itself. Sending a step now would do it twice.
    if (roll.IsPending() || (isPvpBossWaveInProgress ? clock.IsBossWaiting() : clock.IsWaveWaiting())) return;
    if (IsCountingDown()) {
        if (!(clock.timeToNextWave > 0)) clock.CallNextWave(false);
    } else if (!isPvpBossWaveInProgress) {
        SetNextBoss();
    } else if (SpawnManager::IsBossWave()) {
        if (manager.CurrentWave()->CheckClearOnBothBoards()) EndBossWave();
    } else if (!hasMerged) {
        // The merge message never came, so both messages are sent again. If the merge has begun
        // but no call is waiting, only the wave itself is due, as in the last branch.
        EndCountdown();
    } else if (!bossCall.IsRunning()) {
        clock.CallNextWave(true);
    }
}

void BossRounds::Describe(engine::Fields& f) { f("bossTimerList", bossTimerList); }

} // namespace TDCore
