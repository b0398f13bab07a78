#pragma once

namespace Chests {

/// Where an opened chest, or a drawn card, came from.
enum class ChestOrigin {
    Unassigned,
    BattlePass,
    TrophyRoad,
    Shop,
    ChestSlot,
    GoalChest,
    Draft,
    DailyDeal,
    VIPChest,
    SupportChest,
    Test,
    PromoCode,
    DailyCheckIn,
    PointEvent,
    Mirror,
    Feature,
    BattlePassVIP,
    MagicalExchange,
    CardReward,
    ReferralReward,
    DailyDealCard,
    DailySpin,
    AdCinema,
    Any
};

/// Returns the name that reports and catalogs use.
const char* NameOf(ChestOrigin origin);

} // namespace Chests
