/*
 * Sends analytics events for the cinema, one for a claimed entry and one for a bought reveal, both
 * packing their numbers into strings separated by underscores.
 */
#include "game/cinema/CinemaReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/goods/Goods.h"
#include "game/persistence/record/fields/CinemaFields.h"

void Report::CinemaEntryClaimed(const CinemaEntry& entry, const Goods& given) {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "ad_cinema";
    stat.type2 = fmt::format("{}_{}", entry.PathUid, entry.PathIndex);
    // Coins come first, then gems, so a prize of 20 gems becomes "0_20_0_0_0".
    stat.gameMode = fmt::format("{}_{}_0_0_0", given.Coins(), given.Gems());
    if (const RewardLine* card = given.Find("Card")) stat.endState = fmt::format("{}_{}", card->rewardId, card->amount);
    stat.SendEvent(StatConsts::search);
}

void Report::CinemaRevealBought(int pathUid, int gems) {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "ad_cinema_reveal";
    stat.type2 = std::to_string(pathUid);
    // Gems carry a minus sign here because they are spent: a price of 1000 becomes
    // "0_-1000_0_0_0".
    stat.gameMode = fmt::format("0_-{}_0_0_0", gems);
    stat.SendEvent(StatConsts::search);
}
