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

/// How a player gets an avatar or an emote. Each kind reads only its own numbers.
struct CosmeticUnlockCondition {
    UnlockConditions kind = UnlockConditions::BuyInShop;
    std::string bossName;
    int bossId = -1, minDefeats = 5;
    int cardId = 0;
    int battlePassSeason = 0;
    std::vector<int> battlePassMonths; ///< In place of a season: the passes of these months have it, every year.
    int minWaves = 0;
    int minWins = 0;

    /// The player has earned it. What is bought or won elsewhere is given there.
    bool ShouldUnlock() const;
    struct Goal {
        int current, target;
    };
    /// How far he is, where that is counted in bosses or wins.
    std::optional<Goal> GetGoal() const;
    /// A bot may show it, as one that is about as far as the player. Some kinds draw anew each time.
    bool ShouldAiUnlock(int botTrophies, bool botIsVip) const;
    /// Tells how to get it, if there is anything to tell.
    LocText GetUnlockInfoString(const char* cosmeticTypeTag) const;

    void Describe(engine::Fields& f);

private:
    /// With a step of 1 the current season or the next that has it, with -1 the current or the last.
    int FindPassSeason(int step) const;
};
