#include "game/quests/screens/QuestIcons.h"

const char* IconOfQuest(QuestType type) {
    using enum QuestType;
    static const std::pair<const char*, std::vector<QuestType>> icons[] = {
        {"Icons/tower", {BuildTower, BuildSpecificMaxTower, SimultaneousTowers}},
        {"Icons/damage", {DealDamage, CriticalMilestone}},
        {"Icons/boss", {DefeatBoss}},
        {"Icons/creep", {ClearCoopWave, DefeatSpecificCreep}},
        {"Icons/battle", {PlayPVPGame, PlayAnyGame}},
        {"Icons/crown", {WinPVPGame, WinAnyGame, SpecificTowerWin, UniqueTowerWin, EarnSpecificMVP}},
        {"Icons/friends", {PlayCoopGame, PlayWFriends, InviteFriend}},
        {"Icons/upgrade", {PowerUpTower, MaxPowerUp, UpgradeTower, UpgradeUniqueTower}},
        {"Icons/ad", {WatchAd, WatchRewardedAd}},
        {"Icons/cards", {UseSpecificTower, UseUniqueTower, UnlockTower, UseMagicalExchange}},
        {"Icons/coin", {EarnGold}},
        {"Icons/hammer", {SpendRsc, HarvestTowerQuest, ForgeTowerQuest}},
        {"Icons/heart", {EarnHearts}},
        {"Icons/trophy", {GainTrophy, TrophyMilestone, EarnTrophyRoad, EarnSpecificTrophyRoad}},
        {"Icons/events", {EventWins, PlaySpecialEvent, WinSpecialEvent, DraftSpecificTower}},
        {"Icons/gift", {ClearDaily, ClearWeekly, ClearWeekOne, ClearWeekTwo, ClearWeekThree, ClearWeekFour, ClearMain}},
    };
    for (const auto& [picture, types] : icons)
        if (std::ranges::count(types, type) > 0) return picture;
    return "Icons/quests";
}
