#pragma once

#include <string>

/// The host of the daily challenge, which provides the actual challenges. Only the host understands the progress texts.
class IDailyChallengeCallbacks {
public:
    virtual ~IDailyChallengeCallbacks() = default;

    /// Gives the host the progress of the current challenge.
    virtual void ShowDailyChallenge(bool isFirstTimePlayingCurrentChallenge,
                                    const std::string& currentDailyChallengeProgress) = 0;
    virtual void DailyChallengeProgressUpdated(const std::string& currentDailyChallengeProgress) = 0;

    virtual void OnPlayClicked() = 0;
    virtual void OnCheckClicked() = 0;
    virtual void OnCloseClicked() = 0;
};
