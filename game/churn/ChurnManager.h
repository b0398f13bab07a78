#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/goods/ChestOrigin.h"
#include "game/persistence/record/fields/ChurnTracker.h"

#include <deque>

/// Gives some players, such as those who may leave or have just come back, a few days of better luck: cards that they
/// lack, or a special deal. The catalog defines who gets which treatment. Running treatments are part of the record.
class ChurnManager : public SceneSingleton<ChurnManager> {
public:
    enum class ChurnStartCase { FireChurn = 0, FireChurnPayer = 1, AlwaysStart = 2, NewUser = 3, ReturningUser = 4 };
    enum class ChurnEndCase { DailyDeal = 0, LegendaryDailyDeal = 1, UnlockLegendary = 2 };
    static constexpr int RETURNING_USER_SEASON_COUNT = 2;

    // ------------------------------------------------ effects

    static bool IsActive();
    /// Returns whether draws prefer cards that the player lacks. `rarity` is a name such as "Rare".
    static bool GrantUnownedCard(Chests::ChestOrigin origin, const std::string& rarity);
    static bool DailyDealActive() { return HasDeal(ChurnStartCase::FireChurn); }
    static bool DailyDealPayerActive() { return HasDeal(ChurnStartCase::FireChurnPayer); }

    /// Called when the player has done something that may end a treatment. At most one ends, and its cooldown begins.
    static void CheckChurnEndCases(ChurnEndCase endCase);

    // ------------------------------------------------ starting and running out

    /// Updates the countdowns, and chooses the treatments that start next. Called when the player's record is loaded or
    /// replaced, and whenever the menu opens. This must happen before the season changes, because returning players are
    /// recognised by their old season.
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

    std::deque<ChurnData> churnsToStart; ///< One starts in each frame.
};
