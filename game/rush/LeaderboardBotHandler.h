#pragma once

#include "game/core/singletons/AbstractSingleton.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// The simulated rivals of a rush. Their scores move towards their goals.
class LeaderboardBotHandler : public AbstractSingleton<LeaderboardBotHandler> {
public:
    static constexpr int minBots = 80, maxBots = 354;
    static constexpr float MIN_BOT_SCORE = 10; ///< The lowest goal.

    struct BotInfo {
        std::string botname;
        float botScore = 0, botGoalScore = 0;
        int botRank = 0; ///< The rival's position when the list was created.
        bool isPlayer = false;

        bool operator==(const BotInfo&) const = default;
        void Describe(engine::Fields& f);
    };
    using Field = std::vector<BotInfo>;

    /// Loads the stored rivals, or creates new ones. If loading fails, throws and keeps the current ones.
    void Init(bool loadBotState);
    using AbstractSingleton::Init;
    /// Gives each rival a goal, about `score` for the best one, and saves all rivals.
    void SetGoalScore(int score);
    /// Call this once a second during a rush.
    void UpdateBot(int timeLeftSec);

    const Field& BotList() const { return botList; }
    int FindPlayerRank(int playerScore) { return FindPlayerRank(playerScore, botList); }
    Field GetAllLeaderboardList(const BotInfo& player) { return GetAllLeaderboardList(botList, player); }

    static void SetBotGoalScore(int score, Field& bots);
    static void UpdateBotScore(int timeLeftSec, Field& bots);
    /// Returns the player's rank, where 0 is first place. A rival with the same score is ahead. If the player is far
    /// behind the last rival, the rank is worse than the number of rivals. Sorts `bots`.
    static int FindPlayerRank(int playerScore, Field& bots);
    /// Returns the rivals and the player, best first. Leaves out a player who beats no rival. Sorts `bots`.
    static Field GetAllLeaderboardList(Field& bots, const BotInfo& player);

private:
    static Field MakeField();
    static Field LoadList();
    void SaveBotState() const;

    bool enabled = false;
    Field botList;
};
