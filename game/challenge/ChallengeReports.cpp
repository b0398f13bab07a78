/*
 * Sends analytics about daily challenges. Once WatchForFirstChallenge has subscribed
 * LookForChallenge, that function examines the stats being sent and passes a play or a win of a
 * challenge on to SendOnceEver, which drops repeats.
 */
#include "game/challenge/ChallengeReports.h"

#include "engine/core/Text.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/persistence/prefs/NbPrefs.h"

namespace {

/// Sends the event only once per player. A pref with the event's name remembers this.
void SendOnceEver(const char* eventName) {
    if (NbPrefs::GetBool(eventName)) return;
    // Marked before sending, so that a handler that runs during SendEvent already finds the pref
    // set.
    NbPrefs::SetBool(eventName, true);
    PlayerStat().SendEvent(eventName);
}

void LookForChallenge(const PlayerStat& stat, const std::string& eventName) {
    if (eventName != StatConsts::view && eventName != StatConsts::levelComplete) return;
    bool isChallenge = false, isFailure = false;
    // Either text may be in any of these fields, so the loop looks through them all before
    // deciding. "fail" matches in upper or lower case, "daily_challenge" only in lower case.
    for (const auto* slot : {&stat.counter, &stat.type, &stat.type2, &stat.gameMode, &stat.gameMode2, &stat.endState}) {
        isChallenge |= slot->find("daily_challenge") != std::string::npos;
        isFailure |= engine::text::Lower(*slot).find("fail") != std::string::npos;
    }
    if (!isChallenge) return;
    if (eventName == StatConsts::view) SendOnceEver(StatConsts::dailyChallengePlayed);
    else if (!isFailure) SendOnceEver(StatConsts::dailyChallengeWon);
}

} // namespace

void Report::ChallengeCompleted(int completedInAll) {
    PlayerStat stat;
    // Pads to four digits: 7 becomes "0007".
    stat.AddParameter("daily_challenge", fmt::format("{:04}", completedInAll));
    stat.SendEvent(StatConsts::levelComplete);
}

void Report::WatchForFirstChallenge() { PlayerStat::onSendPlayerStat.Subscribe(&LookForChallenge); }
