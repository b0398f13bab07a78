/*
 * Keeps the player's runs through special events: for each kind of event a current run and, beside
 * it, one that is put away. Current runs sit in a map keyed by event kind, which `EventRunsOf`
 * hands out with its placeholder in place. A run is started, counts its matches, and is then
 * either erased or moved to the second map, from where it returns if its instance is live again.
 * Changes look up the run with `Started`, which logs a miss, while plain queries use
 * `SpecialEvent`, which stays silent. `Changed` saves before it tells listeners.
 */
#include "game/persistence/record/topics/SpecialEventProgress.h"

#include "engine/core/Log.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/EventFields.h"

// Key of an entry that isn't a run. Code that walks through the whole map has to skip it.
static constexpr int placeholderRun = -1;

/// Adds a placeholder to the map if it is missing. If the map was empty, raises `OnSpecialEventsReset`, which analytics
/// report.
static std::map<int, UserSpecialEventsData>& EventRunsOf(UserDataInfo& record) {
    auto& runs = record.events.userSpecialEventsData;
    // The placeholder keeps the map from becoming empty when the last run is finished. An empty
    // map therefore means that the data is new or was lost, and finishing a run isn't mistaken for
    // a reset.
    if (runs.contains(placeholderRun)) return runs;
    // Must be read before the next line, which makes the map non-empty.
    const bool wasMissing = runs.empty();
    runs[placeholderRun].eventID = -999;
    if (wasMissing) UserData::OnSpecialEventsReset(record.events.userSpecialEventsHistory);
    return runs;
}

// The pointer leads into the map, so it is valid only until the run is erased or suspended.
const UserSpecialEventsData* SpecialEventProgress::SpecialEvent(EventID event) const {
    if (static_cast<int>(event) == placeholderRun) return nullptr;
    const auto found = EventRunsOf(Info()).find(static_cast<int>(event));
    return found == EventRunsOf(Info()).end() ? nullptr : &found->second;
}

UserSpecialEventsData* SpecialEventProgress::Started(EventID event) const {
    const auto found = EventRunsOf(Info()).find(static_cast<int>(event));
    if (found != EventRunsOf(Info()).end()) return &found->second;
    engine::Log::Info("This event is not registered : {}", static_cast<int>(event));
    return nullptr;
}

void SpecialEventProgress::Changed(EventID event) {
    Save();
    UserData::OnSpecialEventDataChange(static_cast<int>(event));
}

// The map is keyed by kind of event, so finding an instance takes a search through all current
// runs. Suspended runs aren't searched.
bool SpecialEventProgress::HasStartedEvent(const std::string& uniqueId) const {
    const auto& all = EventRunsOf(Info());
    return std::any_of(all.begin(), all.end(), [&](const auto& each) {
        return each.first != placeholderRun && each.second.lastUniqueID == uniqueId;
    });
}

// A run ends through wins, losses or retirement, whichever comes first. A match counts as lost
// while it is played: with `maxLoses` 3 and 2 losses, starting a match already makes this true,
// and winning it makes it false again unless the wins have reached their limit.
bool SpecialEventProgress::HasFinishedEvent(EventID event) const {
    const UserSpecialEventsData* progress = SpecialEvent(event);
    return progress != nullptr &&
           (progress->totalWin >= progress->maxWins || progress->totalLose >= progress->maxLoses || progress->retired);
}

// The member pointer picks the counter, so the getters in the header share one null check. -1
// tells "no run" apart from a real count of 0.
int SpecialEventProgress::Count(EventID event, int UserSpecialEventsData::*counter) const {
    const UserSpecialEventsData* progress = SpecialEvent(event);
    return progress == nullptr ? -1 : progress->*counter;
}

std::string SpecialEventProgress::SpecialEventUniqueID(EventID event) const {
    const UserSpecialEventsData* progress = SpecialEvent(event);
    return progress == nullptr ? std::string() : progress->lastUniqueID;
}

