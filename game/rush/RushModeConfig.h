#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// The times and rewards of rush mode.
struct RushModeConfig {
    /// The reward for a rank. Rush mode doesn't give it to the player.
    struct Reward {
        int amount = 0;
        std::string type;

        bool operator==(const Reward&) const = default;
        void Describe(engine::Fields& f);
    };

    bool enabled = false;
    int scoreGoal = 0; ///< Roughly the score of the best rival.
    int durationSeconds = 0;
    int timeWindowSeconds = 0;
    int rushCooldown = 0; ///< The minimum number of seconds between the starts of two time windows.
    std::string popupTitle, popupContent;
    bool enableInterstitial = false;
    std::vector<Reward> RankedRewards; ///< Starts with first place.
    int StartingLevel = 0;
    Reward ParticipationRewards; ///< The reward for all lower ranks.

    /// Ignores values that can't be read. Throws if the text isn't valid JSON.
    static RushModeConfig Parse(const std::string& json);
    const Reward& RewardFor(int rank) const;

    void Describe(engine::Fields& f);
};
