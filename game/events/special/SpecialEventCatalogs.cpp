/*
 * Provides the catalogs of events and rewards, and turns the events as written into those that can
 * be played in a given year. InYear works on a copy of each event: it applies the template,
 * settles the type, looks for faults and moves the dates. An event with a fault is reported and
 * left out, so code that uses the result can rely on valid prices, win limits and rewards.
 */
#include "game/events/special/SpecialEventCatalogs.h"

#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"
#include "game/core/bundles/Catalog.h"
#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/EventRoster.h"
#include "game/events/special/LiveOpsTemplateCatalog.h"
#include "game/goods/RewardKind.h"

void SpecialEventsInfo::Describe(engine::Fields& f) { f("specialEventInfos", specialEventInfos); }

void EventRewardInfo::Describe(engine::Fields& f) {
    RewardLine::Describe(f);
    f("trophy", trophy);
}

void EventRewardCatalogArray::EventRewardCatalog::Describe(engine::Fields& f) {
    f("eventId", eventId)("rewards", rewards);
}

void EventRewardCatalogArray::Describe(engine::Fields& f) { f("eventRewardCatalogs", eventRewardCatalogs); }

static Catalog<SpecialEventsInfo> specialEventCatalog("specialevent/SpecialEventsData",
                                                      &AssetManager::LoadSpecialEventsData);
static Catalog<EventRewardCatalogArray> specialEventRewardCatalog("specialevent/SpecialEventRewards",
                                                                  &AssetManager::LoadSpecialEventRewardsData);

const SpecialEventsInfo& SpecialEventsInfo::Current() { return specialEventCatalog.Get(); }
const EventRewardCatalogArray& EventRewardCatalogArray::Current() { return specialEventRewardCatalog.Get(); }

// Returns a copy of the rewards. If two catalogs have the same type, the first one counts.
std::vector<EventRewardInfo> EventRewardCatalogArray::RoadOf(EventID type) const {
    const auto found = std::ranges::find(eventRewardCatalogs, static_cast<int>(type), &EventRewardCatalog::eventId);
    return found != eventRewardCatalogs.end() ? found->rewards : std::vector<EventRewardInfo>();
}

/// Parses the name or number of an event's type.
static std::optional<EventID> ParseEventType(const std::string& text) {
    // MultiDeck is the upper limit, so a type with a higher number would not be recognised.
    // Numbers must be written plainly: "3" matches, but "03" doesn't.
    for (int number = 1; number <= static_cast<int>(EventID::MultiDeck); ++number)
        if (const auto type = static_cast<EventID>(number);
            text == EventIdString(type) || text == std::to_string(number))
            return type;
    return std::nullopt;
}

/// Returns why the event can't take place, or nullptr. Players must not pay for a run without matches or rewards.
static const char* FaultOf(const SpecialEventInfo& event) {
    // Returns the first fault found, so an event with several is reported with only one. The
    // results are string literals, which stay valid after the event is gone.
    if (EventIdString(event.eventTypeID).empty()) return "it has no type";
    if (event.maxWins < 1 || event.maxLoses < 1) return "its number of wins or losses is below 1";
    if (std::min({event.eventCostGems, event.eventCostTickets, event.retryEventCostGems}) < 0)
        return "a price is below zero";
    const auto road = EventRewardCatalogArray::Current().RoadOf(event.eventTypeID);
    // Needs its own check, because all_of accepts an empty road.
    if (road.empty()) return "its type has no rewards";
    if (!std::ranges::all_of(road, &RewardKind::CanGive)) return "a reward can't be given";
    // A draft has no dealt deck to check, so what counts is whether there are cards to draft.
    if (event.eventTypeID == EventID::Draft)
        return DraftPickGenerator::CanDraft() ? nullptr : "there is nothing to draft";
    return EventRoster::CanBeDealt(event) ? nullptr : "a dealt deck isn't five different known cards";
}

std::vector<SpecialEventInfo> SpecialEventsInfo::InYear(int year, CatalogCheck& faults) const {
    std::vector<SpecialEventInfo> events;
    // Copies the event, so the catalog stays as written and a later call for another year starts
    // from the original dates and id.
    for (SpecialEventInfo event : specialEventInfos) {
        // Must come before the type is parsed, because the template replaces the eventType text.
        // If that text can't be parsed, the event keeps its own eventTypeID.
        if (!event.templateId.empty()) LiveOpsTemplateCatalog::Current().ApplyTemplate(event);
        event.eventTypeID = ParseEventType(event.eventType).value_or(event.eventTypeID);
        const char* fault = FaultOf(event);
        try {
            if (event.repeatYearly && event.timeRestricted && event.startTime > 0 && event.endTime > 0)
                event.ApplyYearlyRepeat(year);
        } catch (const std::out_of_range&) {
            // Replaces a fault found earlier. The dates may be only partly moved at this point,
            // which does no harm because an event with a fault is dropped.
            fault = "its dates don't exist";
        }
        if (fault == nullptr) events.push_back(std::move(event));
        else faults.That(false, "the event '{}' is left out: {}", event.uniqueID, fault);
    }
    return events;
}
