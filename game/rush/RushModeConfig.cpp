#include "game/rush/RushModeConfig.h"

#include "engine/core/Json.h"

void RushModeConfig::Reward::Describe(engine::Fields& f) {
    f("amount", amount);
    if (f.Reading() || !type.empty()) f("type", type);
}

void RushModeConfig::Describe(engine::Fields& f) {
    f("enabled", enabled)("scoreGoal", scoreGoal)("durationSec", durationSeconds)("timeWindowSec", timeWindowSeconds);
    f("intervalSec", rushCooldown)("popupTitle", popupTitle)("popupContent", popupContent);
    f("enableInterstitial", enableInterstitial)("RankedRewards", RankedRewards)("startingLevel", StartingLevel);
    f("defaultRewards", ParticipationRewards);
}

RushModeConfig RushModeConfig::Parse(const std::string& json) {
    return engine::FromJsonLeniently<RushModeConfig>(json, [](const std::string& path, const char* why) {
        if (path.empty()) throw std::invalid_argument(why);
    });
}

const RushModeConfig::Reward& RushModeConfig::RewardFor(int rank) const {
    return rank < std::ssize(RankedRewards) ? RankedRewards.at(rank) : ParticipationRewards;
}
