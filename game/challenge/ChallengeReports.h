#pragma once

namespace Report {

void ChallengeCompleted(int completedInAll);
/// From now on, reports once per player that they have played a daily challenge, and once that they have won one.
/// Recognises both by other analytics events, which have "daily_challenge" in one of their fields.
void WatchForFirstChallenge();

} // namespace Report
