#pragma once

namespace Report {

void ChallengeCompleted(int completedInAll);
/// From now on, tells once in the player's life that he played a daily challenge, and once that he won one. It goes by
/// the host's own events, which have "daily_challenge" in one of their slots.
void WatchForFirstChallenge();

} // namespace Report
