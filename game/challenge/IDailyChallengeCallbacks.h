#pragma once

#include <string>

/// The host of the daily challenge, which provides the actual challenges. Only the host understands the progress texts.
class IDailyChallengeCallbacks {
public:
    virtual ~IDailyChallengeCallbacks() = default;

    /// Tells the host which challenge is the current one. The player hasn't asked to play it yet.
    virtual void ShowDailyChallenge(bool isFirstTimePlayingCurrentChallenge,
                                    const std::string& currentDailyChallengeProgress) = 0;
    virtual void DailyChallengeProgressUpdated(const std::string& currentDailyChallengeProgress) = 0;

    // Called when the player taps the calendar's buttons.
    virtual void OnPlayClicked() = 0;
    virtual void OnCheckClicked() = 0;
    virtual void OnCloseClicked() = 0;
};
