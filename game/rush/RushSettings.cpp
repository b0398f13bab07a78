#include "game/rush/RushSettings.h"

std::string RushSettings::BuiltInConfig(bool enabled) {
    return std::string(R"({"enabled": )") + (enabled ? "true" : "false") + R"(,
        "scoreGoal": 100, "durationSec": 20, "timeWindowSec": 40, "intervalSec": 80,
        "popupTitle": "Rush mode - unlimited lives!",
        "popupContent":
            "activate rush mode to play unlimited games in the next hour!\\nAnd try to rank on the leaderboard!",
        "RankedRewards": [
            {"type": "coin", "amount": 2000}, {"type": "coin", "amount": 1000}, {"type": "coin", "amount": 500},
            {"type": "coin", "amount": 200}, {"type": "coin", "amount": 200}, {"type": "coin", "amount": 200},
            {"type": "coin", "amount": 100}],
        "defaultRewards": 50})";
}

std::string RushSettings::rushModeConfig = BuiltInConfig(false);
