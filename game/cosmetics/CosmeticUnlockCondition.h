#pragma once

#include "game/core/texts/LocText.h"

#include <optional>

namespace engine {
class Fields;
}

enum class UnlockConditions {
    AlwaysUnlocked,
    DefeatBoss,
    GetCard,
    BuyInShop,
    BattlePass,
    TrophyRoad,
    CoopWaves,
    WinGames,
    NotUnlockable,
    SpecialEvent
};

/// How a player can get an avatar or an emote. Each kind only uses its own fields.
struct CosmeticUnlockCondition {
    UnlockConditions kind = UnlockConditions::BuyInShop;
    std::string bossName;
    int bossId = -1, minDefeats = 5;
    int cardId = 0;
    int battlePassSeason = 0;
    std::vector<int> battlePassMonths; ///< If set, the cosmetic is in the passes of these months, every year.
    int minWaves = 0;
    int minWins = 0;

    /// Returns whether the player has earned the cosmetic. False for kinds granted elsewhere, such as purchases.
    bool ShouldUnlock() const;
    struct Goal {
        int current, target;
    };
    /// Returns how many defeats of the boss, or wins, the player has and needs. Returns nothing for other kinds.
    std::optional<Goal> GetGoal() const;
    /// Returns whether a bot may use the cosmetic, which can depend on the player's own progress. For some kinds, each
    /// call draws at random.
    bool ShouldAiUnlock(int botTrophies, bool botIsVip) const;
    /// Returns a text that says how to get the cosmetic, or an empty one.
    LocText GetUnlockInfoString(const char* cosmeticTypeTag) const;

    void Describe(engine::Fields& f);

private:
    /// Returns the nearest season whose pass has the cosmetic, starting with the current one. `step` is 1 to search
    /// later seasons, or -1 for earlier ones.
    int FindPassSeason(int step) const;
};
