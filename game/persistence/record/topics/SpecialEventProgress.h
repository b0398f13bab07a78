#pragma once

#include "game/core/Enums.h"
#include "game/persistence/record/RecordTopic.h"
#include "game/persistence/record/fields/SpecialEventRecords.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

struct RewardLine;

/// What the record needs to know about an event that starts.
struct SpecialEventStart {
    EventID eventType = EventID::NoEvent;
    std::string uniqueID;
    int maxWins = 0, maxLoses = 0, totalMatches = 0;
    int eventGraphicIndex = 0;
};

/// The player's runs through special events. Each kind of event can have a current run and a suspended one.
class SpecialEventProgress : RecordTopic {
public:
    explicit SpecialEventProgress(UserData& user) : RecordTopic(user) {}

    /// Returns the progress, or nullptr if the player hasn't started the event.
    const UserSpecialEventsData* SpecialEvent(EventID event) const;
    bool HasStartedEvent(EventID event) const { return SpecialEvent(event) != nullptr; }
    bool HasStartedEvent(const std::string& uniqueId) const;
    bool HasFinishedEvent(EventID event) const;
    // These describe the current run, and return -1 if there is none.
    int SpecialEventWins(EventID event) const { return Count(event, &UserSpecialEventsData::totalWin); }
    int SpecialEventLoses(EventID event) const { return Count(event, &UserSpecialEventsData::totalLose); }
    int SpecialEventMaxWins(EventID event) const { return Count(event, &UserSpecialEventsData::maxWins); }
    int SpecialEventMaxLoses(EventID event) const { return Count(event, &UserSpecialEventsData::maxLoses); }
    int SpecialEventRetries(EventID event) const { return Count(event, &UserSpecialEventsData::totalRetry); }
    /// Returns the instance of the event that the run belongs to, or an empty string if there is no run.
    std::string SpecialEventUniqueID(EventID event) const;
    /// Returns how often each instance of an event was started.
    const std::map<std::string, int>& UserSpecialEventsHistory() const;

    void OnNewSpecialEventStarted(const SpecialEventStart& start);
    /// Counts the match as lost until it is won, so that leaving it has no advantage.
    void OnSpecialEventGameStart(EventID event);
    void OnSpecialEventGameOver(EventID event, bool won);
    void RetireFromSpecialEvent(EventID event);
    void RetrySpecialEvent(EventID event);
    /// Deletes the progress of a finished event or, with `force`, of any event.
    void FinishSpecialEvent(EventID event, bool force = false);
    /// Ends a run, and keeps it in case the clock was wrong. It replaces the last suspended run of its kind.
    void SuspendSpecialEvent(EventID event);
    /// Restores the suspended run if it belongs to the instance of the event that is live.
    void ResumeSpecialEvent(EventID event, const std::string& liveUniqueId);
    /// Suspends the run if it belongs to another instance of the event than the live one.
    void CheckSpecialEventUniqueID(EventID event, const std::string& liveUniqueId);

    void SetSpecialEventPlayerRoster(EventID event, std::vector<RosterCard> roster, bool isBackup = false);
    /// Sets the roster and, for each of its cards, whether the event prescribes the card.
    void SetSpecialEventPlayerRoster(EventID event, std::vector<RosterCard> roster, std::vector<bool> featured);
    /// Returns nothing if the player hasn't started the event.
    std::optional<std::vector<RosterCard>> GetSpecialEventPlayerRoster(EventID event) const;
    bool GetIsPlayerEventLocked(EventID event, int card) const;
    static inline bool IsBackupRoster = false; ///< Whether the last stored roster was a backup.

    bool HasReceivedSpecialEventReward(EventID event, int wins) const;
    bool RequestEventReward(EventID event, const RewardLine& reward, int wins);

    void AddAIOpponentProfileID(EventID event, int profile);
    bool HasPlayedAIOpponentProfileID(EventID event, int profile) const;

private:
    int Count(EventID event, int UserSpecialEventsData::*counter) const;
    /// If the event wasn't started, logs that and returns nullptr.
    UserSpecialEventsData* Started(EventID event) const;
    void Changed(EventID event);
};
