/*
 * Sends out the creeps of a wave through one coroutine for each sub-wave that has a prefab.
 * `Start` launches them; each sets its values, sits out its delay and then goes through its creeps
 * with a wait between them. `subSpawning` joins them again: the last one to end closes the wave,
 * starts the countdown where it applies and has the wave marked as spawned. The counters belong to
 * the spawner and not to a wave, so the sub-waves share them. A device that isn't the master runs
 * through the same steps but creates no creeps.
 */
#include "game/battle/waves/spawning/WaveSpawner.h"

#include "engine/core/Log.h"
#include "game/battle/fight/FightClock.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/battle/waves/WaveLog.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/recordings/CassetteRecorder.h"

namespace TDCore {
namespace {

// Hammers in the first boss round of a duel; each round adds as much again.
constexpr int creepReward = 10, bossReward = 200;
constexpr float trainingSpacing = 0.1f;
// Both bounds can be drawn: the upper end of `Range` is exclusive, which is why 1 is added to it
// below.
constexpr int shortestTutorialWave = 3, longestTutorialWave = 5;

void OnWaveSpawned(int waveIdx) { SpawnManager::Instance()->spawner.SetWaveToSpawnedRPC(waveIdx); }
const RemoteCall<&OnWaveSpawned> setWaveToSpawned{"SetWaveToSpawnedRPC", From::Master};

/// Returns the values of a special creep that joins a sub-wave.
CreepValues SpecialValues(const UnitCreep& kind, const SubWave& subWave) {
    // Halves go to the even neighbour: a multiplier of 0.25 turns 10 hammers into 2.5 and so 2,
    // and 30 into 7.5 and so 8.
    const int hammers = Rounding::HalfToEvenInt(static_cast<float>(subWave.rscGain[0]) * kind.subwaveRscMultiplier);
    return {subWave.HP * kind.subwaveHPMultiplier,
            CreepValues::keep,
            subWave.speed * kind.subwaveSpeedMultiplier,
            {hammers}};
}

} // namespace

// ---------------------------------------------------------------- a wave

float WaveSpawner::SecondsOut() const { return static_cast<float>(FightClock::Now() - beganAt); }

void WaveSpawner::Start(Wave& wave, float secondsOut) {
    // Must come before the routines start, because `SetUp` adds the deviation to the number of
    // creeps.
    wave.SetSpawnDeviation();
    spawning = true;
    // Backdated for a guest that returns, so that `SecondsOut` counts from the wave's real start
    // and not from the moment of joining.
    beganAt = FightClock::Now() - secondsOut;
    WaveLog("Spawning wave-{} TIME {}", wave.waveIdx, FightClock::Now());
    ++subSpawning; // counts as a sub-wave until all have begun, because one may end immediately
    for (std::size_t i = 0; i < wave.subWaveList.size(); ++i) {
        if (!wave.subWaveList[i].prefab) {
            engine::Log::Info("Prefab for sub-wave is unassigned");
            continue;
        }
        ++subSpawning;
        manager.StartRoutine(SpawnSubWave(wave.waveIdx, i, secondsOut));
    }
    // Gives back the extra count from above. With two sub-waves that are still waiting, the count
    // went 1, 2, 3 and is now 2. If no sub-wave has a prefab, it drops to 0 and the wave ends
    // right here.
    SubWaveEnded(wave);
}

void WaveSpawner::SubWaveEnded(Wave& wave) {
    if (--subSpawning > 0) return;
    // Rises by one at most, however many special creeps the wave had, so the kind changes between
    // waves and not within one. The flags must be read before they are cleared.
    if (hadSpecialCreep[false] || hadSpecialCreep[true]) ++bossRoundSpecialCreepCount;
    hadSpecialCreep[false] = hadSpecialCreep[true] = false;
    if (GameControl::IsCoopMode() && wave.isBossWave) ++manager.coop.coopBossRound;

    // In this mode the countdown waits until the whole wave is out.
    if (manager.spawnCDType == SpawnCDType::Spawned && !SpawnManager::OnFinalWave()) {
        if (GameController::IsTutorialGame()) {
            wave.timeToNextWave =
                static_cast<float>(MatchRandom::Get().Range(shortestTutorialWave, longestTutorialWave + 1));
            manager.clock.StartSpawnCountDown(wave.timeToNextWave);
        }
        if (manager.skippable) manager.clock.ReadyToSpawn();
    }
    WaveLog("Done spawning wave-{}", wave.waveIdx);
    // Cleared before the waiting wave gets its turn: a `Start` made during that call sets the flag
    // again, and clearing it later would undo that.
    spawning = false;
    SetWaveSpawned(wave);
    manager.clock.SpawnWaitingWave();
}

// On the master, the flag is set when the call arrives through the server, not here. Another
// device sets its own flag at once, without the check for cleared sides that `SetWaveToSpawnedRPC`
// makes.
void WaveSpawner::SetWaveSpawned(Wave& wave) {
    if (GameController::IsMasterClient()) setWaveToSpawned.ToAllViaServer(wave.waveIdx);
    else wave.spawned = true;
}

void WaveSpawner::SetWaveToSpawnedRPC(int waveIdx) {
    Wave* wave = manager.FindWave(waveIdx);
    if (wave == nullptr) return engine::Log::Error("Multiplayer Wave not set properly {}", waveIdx);
    wave->spawned = true;
    // A side may have cleared the wave already. In a duel, nothing else would notice that, and a boss round would
    // never end.
    for (const bool isPlayer : {true, false})
        if (!wave->IsCleared(isPlayer) && !GameControl::IsGameOver()) manager.CheckCleared(*wave, isPlayer);
}

void WaveSpawner::SpawnAdditionalCreeps(int creepCount) {
    Wave* next = manager.FindWave(manager.currentWaveIdx + 1);
    if (next == nullptr) return;
    Start(*next); // first, because `Start` sets the count that is increased below
    if (next->isBossWave) return;
    for (SubWave& subWave : next->subWaveList) {
        // A running routine reads both values again for each creep, so the change reaches
        // sub-waves that have already begun: 10 creeps and a `creepCount` of 5 make 15.
        subWave.spacing = trainingSpacing;
        subWave.spawnCount += creepCount;
    }
}

// ---------------------------------------------------------------- a sub-wave

engine::Routine WaveSpawner::SpawnSubWave(int waveIdx, std::size_t subWaveIdx, float missed) {
    // These look up the wave after each wait, because a summoned creep may have added a sub-wave to the list.
    const auto wave = [&]() -> Wave& { return manager.waveList.at(waveIdx); };
    const auto subWave = [&]() -> SubWave& { return wave().subWaveList.at(subWaveIdx); };
    // Returns how much of a wait is left if a returning guest has missed the beginning.
    const auto left = [&missed](float seconds) {
        // What remains of the missed time is carried to the next wait. With 5 seconds missed, a
        // wait of 3 returns -2 and leaves 2 missed; the next wait of 3 returns 1 and leaves 0.
        const float rest = seconds - missed;
        missed = std::max(-rest, 0.0f);
        return rest;
    };

    // Runs before the first wait, so that `SpawnAdditionalCreeps` can build on these values as
    // soon as `Start` returns.
    SetUp(wave(), subWave());
    if (wave().spawnedElsewhere) co_return SubWaveEnded(wave());
    if (const float delay = left(subWave().delay); delay > 0) co_await engine::StepSeconds(delay);
    // A sub-wave without a path draws one and keeps it for all its creeps. With three paths the
    // index is 0, 1 or 2.
    if (const std::vector<Path*> paths = subWave().path ? std::vector<Path*>() : Path::GetAllStartingPath();
        !paths.empty())
        subWave().path = paths[MatchRandom::Get().Range(0, static_cast<int>(paths.size()))];
    const float halfSpacing = (wave().isBossWave ? manager.bosses.picker.bossSpacing : subWave().spacing) / 2;
    // `left` is asked only for the late board, because each call can use up missed time. With a
    // spacing of 1 second, the late board's creeps come 0.5, 1.5 and 2.5 seconds after the delay,
    // the other's after 0, 1 and 2.
    if (const float stagger = StartsLate(*subWave().path) ? left(halfSpacing) : 0; stagger > 0)
        co_await engine::StepSeconds(stagger);
    WaveLog("Starting Spawn subwave-{} TIME {}", subWave().path->object->name, FightClock::Now());

    // Kept because `ChooseBoss` overwrites the speed. From a base of 2, multipliers of 1.5 and
    // then 0.5 give 3 and 1; without the base, the second boss would get 1.5.
    const float baseSpeed = subWave().speed;
    for (int i = 0; i < subWave().spawnCount; ++i) {
        // The first creep has no wait. With 2.5 seconds missed and a spacing of 1, the results are
        // -1.5, -0.5 and 0.5, so a returning guest passes three creeps at once and waits half a
        // second for the fourth.
        if (const float spacing = i > 0 ? left(subWave().spacing) : -1; spacing >= 0)
            co_await engine::StepSeconds(spacing);
        // Leaves without `SubWaveEnded`, so a decided match gets no further countdown or wave from
        // here.
        if (GameControl::IsGameOver()) co_return;
        // Breaks instead of returning, because the sub-wave must still be counted as ended.
        if (wave().spawnedElsewhere) break;
        if (wave().isBossWave) ChooseBoss(subWave(), i, baseSpeed);
        // A creep that fails is logged and the loop goes on. If the exception left the routine,
        // `SubWaveEnded` wouldn't run and the wave would never count as spawned.
        try {
            if (subWave().path->IsPlayer() || !manager.tutorial.opponentDisabled)
                SpawnProperCreep(wave(), subWave(), i);
        } catch (const std::exception& failure) {
            engine::Log::Warning("Exception due to disconnection : {}", failure.what());
        }
        // Added after each creep, so the first one has the plain HP: 100 with an increase of 5
        // gives 100, 105, 110.
        if (GameControl::IsCoopMode() && subWave().HP > 0)
            subWave().HP += static_cast<float>(manager.coop.coopPerCreepHPInc);
    }
    SubWaveEnded(wave());
}

// The order matters, since later steps overwrite earlier ones: a duel's table row replaces the
// number of bosses, the deviation is added to the final count, and the HP is limited last.
void WaveSpawner::SetUp(const Wave& wave, SubWave& subWave) {
    if (GameControl::IsCoopMode()) manager.coop.SetUpSubWave(wave, subWave);
    if (wave.isBossWave) {
        subWave.spawnCount = manager.bosses.picker.GetBossCount();
        subWave.spacing = manager.bosses.picker.GetBossSpacing();
        AudioBridge::OnBossSpawned();
    }
    if (GameControl::IsPVPMode()) SetUpForDuel(wave, subWave);
    if (!wave.isBossWave && subWave.prefab->prefabID == UnitCreep::baseCreepID)
        subWave.spawnCount += wave.spawnDeviation;
    subWave.LimitHP();
}

void WaveSpawner::SetUpForDuel(const Wave& wave, SubWave& subWave) {
    const BossRounds& bosses = manager.bosses;
    subWave.rscGain[0] = (wave.isBossWave ? bossReward : creepReward) * (bosses.bossRound + 1);
    // A table row comes first, even for a boss wave. Without one, a boss has its own HP and other
    // creeps use the lists; if those are empty, the sub-wave keeps its HP.
    if (const PvPWaveData* row = manager.tables.PvPRow(manager.currentWaveIdx)) {
        subWave.spawnCount = row->creepCount;
        subWave.HP = row->pvpBaseCreepHP;
    } else if (wave.isBossWave) {
        subWave.HP = bosses.NextBossHP();
    } else if (!creepHPBase.empty()) {
        const std::int64_t increment = ForRound(creepHPIncrement, bosses.bossRound);
        // A base of 100 and an increment of 20 give 160 in wave 3 of the round.
        subWave.HP = static_cast<float>(ForRound(creepHPBase, bosses.bossRound) + increment * bosses.bossRoundWave);
    }
    // The whole wave must have spawned before the next one is due. Otherwise the next one and the boss would be late.
    if (!wave.isBossWave && subWave.spawnCount > 0 && wave.timeToNextWave > 0)
        subWave.spacing = std::min(subWave.spacing, wave.timeToNextWave / static_cast<float>(subWave.spawnCount));
}

bool WaveSpawner::StartsLate(const Path& path) const {
    // If `delayPlayerSpawnFirst` is true, the player is late in waves 1, 3, 5 and the opponent in
    // waves 0, 2, 4. If it is false, they swap.
    const bool playerIsLate = delayPlayerSpawnFirst == (manager.currentWaveIdx % 2 != 0);
    return path.IsPlayer() == playerIsLate;
}

void WaveSpawner::ChooseBoss(SubWave& subWave, int index, float baseSpeed) {
    const UnitCreep* boss = manager.bosses.picker.GetBossUnit(index);
    // The prefab and speed that the sub-wave has at this point stay in use.
    if (boss == nullptr) return;
    subWave.prefab = TemplateOf<UnitCreep>(boss);
    subWave.speed = baseSpeed * boss->subwaveSpeedMultiplier;
    if (!GameControl::IsCoopMode() || !subWave.path->IsPlayer()) return;
    WaveLog("Spawn player boss {} with path {}", boss->object->name, subWave.path->object->name);
    CassetteRecorder::RecordAction("Boss roll:" + boss->unitName);
}

// ---------------------------------------------------------------- a creep

const UnitCreep* WaveSpawner::Special(std::size_t kind) const {
    // A kind beyond the end of the list gives null, which callers treat as no special creep.
    return kind < specialCreeps.size() ? specialCreeps[kind].Get() : nullptr;
}

void WaveSpawner::SpawnProperCreep(const Wave& wave, const SubWave& subWave, int index) {
    if (!GameController::IsMasterClient()) return;
    if (GameControl::IsCoopMode()) SpawnCoopCreep(wave, subWave, index);
    else SpawnDuelCreep(wave, subWave);
}

void WaveSpawner::SpawnDuelCreep(const Wave& wave, const SubWave& subWave) {
    UnitCreep* creep = manager.factory.SpawnUnit(*subWave.prefab.Get(), wave.waveIdx, *subWave.path, &subWave);
    const UnitCreep* special = creep != nullptr ? SpecialCreepFor(wave, creep->IsPlayer) : nullptr;
    if (special == nullptr) return;
    manager.factory.SpawnBeside(*creep, *special, SpecialValues(*special, subWave));
    hadSpecialCreep[creep->IsPlayer] = true;
}

const UnitCreep* WaveSpawner::SpecialCreepFor(const Wave& wave, bool isPlayer) const {
    const PvPWaveData* row = manager.tables.PvPRow(wave.waveIdx);
    // `PVPSpecialCreep` is false for an empty list, so the remainder never divides by 0. With two
    // kinds, counts of 0, 1 and 2 give the speeder, the big one and the speeder again.
    if (row == nullptr)
        return PVPSpecialCreep(wave) ? Special(bossRoundSpecialCreepCount % specialCreeps.size()) : nullptr;
    const bool tooEarly = manager.bosses.bossRoundWave < ForRound(specialCreepStartWave, manager.bosses.bossRound);
    // With a table row, each side gets at most one special creep in a wave.
    if (wave.isBossWave || tooEarly || hadSpecialCreep[isPlayer]) return nullptr;
    return row->creepType == "Speed" ? Special(speeder) : row->creepType == "Big" ? Special(bigOne) : nullptr;
}

bool WaveSpawner::PVPSpecialCreep(const Wave& wave) const {
    const int round = manager.bosses.bossRound, waveOfRound = manager.bosses.bossRoundWave;
    if (wave.isBossWave || specialCreeps.empty() || waveOfRound < ForRound(specialCreepStartWave, round)) return false;
    const int frequency = ForRound(specialCreepWaveFrequencyList, round);
    // Multiples count from the start of the round, not from the starting wave: a start of 4 and a
    // frequency of 3 give waves 6 and 9. A frequency of 0 can't be a divisor and leaves only wave
    // 0 of the round.
    return (frequency != 0 ? waveOfRound % frequency : waveOfRound) == 0;
}

void WaveSpawner::SpawnCoopCreep(const Wave& wave, const SubWave& subWave, int index) {
    const CoopWaveData* row = manager.tables.CoopRow(wave.waveIdx);
    const UnitCreep* special = nullptr;
    if (row != nullptr && row->IsMiniBossRound()) {
        // With 10 creeps and 3 speeders, position 0 is the big one, 7 to 9 are speeders and the
        // others stay ordinary.
        if (index == 0) special = Special(bigOne);
        else if (index >= subWave.spawnCount - row->speederSpawnCount) special = Special(speeder);
    }
    if (special == nullptr) {
        manager.factory.SpawnUnit(*subWave.prefab.Get(), wave.waveIdx, *subWave.path, &subWave);
        return;
    }
    CreepValues values = SpecialValues(*special, subWave);
    // `row` can't be null here, because a special creep is only chosen with a row. The mini boss
    // takes its HP from the row instead of the sub-wave's multiplied HP.
    values.hp = UnitLevel::ModifyCreepHP(index == 0 ? row->coopMiniBossCreepHp : values.hp, false);
    values.sh = subWave.SH;
    manager.factory.Spawn(*special, values, wave.waveIdx, *subWave.path);
}

void WaveSpawner::Describe(engine::Fields& f) {
    f("creepHPBase", creepHPBase)("creepHPIncrement", creepHPIncrement)("specialCreeps", specialCreeps);
    f("specialCreepStartWave", specialCreepStartWave)("specialCreepWaveFrequencyList", specialCreepWaveFrequencyList);
}

} // namespace TDCore
