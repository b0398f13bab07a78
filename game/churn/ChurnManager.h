#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/goods/ChestOrigin.h"
#include "game/persistence/record/fields/ChurnTracker.h"

#include <deque>

/// Gives a player who is about to leave, or has just come back, a few days of better luck: cards that he lacks, or a
/// special deal. The catalog says who gets which intervention; those that run are part of his record.
class ChurnManager : public SceneSingleton<ChurnManager> {
public:
    enum class ChurnStartCase { FireChurn = 0, FireChurnPayer = 1, AlwaysStart = 2, NewUser = 3, ReturningUser = 4 };
    enum class ChurnEndCase { DailyDeal = 0, LegendaryDailyDeal = 1, UnlockLegendary = 2 };
    static constexpr int RETURNING_USER_SEASON_COUNT = 2;

    // ------------------------------------------------ effects

    static bool IsActive();
    /// The rarity is written as chests write it: "Rare".
    static bool GrantUnownedCard(Chests::ChestOrigin origin, const std::string& rarity);
    static bool DailyDealActive() { return HasDeal(ChurnStartCase::FireChurn); }
    static bool DailyDealPayerActive() { return HasDeal(ChurnStartCase::FireChurnPayer); }

    /// The player has done what an intervention may aim at. At most one ends, and its cooldown begins.
    static void CheckChurnEndCases(ChurnEndCase endCase);

    // ------------------------------------------------ starting and running out

    /// Counts down, and chooses what is to start. After each load and at each menu, always before the season check:
    /// that overwrites the season by which a returning player is known.
    static void Init();

    void OnCreate() override;
    void OnUpdate() override;

private:
    static ChurnTracker* Tracker();
    static bool HasDeal(ChurnStartCase startCase);
    static bool MayStart(const ChurnData& data);
    static bool StartCaseMet(const ChurnData& data);
    static void CheckActiveChurns();
    static void StartChurn(const ChurnData& data);

    std::deque<ChurnData> churnsToStart; ///< One a frame.
};
