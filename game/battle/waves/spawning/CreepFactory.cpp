/*
 * Turns a kind of creep and its values into a live creep that is counted in its wave. `SpawnUnit`
 * derives the values from a sub-wave, while `Spawn` and `SpawnBeside` take them ready-made and
 * choose the position. They all lead to `Create`, which sends the values through `sharedCreep`, so
 * that `OnCreepCreated` builds the creep on both devices.
 */
#include "game/battle/waves/spawning/CreepFactory.h"

#include "game/battle/fight/MatchRandom.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/WaveLog.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {
namespace {

constexpr float scatter = 0.5f; // how far from their mother creeps can appear

/// Runs on both devices. If the guest no longer has the mother, the creep appears at the start of the path, from where
/// the master's next message moves it.
UnitCreep* OnCreepCreated(const Sender& sender, int prefabID, float hp, float sh, float speed, int hammers,
                          int otherRsc, int waveIdx, int pathIdx, UnitCreep* mother, glm::vec3 position) {
    SpawnManager& manager = *SpawnManager::Instance();
    const UnitCreep* kind = Creep_DB::GetPrefab(prefabID);
    Path* path = Path::At(pathIdx);
    // The sender may be ahead of this device, so missing waves are generated before `FindWave`
    // looks for this one.
    if (!sender.isLocal && manager.endlessMode) manager.GenerateUpTo(waveIdx);
    Wave* wave = manager.FindWave(waveIdx);
    // Checked before the pool is used, so a rejected message leaves neither a creep nor a count
    // behind.
    if (kind == nullptr || path == nullptr || wave == nullptr || hammers < 0 || otherRsc < 0) {
        engine::Log::Error("Spawning FAILED: {} wave: {} max: {}", prefabID, waveIdx, manager.waveList.size());
        return nullptr;
    }

    UnitCreep& creep = *ObjectPoolManager::Spawn(*kind->object, position)->GetComponent<UnitCreep>();
    creep.instanceID = ++manager.factory.totalCreepCount;
    creep.SetValues(*kind, {hp, sh, speed, {hammers, otherRsc}});
    if (mother != nullptr && mother->path) creep.Init(*mother);
    else creep.Init(waveIdx, *path);

    ++wave->On(creep.IsPlayer).activeUnitCount;
    if (wave->IsCleared(true) && wave->IsCleared(false)) WaveLog("Spawning subwave for cleared wave?");
    return &creep;
}
const SharedKind<&OnCreepCreated> sharedCreep{"Creep"};

UnitCreep* Create(const UnitCreep& kind, const CreepValues& values, int waveIdx, const Path& path, UnitCreep* mother,
                  const glm::vec3& position) {
    return sharedCreep.Create(kind.prefabID, std::min(values.hp, CreepValues::maxHP), values.sh, values.speed,
                              values.reward[0], values.reward[1], waveIdx, path.Index(), mother, position);
}

} // namespace

UnitCreep* CreepFactory::SpawnUnit(const UnitCreep& kind, int waveIdx, Path& path, const SubWave* subWave,
                                   float hpMul) {
    CreepValues values{.reward = kind.rscGainOnDestroyed};
    if (subWave != nullptr) {
        // A factor of 1 counts as not given, so the kind's own boost applies. With `HP` 200 and
        // `HPBoost` 1.5, a factor of 1 gives 300, while a factor of 2 gives 400 and ignores the
        // boost.
        if (subWave->HP > 0) values.hp = subWave->HP * (hpMul == 1 ? kind.HPBoost : hpMul);
        values.sh = subWave->SH;
        values.speed = subWave->speed;
        if (subWave->overrideRscGain || kind.isSummoned) values.reward = subWave->rscGain;
        if (kind.isSummoned && kind.rscGainRatio >= 0) values.reward[0] *= kind.rscGainRatio;
    }
    return Spawn(kind, values, waveIdx, path);
}

UnitCreep* CreepFactory::Spawn(const UnitCreep& kind, const CreepValues& values, int waveIdx, Path& path) {
    return Create(kind, values, waveIdx, path, nullptr, path.GetSpawnPoint());
}

UnitCreep* CreepFactory::SpawnBeside(UnitCreep& mother, const UnitCreep& kind, const CreepValues& values) {
    if (!mother.path) return nullptr;
    const glm::vec3 way = mother.targetPos - mother.GetPos();
    const float distance = glm::length(way), shift = MatchRandom::Get().Range(-scatter, scatter);
    // Dividing by the distance makes the offset as long as the shift: a way of (3, 0, 4) and a
    // shift of 0.25 give (0.15, 0, 0.2). A mother at her target has no direction, so the creep
    // appears exactly where she is.
    const glm::vec3 position = mother.GetPos() + (distance > 0 ? way * (shift / distance) : glm::vec3(0));
    return Create(kind, values, mother.waveIdx, *mother.path, &mother, position);
}

} // namespace TDCore
