/*
 * Words what a player still lacks for a step or a reward. Trophies are looked at first, and
 * critical damage is mentioned when they suffice.
 */
#include "game/progression/road/screens/RoadTexts.h"

#include "game/core/texts/AmountText.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaInfo.h"
#include "game/progression/road/ArenaRoadData.h"

// Zero or negative when the player has enough trophies.
static int TrophiesShortOf(int trophy) { return trophy - UserData::Instance()->TotalTrophies(); }

LocText RoadTexts::Missing(const ArenaRoadSectionInfo& step) {
    if (const int missing = TrophiesShortOf(step.trophy); missing > 0)
        return {"txtRoadTrophiesToGo", {GroupedText(missing)}};
    return {"txtRoadNeedsCrit", {std::to_string(step.upgradeLevel)}};
}

LocText RoadTexts::Advice(const ArenaRoadSectionInfo& step) {
    const int missing = TrophiesShortOf(step.trophy);
    if (missing <= 0) return Missing(step);
    UserData& player = *UserData::Instance();
    // At least 1, because it is the divisor below and an arena might grant nothing for a win.
    const int perWin = std::max(1, player.GetArenaInfo(player.Arena()).trophyWin);
    // Rounds up: 65 missing trophies at 30 per win give (65 + 29) / 30 = 3 wins.
    const int wins = (missing + perWin - 1) / perWin;
    // One win has its own texts, which take no number.
    if (wins == 1) return step.IsReward() ? "txtRoadOneWinToReward" : "txtRoadOneWinToArena";
    return {step.IsReward() ? "txtRoadWinsToReward" : "txtRoadWinsToArena", {std::to_string(wins)}};
}

LocText RoadTexts::UnlocksAt(const TrophyRewardInfo& reward) {
    const std::string trophies = GroupedText(reward.trophy), crit = std::to_string(reward.upgradeLevel);
    const bool lacksTrophies = TrophiesShortOf(reward.trophy) > 0;
    const bool lacksCrit =
        ArenaRoadData::UsesUpgradeRoad() && ArenaRoadData::CritPercentage() < static_cast<float>(reward.upgradeLevel);
    // Equal flags mean that both are lacking or neither is. Either way the text names both
    // requirements.
    if (lacksTrophies == lacksCrit) return {"txtRewardUnlocksAtBoth", {trophies, crit}};
    return lacksTrophies ? LocText("txtRewardUnlocksAt", {trophies}) : LocText("txtRewardUnlocksAtCrit", {crit});
}
