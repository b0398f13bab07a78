/*
 * Turns an origin into its name with the enum's value as the index, so the table must keep the
 * enum's order and length. Draft, for example, is 6.
 */
#include "game/goods/ChestOrigin.h"

const char* Chests::NameOf(ChestOrigin origin) {
    static constexpr const char* names[] = {
        "Unassigned",   "BattlePass",     "TrophyRoad",    "Shop",         "ChestSlot",     "GoalChest",
        "Draft",        "DailyDeal",      "VIPChest",      "SupportChest", "Test",          "PromoCode",
        "DailyCheckIn", "PointEvent",     "Mirror",        "Feature",      "BattlePassVIP", "MagicalExchange",
        "CardReward",   "ReferralReward", "DailyDealCard", "DailySpin",    "AdCinema",      "Any"};
    // There is no range check: a number cast to the enum must be from 0 to 23.
    return names[static_cast<int>(origin)];
}