const std::map<std::string, int>& SpecialEventProgress::UserSpecialEventsHistory() const {
    return Info().events.userSpecialEventsHistory;
}

// ---------------------------------------------------------------- a run

void SpecialEventProgress::OnNewSpecialEventStarted(const SpecialEventStart& start) {
    // `try_emplace` leaves an existing run untouched, even if it belongs to another instance. A
    // run of the same kind must be finished or suspended before a new one can start.
    const auto [entry, isNew] = EventRunsOf(Info()).try_emplace(static_cast<int>(start.eventType));
    if (!isNew) {
        engine::Log::Info("This event is already started : {}", start.uniqueID);
        return;
    }
    UserSpecialEventsData& progress = entry->second;
    progress.eventID = static_cast<int>(start.eventType);
    progress.lastUniqueID = start.uniqueID;
    progress.maxWins = start.maxWins;
    progress.maxLoses = start.maxLoses;
    progress.totalMatches = start.totalMatches;
    // Despite its name, this field holds the index of the graphic. The instance is identified by
    // `lastUniqueID`.
    progress.uniqueEventID = start.eventGraphicIndex;
    // Counted only for a run that really starts. Resuming a suspended run doesn't count again.
    ++Info().events.userSpecialEventsHistory[start.uniqueID];
    Changed(start.eventType);
}

// Saves directly instead of through `Changed`, so `OnSpecialEventDataChange` isn't raised until
// the match is over.
void SpecialEventProgress::OnSpecialEventGameStart(EventID event) {
    UserSpecialEventsData* progress = Started(event);
    if (progress == nullptr) return;
    ++progress->totalLose;
    Save();
    FileSave::RequestUploadOfAll();
}

void SpecialEventProgress::OnSpecialEventGameOver(EventID event, bool won) {
    UserSpecialEventsData* progress = Started(event);
    if (progress == nullptr) return;
    if (won) {
        // Takes back the loss that was counted at the start, so each win needs an earlier
        // `OnSpecialEventGameStart`. From 2 wins and 1 loss, the start gives 2 and 2. A victory
        // then gives 3 and 1, and a defeat leaves 2 and 2.
        --progress->totalLose;
        ++progress->totalWin;
    }
    Changed(event);
}

void SpecialEventProgress::RetireFromSpecialEvent(EventID event) {
    UserSpecialEventsData* progress = Started(event);
    if (progress == nullptr) return;
    progress->retired = true;
    Changed(event);
}

// Wins, roster and claimed rewards are kept. A run that ended because it reached `maxWins`
// therefore still counts as finished afterwards.
void SpecialEventProgress::RetrySpecialEvent(EventID event) {
    UserSpecialEventsData* progress = Started(event);
    if (progress == nullptr) return;
    progress->retired = false;
    progress->totalLose = 0;
    ++progress->totalRetry;
    Changed(event);
}

// Only the current run is erased. A suspended run of the same kind and the history stay.
void SpecialEventProgress::FinishSpecialEvent(EventID event, bool force) {
    if (!force && !HasFinishedEvent(event)) return;
    EventRunsOf(Info()).erase(static_cast<int>(event));
    Save();
}

void SpecialEventProgress::SuspendSpecialEvent(EventID event) {
    const auto run = EventRunsOf(Info()).extract(static_cast<int>(event));
    // Without a current run the extracted node is empty. The check then keeps the older suspended
    // run from being replaced by nothing.
    if (run) Info().events.putAwayRuns[run.key()] = run.mapped();
    Save();
}

void SpecialEventProgress::ResumeSpecialEvent(EventID event, const std::string& liveUniqueId) {
    auto& suspended = Info().events.putAwayRuns;
    const auto found = suspended.find(static_cast<int>(event));
    if (found == suspended.end() || found->second.lastUniqueID != liveUniqueId) return;
    // A copy is needed because the entry is erased next, and its place may be taken by the current
    // run. The two runs thus swap: with A current and B suspended, B ends up current and A
    // suspended.
    const UserSpecialEventsData run = found->second;
    suspended.erase(found);
    SuspendSpecialEvent(event);
    EventRunsOf(Info())[static_cast<int>(event)] = run;
    Changed(event);
}

