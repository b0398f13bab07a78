#pragma once

#include "game/core/singletons/AbstractSingleton.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// The rivals of a rush. They exist on this device only: each gets a goal, and climbs towards it once a second.
class LeaderboardBotHandler : public AbstractSingleton<LeaderboardBotHandler> {
public:
    static constexpr int minBots = 80, maxBots = 354;
    static constexpr float MIN_BOT_SCORE = 10; ///< The lowest goal.

    struct BotInfo {
        std::string botname;
        float botScore = 0, botGoalScore = 0;
        int botRank = 0; ///< Its place when the field was made.
        bool isPlayer = false;

        bool operator==(const BotInfo&) const = default;
        void Describe(engine::Fields& f);
    };
    using Field = std::vector<BotInfo>;

    /// The stored field, or a new one. Throws when the stored one can't be read, and keeps the one it has.
    void Init(bool loadBotState);
    using AbstractSingleton::Init;
    /// Gives all their goals, the best one about this score, and stores them.
    void SetGoalScore(int score);
    /// One second of a running rush.
    void UpdateBot(int timeLeftSec);

    const Field& BotList() const { return botList; }
    int FindPlayerRank(int playerScore) { return FindPlayerRank(playerScore, botList); }
    Field GetAllLeaderboardList(const BotInfo& player) { return GetAllLeaderboardList(botList, player); }

    static void SetBotGoalScore(int score, Field& bots);
    static void UpdateBotScore(int timeLeftSec, Field& bots);
    /// 0 is first place; a tie goes to the rival. Far below the last rival the rank goes on falling. Sorts the field.
    static int FindPlayerRank(int playerScore, Field& bots);
    /// Best first. A player who beats no rival isn't in it. Sorts the field.
    static Field GetAllLeaderboardList(Field& bots, const BotInfo& player);

private:
    static Field MakeField();
    static Field LoadList();
    void SaveBotState() const;

    bool enabled = false;
    Field botList;
};
