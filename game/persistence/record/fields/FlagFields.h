#pragma once

#include "game/persistence/record/fields/TutorialProgress.h"

#include <string>

/// Progress, most of which is also stored in the prefs. See `PlayerPrefsHandler`.
struct FlagFields {
    static constexpr int coopPlays = 5, coopPlaysWithPremium = 10; ///< Co-op matches per refill.

    int coopModeCount = 0, maxCoopMode = 0;
    std::string lastCoopModeTicks;
    int goalTarget = 0;
    int discordGrantClaimed = 0, redditGrantClaimed = 0, whatsappGrantClaimed = 0, tiktokGrantClaimed = 0;
    float versionPlayed = 0;

    TutorialProgress tutorialProgress;
    // The first four are the older form of entries in `tutorialProgress`.
    int tut1Complete = 0, tut2Complete = 0, tut3Complete = 0, coopTutComplete = 0;
    int skipUpgradeTut = 0, skipQuestTut = 0;
};