void SpecialEventProgress::CheckSpecialEventUniqueID(EventID event, const std::string& liveUniqueId) {
    const UserSpecialEventsData* progress = SpecialEvent(event);
    if (progress == nullptr || liveUniqueId.empty() || progress->lastUniqueID == liveUniqueId) return;
    // Raised before the run is suspended, because `progress` points into the entry that suspending
    // removes.
    UserData::OnSpecialEventReplaced(event, progress->lastUniqueID, liveUniqueId);
    SuspendSpecialEvent(event);
}

// ---------------------------------------------------------------- rosters, rewards, opponents

void SpecialEventProgress::SetSpecialEventPlayerRoster(EventID event, std::vector<RosterCard> roster, bool isBackup) {
    UserSpecialEventsData* progress = Started(event);
    if (progress == nullptr) return;
    IsBackupRoster = isBackup;
    progress->playerRosterAndLevel = std::move(roster);
    Changed(event);
}

void SpecialEventProgress::SetSpecialEventPlayerRoster(EventID event, std::vector<RosterCard> roster,
                                                       std::vector<bool> featured) {
    // The flags are stored first, so the one change event raised by the call below covers both the
    // flags and the roster.
    if (UserSpecialEventsData* progress = Started(event)) progress->rosterFeaturedStatus = std::move(featured);
    SetSpecialEventPlayerRoster(event, std::move(roster));
}

std::optional<std::vector<RosterCard>> SpecialEventProgress::GetSpecialEventPlayerRoster(EventID event) const {
    const UserSpecialEventsData* progress = Started(event);
    return progress == nullptr ? std::nullopt : std::optional(progress->playerRosterAndLevel);
}

bool SpecialEventProgress::GetIsPlayerEventLocked(EventID event, int card) const {
    const UserSpecialEventsData* progress = SpecialEvent(event);
    if (progress == nullptr) return false;
    const auto& roster = progress->playerRosterAndLevel;
    const auto& featured = progress->rosterFeaturedStatus;
    // Flags belong to cards by position. Stopping at the shorter list means that a card without a
    // flag counts as not locked.
    for (std::size_t i = 0; i < std::min(roster.size(), featured.size()); ++i)
        if (roster[i].card == card) return featured[i];
    return false;
}

bool SpecialEventProgress::HasReceivedSpecialEventReward(EventID event, int wins) const {
    const UserSpecialEventsData* progress = SpecialEvent(event);
    return progress != nullptr && Contains(progress->rewardProgress, wins);
}

bool SpecialEventProgress::RequestEventReward(EventID event, const RewardLine& reward, int wins) {
    UserSpecialEventsData* progress = Started(event);
    // Checked before claiming, because the claim is recorded in the run's own `rewardProgress`.
    if (progress == nullptr) return false; // the claim couldn't be stored
    // Every kind other than Feature and Mirror is booked as Draft.
    const RewardSource source = event == EventID::Feature  ? RewardSource::Feature
                                : event == EventID::Mirror ? RewardSource::Mirror
                                                           : RewardSource::Draft;
    if (!user.Claim(progress->rewardProgress, wins, reward, source, static_cast<int>(event))) return false;
    Changed(event);
    return true;
}

void SpecialEventProgress::AddAIOpponentProfileID(EventID event, int profile) {
    UserSpecialEventsData* progress = Started(event);
    // A profile that is already listed causes neither a save nor an event.
    if (progress == nullptr || Contains(progress->aiOpponentProfileID, profile)) return;
    progress->aiOpponentProfileID.push_back(profile);
    Changed(event);
}

bool SpecialEventProgress::HasPlayedAIOpponentProfileID(EventID event, int profile) const {
    const UserSpecialEventsData* progress = SpecialEvent(event);
    return progress != nullptr && Contains(progress->aiOpponentProfileID, profile);
}
