#pragma once

#include <string>

/// The host of the daily challenge: it alone knows what a challenge is, and what its progress text means.
class IDailyChallengeCallbacks {
public:
    virtual ~IDailyChallengeCallbacks() = default;

    /// This challenge is the current one now. The player hasn't asked to play it yet.
    virtual void ShowDailyChallenge(bool isFirstTimePlayingCurrentChallenge,
                                    const std::string& currentDailyChallengeProgress) = 0;
    virtual void DailyChallengeProgressUpdated(const std::string& currentDailyChallengeProgress) = 0;

    // The calendar's buttons.
    virtual void OnPlayClicked() = 0;
    virtual void OnCheckClicked() = 0;
    virtual void OnCloseClicked() = 0;
};
