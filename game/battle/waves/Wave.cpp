#include "game/battle/waves/Wave.h"

#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/AbilityManager.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/databases/Creep_DB.h"

namespace TDCore {

void SubWave::LimitHP() {
    if (HP != CreepValues::keep && !(HP >= 0 && HP <= CreepValues::maxHP)) HP = CreepValues::maxHP;
}

void SubWave::Describe(engine::Fields& f) {
    f("prefab", prefab)("delay", delay)("spawnCount", spawnCount)("spacing", spacing)("path", path);
    f("HP", HP)("SH", SH)("speed", speed)("overrideRscGain", overrideRscGain)("rscGain", rscGain);
}

float Wave::GetSpawnDuration() const {
    float sum = 0;
    for (const SubWave& subWave : subWaveList) sum += subWave.GetSpawnDuration();
    return sum;
}

void Wave::SetSpawnDeviation() { spawnDeviation = MatchRandom::Get().Range(0, std::max(maxSpawnDeviation, 0) + 1); }

void Wave::Cleared(bool isPlayer) {
    On(isPlayer).cleared = true;
    GameControl::GainLife(PerkManager::GetLifeGainOnWaveCleared(lifeGainOnCleared), isPlayer);
    RscManager::GainRsc(rscGainOnCleared, RscManager::GainType::WaveCleared, isPlayer);
    PerkManager::GainRsc(perkRscGainOnCleared);
    if (isPlayer) AbilityManager::GainRsc(PerkManager::GetAbRscGainOnWaveCleared(abilityRscGainOnCleared));
    PerkManager::WaveCleared(waveIdx + 1);
}

void Wave::InitVars() {
    rscGainOnCleared = {};
    for (SubWave& subWave : subWaveList) subWave.rscGain = {};
}

void Wave::AssignSubwavePath(int index) {
    const std::vector<Path*> paths = Path::GetAllStartingPath();
    index = std::min(index, static_cast<int>(paths.size()) - 1);
    if (index < 0) return;
    for (SubWave& subWave : subWaveList) subWave.path = paths[index];
}

void Wave::AssignSubwaveCreep(int index) {
    const UnitCreep* creep = Creep_DB::GetItem(std::min(index, static_cast<int>(Creep_DB::GetList().size()) - 1));
    if (creep == nullptr) return;
    for (SubWave& subWave : subWaveList) subWave.prefab = TemplateOf<UnitCreep>(creep);
}

void Wave::AssignSubwaveCount(int count) {
    for (SubWave& subWave : subWaveList) subWave.spawnCount = count;
}

void Wave::AssignSubwaveSpacing(float spacing) {
    for (SubWave& subWave : subWaveList) subWave.spacing = spacing;
}

void Wave::AssignSubwaveHP(float hp) {
    for (SubWave& subWave : subWaveList) subWave.HP = hp < 0 ? CreepValues::maxHP : std::min(hp, CreepValues::maxHP);
}

void Wave::Describe(engine::Fields& f) {
    f("subWaveList", subWaveList)("timeToNextWave", timeToNextWave)("isBossWave", isBossWave);
    f("maxSpawnDeviation", maxSpawnDeviation)("rscGainOnCleared", rscGainOnCleared);
    f("perkRscGainOnCleared", perkRscGainOnCleared)("abilityRscGainOnCleared", abilityRscGainOnCleared);
    f("lifeGainOnCleared", lifeGainOnCleared);
}

} // namespace TDCore
