/*
 * Fills the events page with a card for each listed event and for the active point event, and
 * keeps it in line with the clock. Every second `FollowClock` sums up the schedule in a text, and
 * only if this differs from the last one are all entries destroyed and built again below their
 * banners. The ticket count and the badges follow signals of their own. When the page starts after
 * a special event match, it scrolls to that event's card.
 */
#include "game/events/special/screens/SpecialEventsPageController.h"

#include "engine/scene/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutQueue.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/battle/match/GameController.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/Calendar.h"
#include "game/events/points/PointEventInfoHandler.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/events/special/screens/SpecialEventDisplay.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/kit/Parts.h"

namespace {

const engine::Registered<SpecialEventsPageController> registeredSpecialEventsPageController;

int CountWaitingRunRewards() {
    return static_cast<int>(
        std::ranges::count_if(SpecialEventsDataHandler::Listed(),
                              [](const SpecialEventInfo& event) { return EventRun(event).IsRewardWaiting(); }));
}

// Each badge has a function that gives its count, followed by the signals that can change it. A
// new cause for a change needs its signal here too, or the badge would go stale.
const BadgeSource ticketsAreHeld(
    NotifyOption::Events, BadgeKind::News, [] { return UserData::Instance()->EventTickets(); },
    UserData::OnEventTicketChange);
const BadgeSource runRewardsWait(NotifyOption::Events, BadgeKind::Claim, &CountWaitingRunRewards,
                                 UserData::OnSpecialEventDataChange, Calendar::onNewDay);

/// Returns a text that changes whenever an event appears, begins or ends.
std::string CurrentSchedule() {
    // Joins the ids with a sign for active or not. If "A" is running and "B" is yet to come, the
    // text is "A+B-", and it turns into "A+B+" when "B" begins.
    std::string schedule;
    for (const SpecialEventInfo& event : SpecialEventsDataHandler::Listed())
        schedule += event.uniqueID + (event.IsActive(NbGameManager::GetUtcNowTicks()) ? "+" : "-");
    if (const auto points = PointEventInfoHandler::Active()) schedule += points->Info().eventName;
    return schedule;
}

} // namespace

void SpecialEventsPageController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("list", list)("tickets", tickets)("empty", empty)("persistentBanner", persistentBanner);
    f("limitedTimeBanner", limitedTimeBanner)("upcomingBanner", upcomingBanner);
}

void SpecialEventsPageController::OnStart() {
    // Everything below reads the player's record, so without it the page neither fills itself nor
    // subscribes.
    if (!UserData::FinishedLoading()) return;
    UserData::Instance()->CheckCurrentArena();
    // Builds the entries, so it has to run before the scrolling, which searches them.
    FollowClock();
    DisplayTicketCount();
    ScrollToLastEvent();
    Calendar::onSecond.Subscribe(this, &SpecialEventsPageController::FollowClock);
    UserData::OnEventTicketChange.Subscribe(this, [this](bool) { DisplayTicketCount(); });
}

void SpecialEventsPageController::FollowClock() {
    // Stores the new text and compares the old one in a single step. In most seconds nothing has
    // changed, and the cards with their state are left alone.
    if (const std::string schedule = CurrentSchedule(); std::exchange(shownSchedule, schedule) == schedule) return;
    // The member is emptied before the old entries are destroyed, so the new ones are collected in
    // a fresh list.
    for (const auto& entry : std::exchange(entries, {})) engine::Destroy(entry);
    // All banners start hidden, and `AddUnder` shows those that get an entry, so no heading stands
    // above nothing.
    for (const auto& banner : {persistentBanner, limitedTimeBanner, upcomingBanner}) banner->SetActive(false);
    PopulateSpecialEvents();
    PopulatePointEvents();
    empty->SetActive(entries.empty());
}

engine::SceneObject& SpecialEventsPageController::AddUnder(engine::SceneObject& banner, const std::string& layout) {
    banner.SetActive(true);
    engine::SceneObject& entry = *engine::Instantiate(engine::Layout::Template(layout), banner.Parent());
    // Each entry goes directly below the banner, above those added earlier: adding A and then B
    // gives banner, B, A. The point event is added last and so comes first among the limited ones.
    entry.SetSiblingIndex(banner.SiblingIndex() + 1);
    entries.emplace_back(&entry);
    return entry;
}

void SpecialEventsPageController::PopulateSpecialEvents() {
    // Comes before the cards, since they read the runs as soon as they are set up.
    SpecialEventsDataHandler::AlignRuns();
    for (const SpecialEventInfo& event : SpecialEventsDataHandler::Listed()) {
        engine::SceneObject& banner = !event.timeRestricted                             ? *persistentBanner
                                      : event.IsActive(NbGameManager::GetUtcNowTicks()) ? *limitedTimeBanner
                                                                                        : *upcomingBanner;
        engine::SceneObject& card = AddUnder(banner, "events/EventCard");
        card.name = EventIdString(event.eventTypeID) + "Event";
        card.GetComponent<SpecialEventDisplay>()->SetEventDisplay(event);
    }
}

void SpecialEventsPageController::PopulatePointEvents() {
    if (const auto event = PointEventInfoHandler::Active())
        AddUnder(*limitedTimeBanner, event->LayoutOf("EventButtonPrefab", "events/PointEventCard")).name =
            "PointEventCard";
}

void SpecialEventsPageController::DisplayTicketCount() {
    Parts(*tickets).Text("Count", LocText::Final(fmt::format("{} {} <sprite=12>", LocText("EventTicketsCount").Get(),
                                                             UserData::Instance()->EventTickets())));
}

void SpecialEventsPageController::ScrollToLastEvent() {
    if (!GameController::IsSpecialEventGame()) return;
    for (const auto& entry : entries) {
        // The list also holds the point event's entry, which may have no such component, hence the
        // check for null.
        const auto* card = entry->GetComponent<SpecialEventDisplay>();
        if (card != nullptr && card->Run().Type() == GameController::match.eventId) return ScrollTo(*entry);
    }
}

void SpecialEventsPageController::ScrollTo(engine::SceneObject& entry) {
    // Entries that were just added or have changed size get their final places only by a layout
    // pass, and the measurements below need those places.
    engine::LayoutQueue::ArrangeNow(*object);
    const engine::RectTransform& content = *list->content;
    const float middle = content.ScreenToLocal(engine::RectTransform::Of(entry).ScreenRect().Center()).y;
    // The distance from the content's bottom to the view's lower edge that puts the entry in the
    // middle. With the entry's centre 2000 above the bottom and a view 1000 high, it is 1500, and
    // a scrollable length of 2000 makes that 0.75. An entry near an end would give a value outside
    // 0 to 1, so it is clamped. If everything fits, the length isn't positive, and the division is
    // skipped.
    const float fromBottom = middle - content.LocalRect().min.y - list->Viewport().Height() / 2;
    if (const float length = list->ScrollableLength().y; length > 0)
        list->SetNormalizedPosition(1, std::clamp(fromBottom / length, 0.0f, 1.0f));
}
