// The testers' options for special events.

#include "game/battle/match/GameController.h"
#include "game/core/testers/Option.h"
#include "game/core/utilities/NbRandom.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/events/special/screens/DraftController.h"
#include "game/events/special/screens/LiveOpsDebugOverlay.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/EventFields.h"
#include "game/ui/notices/ToasterManager.h"

namespace {

// Changed through the option of the same purpose below and read at each export, so a new value
// counts from the next one.
int scheduleExportDays = 365;
EventID testedEvent = EventID::Draft;

void ExportEventSchedule() {
    LiveOpsDebugOverlay::ExportSchedule(scheduleExportDays);
    ToasterManager::Toast(LocText::Final(fmt::format("Schedule exported to clipboard ({} days)", scheduleExportDays)));
}

// Counts a match without playing it, by reporting its start and its end in direct succession. That
// needs a run which has started and isn't finished, so otherwise the tester is told to begin one.
void CountTestedMatch(bool isWon) {
    UserData& player = *UserData::Instance();
    if (!player.HasStartedEvent(testedEvent) || player.HasFinishedEvent(testedEvent))
        return ToasterManager::Toast(
            LocText::Final(fmt::format("Begin {} Event to Test", engine::NameOf(testedEvent))));
    player.OnSpecialEventGameStart(testedEvent);
    player.OnSpecialEventGameOver(testedEvent, isWon);
}

int testedPreset = 0;

/// Deals the preset `testedPreset` to the tested run.
void ChangePresetRoster() {
    // Does nothing if no event is found for the tested type.
    if (const auto event = SpecialEventsDataHandler::EventOfRun(testedEvent))
        EventRun(*event).PlayEventWithPresetRoster(testedPreset);
}

/// Gives the tested run the deck of the last match.
void TakeSavedMatchup() {
    // The deck is empty as long as no match has filled it, and then the run keeps the one it has.
    const auto event = SpecialEventsDataHandler::EventOfRun(testedEvent);
    if (event && !GameController::match.player.deck.empty())
        UserData::Instance()->SetSpecialEventPlayerRoster(
            testedEvent, DraftController::GetSaveMatchupFormat(GameController::match.player.deck), std::vector<bool>());
}

// Walks the event types as numbers from 0 to `MultiDeck`, so it relies on an enumeration without
// gaps in which that one is last. A type added after it would keep its run. Each step also sends
// the change signal, which makes the cards of that type refresh.
void ResetAllSpecialEvents() {
    UserData& player = *UserData::Instance();
    player.userDataInfo.events.userSpecialEventsHistory.clear();
    for (int type = 0; type <= static_cast<int>(EventID::MultiDeck); ++type) {
        player.FinishSpecialEvent(static_cast<EventID>(type), true);
        UserData::OnSpecialEventDataChange(type);
    }
    // Saved after the loop, so that the record holds the cleared history and all the ended runs.
    player.SaveUserData(true);
}

constexpr const char* eventsCategory = "Special Events";
// The actions work on `UserData::Instance()`, so they are tied to the record having loaded. The
// options only set plain variables and do without this.
const testers::Details withRecord{.needs = &UserData::FinishedLoading};

const testers::Option specialEventOptions[] = {
    {eventsCategory, "ScheduleExportDays", &scheduleExportDays, {.step = 30}},
    {eventsCategory, "LiveOpsDebugOverlay", &LiveOpsDebugOverlay::ShowDebugOverlay},
    {eventsCategory, "SpecialEventID", &testedEvent, {.announced = "specialEventID"}},
    {eventsCategory, "PresetRoster", &testedPreset, {.min = -1}},
};

// `UpdateEventProgress` draws the result: with numbers spread evenly from 0 to 1, about 9 of 10
// matches are won.
const testers::Action specialEventActions[] = {
    {eventsCategory, "ExportSchedule", &ExportEventSchedule, withRecord},
    {eventsCategory, "SpecialEventWin", [] { CountTestedMatch(true); }, withRecord},
    {eventsCategory, "SpecialEventLose", [] { CountTestedMatch(false); }, withRecord},
    {eventsCategory, "UpdateEventProgress", [] { CountTestedMatch(NbRandom::NextFloat() > 0.1f); }, withRecord},
    {eventsCategory, "ChangePresetRoster", &ChangePresetRoster, withRecord},
    {eventsCategory, "TakeSavedMatchup", &TakeSavedMatchup, withRecord},
    {eventsCategory, "ResetAllSpecialEvents", &ResetAllSpecialEvents, withRecord},
};

} // namespace
