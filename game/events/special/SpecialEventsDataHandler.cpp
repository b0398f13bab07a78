/*
 * Decides which special events exist, which of them the page shows, and which of the player's runs
 * may go on. AllEvents keeps one shared list, Listed filters it by the current time through
 * ListedAt, and the lookups by run and by cassette start from that result. AlignRuns brings the
 * player's record into line with it.
 */
#include "game/events/special/SpecialEventsDataHandler.h"

#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/EventRun.h"
#include "game/events/special/LiveOpsTemplateCatalog.h"
#include "game/events/special/SpecialEventCatalogs.h"
#include "game/persistence/record/UserData.h"

const std::vector<SpecialEventInfo>& SpecialEventsDataHandler::AllEvents() {
    // The year and the addresses of the catalogs. A newer catalog has a different address.
    using Sources = std::pair<int, std::array<const void*, 4>>;
    static Sources builtFrom;
    // The returned reference is to this list itself, so a call that rebuilds it invalidates
    // references to its elements.
    static std::vector<SpecialEventInfo> events;
    if (!Inventory::FinishedLoading()) return events;

    const Sources sources{NbGameManager::GetUtcNow().Year(),
                          {&SpecialEventsInfo::Current(), &EventRewardCatalogArray::Current(),
                           &LiveOpsTemplateCatalog::Current(), &DraftsData::Current()}};
    // Also stores the new sources. The initial value has the year 0, which matches no real date,
    // so the first call that gets this far builds the list.
    if (std::exchange(builtFrom, sources) == sources) return events;
    CatalogCheck faults;
    events = SpecialEventsInfo::Current().InYear(sources.first, faults);
    for (const std::string& fault : faults.mistakes) engine::Log::Warning("Special events: {}", fault);
    return events;
}

/// Returns a rank. Events with a lower rank are more relevant.
static std::pair<int, std::int64_t> RelevanceOf(const SpecialEventInfo& event, std::int64_t now) {
    // Pairs compare by their first number, then by the second. If now is 100, an event that starts
    // at 130 gives {2, 30} and beats one that ended at 90, which gives {3, 10}.
    if (!event.timeRestricted) return {0, 0};
    if (now < event.startTime) return {2, event.startTime - now};
    if (now < event.endTime) return {1, 0};
    return {3, now - event.endTime};
}

std::vector<SpecialEventInfo> SpecialEventsDataHandler::ListedAt(const std::vector<SpecialEventInfo>& events,
                                                                 std::int64_t now) {
    std::map<int, const SpecialEventInfo*> holders;
    for (const SpecialEventInfo& event : events) {
        const SpecialEventInfo*& holder = holders[event.eventGraphicIndex];
        // On a tie the earlier event keeps the slot.
        if (holder == nullptr || RelevanceOf(event, now) < RelevanceOf(*holder, now)) holder = &event;
    }
    std::vector<SpecialEventInfo> listed;
    // IsListed is asked only of a slot's holder: if that event isn't listed, the slot stays empty.
    // The second pass over `events` keeps their order, which the map loses.
    for (const SpecialEventInfo& event : events)
        if (holders[event.eventGraphicIndex] == &event && event.IsListed(now)) listed.push_back(event);
    return listed;
}

std::vector<SpecialEventInfo> SpecialEventsDataHandler::Listed() {
    return ListedAt(AllEvents(), NbGameManager::GetUtcNowTicks());
}

std::optional<SpecialEventInfo> SpecialEventsDataHandler::EventOfRun(EventID type) {
    for (const SpecialEventInfo& event : Listed())
        if (event.eventTypeID == type && EventRun(event).Exists()) return event;
    return std::nullopt;
}

void SpecialEventsDataHandler::AlignRuns() {
    UserData& player = *UserData::Instance();
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    const std::vector<SpecialEventInfo> listed = Listed();
    // Resuming comes before the second loop, so that a run resumed here can be found there.
    // EventOfRun goes by type: while another listed event of the same type holds the run, this one
    // neither resumes nor checks anything.
    for (const SpecialEventInfo& event : listed) {
        if (!event.IsActive(now)) continue;
        LiveOpsTemplateCatalog::MigrateLegacyUniqueID(event);
        if (!EventOfRun(event.eventTypeID) && player.Arena() >= event.arenaUnlock)
            player.ResumeSpecialEvent(event.eventTypeID, event.uniqueID);
    }
    for (const SpecialEventInfo& event : listed) {
        const EventRun run(event);
        if (!EventOfRun(event.eventTypeID)) player.CheckSpecialEventUniqueID(event.eventTypeID, event.uniqueID);
        else if (run.Exists() && run.IsLocked() && event.startTime < now) player.SuspendSpecialEvent(event.eventTypeID);
    }
}

std::string SpecialEventsDataHandler::GetActiveCassettePath() {
    for (const SpecialEventInfo& event : Listed())
        if (!event.cassettePath.empty() && event.IsActive(NbGameManager::GetUtcNowTicks())) return event.cassettePath;
    return {};
}

engine::Picture SpecialEventsDataHandler::PictureOf(const SpecialEventInfo& event) {
    if (event.eventGraphicIndex >= 1)
        return AssetManager::LoadSprite(BundleType::SpecialEvent,
                                        fmt::format("EventImage_{}", event.eventGraphicIndex));
    engine::Log::Warning("No graphic index set for {}", event.EventName());
    return {};
}
