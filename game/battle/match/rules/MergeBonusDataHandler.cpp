#include "game/battle/match/rules/MergeBonusDataHandler.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/rules/EventRule.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/waves/spawning/CreepSummoner.h"

namespace TDCore {

static const engine::Registered<MergeBonusDataHandler> registeredMergeBonusDataHandler;

void MergeBonusData::Describe(engine::Fields& f) {
    f("minMergeEffects", minMergeEffects)("maxMergeEffects", maxMergeEffects)("bonusLevelsOdds", bonusLevelsOdds);
    f("bonusHammersOdds", bonusHammersOdds)("bonusTowersOdds", bonusTowersOdds)("spawnCreepOdds", spawnCreepOdds);
    f("noEffectOdds", noEffectOdds)("bonusLevels", bonusLevels)("bonusHammers", bonusHammers);
    f("bonusTowers", bonusTowers)("spawnCreep", spawnCreep)("creepID", creepID)("creepHPMul", creepHPMul);
}

void MergeBonusDataHandler::OnCreate() { onMatchReadyE.Subscribe(this, &MergeBonusDataHandler::OnMatchReady); }

void MergeBonusDataHandler::OnMatchReady() {
    bonusData = LoadEventRule<MergeBonusData>(EventID::MergeBonus, AssetManager::LoadMergeBonusData);
    if (!bonusData) return;
    TowerManager::Rules& rules = TowerManager::Instance()->rules;
    rules.checkMergeBonus = [this](int& level, bool isPlayer) { CheckMergeBonus(level, isPlayer); };
    for (const int levels : bonusData->bonusLevels) rules.highestMergeBonus = std::max(rules.highestMergeBonus, levels);
}

template <class T> static T AtLevel(const std::vector<T>& list, int level) {
    return level < std::ssize(list) ? list[level] : T{};
}

void MergeBonusDataHandler::CheckMergeBonus(int& level, bool isPlayer) const {
    const MergeBonusData& data = *bonusData;
    int total = data.GetOddsTotal(), roll = MatchRandom::Get().Range(0, 100);
    int triggered = 0, effectsLeft = 4;
    // One roll is compared with the odds of each effect in turn. A triggered effect is taken out of the odds, and the
    // rest get a new roll.
    const auto comes = [&](int odds) {
        const float percent = total > 0 ? static_cast<float>(odds) / static_cast<float>(total) * 100 : 0;
        const bool isNeeded = triggered < data.minMergeEffects && data.minMergeEffects >= effectsLeft;
        --effectsLeft;
        if (triggered >= data.maxMergeEffects || !(isNeeded || percent > static_cast<float>(roll))) {
            roll = std::max(0, roll - static_cast<int>(percent));
            return false;
        }
        ++triggered;
        roll = MatchRandom::Get().Range(0, 100);
        total = std::max(0, total - odds);
        return true;
    };

    if (comes(data.bonusHammersOdds)) RscManager::GainRsc(AtLevel(data.bonusHammers, level), isPlayer);
    if (comes(data.bonusTowersOdds))
        for (int i = 0; i < AtLevel(data.bonusTowers, level); ++i)
            TowerManager::BuildRandomTowerOnRandomNode(0, isPlayer);
    if (comes(data.spawnCreepOdds) && AtLevel(data.spawnCreep, level) && level < std::ssize(data.creepID) &&
        level < std::ssize(data.creepHPMul))
        CreepSummoner::SummonConjurerCreep(data.creepID[level], isPlayer, data.creepHPMul[level]);
    if (comes(data.bonusLevelsOdds)) level += AtLevel(data.bonusLevels, level);
}

} // namespace TDCore
