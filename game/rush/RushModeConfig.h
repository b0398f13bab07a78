#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// The times and rewards of rush mode.
struct RushModeConfig {
    /// The host decides what the type means, and gives it.
    struct Reward {
        int amount = 0;
        std::string type;

        bool operator==(const Reward&) const = default;
        void Describe(engine::Fields& f);
    };

    bool enabled = false;
    int scoreGoal = 0; ///< About what the best rival reaches.
    int durationSeconds = 0;
    int timeWindowSeconds = 0;
    int rushCooldown = 0; ///< Seconds from the opening of one window to that of the next.
    std::string popupTitle, popupContent;
    bool enableInterstitial = false;
    std::vector<Reward> RankedRewards; ///< First place first.
    int StartingLevel = 0;
    Reward ParticipationRewards; ///< For every rank after those.

    /// A value that is missing or of another kind is zero. Throws when the text is no JSON object.
    static RushModeConfig Parse(const std::string& json);
    const Reward& RewardFor(int rank) const;

    void Describe(engine::Fields& f);
};
