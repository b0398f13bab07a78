#pragma once

#include "game/core/Enums.h"
#include "game/persistence/record/RecordTopic.h"
#include "game/persistence/record/fields/SpecialEventRecords.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

struct RewardLine;

/// What the record needs to know of an event that begins.
struct SpecialEventStart {
    EventID eventType = EventID::NoEvent;
    std::string uniqueID;
    int maxWins = 0, maxLoses = 0, totalMatches = 0;
    int eventGraphicIndex = 0;
};

/// The player's runs through special events, at most one for each kind.
class SpecialEventProgress : RecordTopic {
public:
    explicit SpecialEventProgress(UserData& user) : RecordTopic(user) {}

    /// The progress, or none when the player hasn't started the event.
    const UserSpecialEventsData* SpecialEvent(EventID event) const;
    bool HasStartedEvent(EventID event) const { return SpecialEvent(event) != nullptr; }
    bool HasStartedEvent(const std::string& uniqueId) const;
    bool HasFinishedEvent(EventID event) const;
    // Of the current run; -1 when there is none.
    int SpecialEventWins(EventID event) const { return Count(event, &UserSpecialEventsData::totalWin); }
    int SpecialEventLoses(EventID event) const { return Count(event, &UserSpecialEventsData::totalLose); }
    int SpecialEventMaxWins(EventID event) const { return Count(event, &UserSpecialEventsData::maxWins); }
    int SpecialEventMaxLoses(EventID event) const { return Count(event, &UserSpecialEventsData::maxLoses); }
    int SpecialEventRetries(EventID event) const { return Count(event, &UserSpecialEventsData::totalRetry); }
    /// The instance of the event that the run belongs to; empty when there is no run.
    std::string SpecialEventUniqueID(EventID event) const;
    /// How often each instance of an event was started.
    const std::map<std::string, int>& UserSpecialEventsHistory() const;

    void OnNewSpecialEventStarted(const SpecialEventStart& start);
    /// The match counts as lost until it is won: leaving it helps nobody.
    void OnSpecialEventGameStart(EventID event);
    void OnSpecialEventGameOver(EventID event, bool won);
    void RetireFromSpecialEvent(EventID event);
    void RetrySpecialEvent(EventID event);
    /// Forgets the progress of a finished event, or of any when forced.
    void FinishSpecialEvent(EventID event, bool force = false);
    /// Ends a run before its time. The clock may have been wrong, so it is kept, in place of the one that lay there.
    void SuspendSpecialEvent(EventID event);
    /// Brings it back if it belongs to the instance that is live.
    void ResumeSpecialEvent(EventID event, const std::string& liveUniqueId);
    /// Puts away the run of an earlier instance of the event.
    void CheckSpecialEventUniqueID(EventID event, const std::string& liveUniqueId);

    /// `featured` says for each card whether the event fixed it.
    void SetSpecialEventPlayerRoster(EventID event, std::vector<RosterCard> roster, bool isBackup = false);
    void SetSpecialEventPlayerRoster(EventID event, std::vector<RosterCard> roster, std::vector<bool> featured);
    /// None when the player hasn't started the event.
    std::optional<std::vector<RosterCard>> GetSpecialEventPlayerRoster(EventID event) const;
    bool GetIsPlayerEventLocked(EventID event, int card) const;
    static inline bool IsBackupRoster = false; ///< Whether the last one stored was a backup.

    bool HasReceivedSpecialEventReward(EventID event, int wins) const;
    bool RequestEventReward(EventID event, const RewardLine& reward, int wins);

    void AddAIOpponentProfileID(EventID event, int profile);
    bool HasPlayedAIOpponentProfileID(EventID event, int profile) const;

private:
    int Count(EventID event, int UserSpecialEventsData::*counter) const;
    /// None, with a line in the log, when the event wasn't started.
    UserSpecialEventsData* Started(EventID event) const;
    void Changed(EventID event);
};
