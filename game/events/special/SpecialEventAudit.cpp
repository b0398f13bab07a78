// The checks that the build runs on the shipped events.

#include "engine/core/DateTime.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/EventRoster.h"
#include "game/events/special/SpecialEventCatalogs.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/progression/chests/Chests.h"

namespace {

// Applies to each number of wins, separately for the event's slot and for its whole type.
constexpr int minOpponents = 4;

void AuditDays(const std::vector<SpecialEventInfo>& events, int year, CatalogCheck& check) {
    // Tests one moment per day, the one that the date alone gives. An event that starts later that
    // day is not active until the next test.
    for (auto day = engine::DateTime::Of(year, 1, 1); day.Year() == year; day = day.AddDays(1)) {
        std::set<EventID> types;
        bool hasWeekly = false;
        for (const SpecialEventInfo& event : SpecialEventsDataHandler::ListedAt(events, day.ticks)) {
            hasWeekly |= event.timeRestricted && event.IsActive(day.ticks);
            // Two listed events of one type would compete for the same place, because the player's
            // record is looked up by type.
            check.That(types.insert(event.eventTypeID).second, "two {} events are listed on {}",
                       EventIdString(event.eventTypeID), day.Format("%F"));
        }
        // A preview is not enough: the event must have dates and be active at that moment.
        check.That(hasWeekly, "there is no weekly event on {}", day.Format("%F"));
    }
}

void AuditOpponents(const SpecialEventInfo& event, CatalogCheck& check) {
    // Slot -1 has the opponents for the whole type of event.
    for (const int slot : {event.eventGraphicIndex, -1}) {
        const auto loadouts = DraftPickGenerator::GetEventLoadouts(event.eventTypeID, slot);
        for (const TrophyMatchmakingLoadout& loadout : loadouts)
            check.That(EventRoster::IsDeck(loadout.cardID) && loadout.aiGoal.size() == loadout.cardID.size(),
                       "opponent {} of '{}' needs five different known cards with goals", loadout.Id, event.eventName);
        // Stops before maxWins, because a run with that many wins is won and needs no further
        // opponent. With 12 wins, this checks 0 to 11.
        for (int wins = 0; wins < event.maxWins; ++wins) {
            const auto holds = [wins](const TrophyMatchmakingLoadout& loadout) { return loadout.Holds(wins); };
            check.That(std::ranges::count_if(loadouts, holds) >= minOpponents, "'{}' lacks opponents at {} wins",
                       event.eventName, wins);
            // In this type, each preset needs an opponent with the same cards in the same order,
            // available at this number of wins.
            if (event.eventTypeID != EventID::Mirror) continue;
            for (const SpecialEventRosterIds& deck : event.eventRosters)
                check.That(
                    std::ranges::any_of(loadouts, [&](auto& each) { return holds(each) && each.cardID == deck.ids; }),
                    "'{}' has a deck that no opponent mirrors at {} wins", event.eventName, wins);
        }
    }
}

/// Returns whether a player who retires without a win may get back the price of the entry. That can only happen in
/// events that pay at the end, because they always pay at least the first reward.
bool PaysEntryBack(const SpecialEventInfo& event, const RewardLine& first) {
    // When rewards are paid per win, a run without wins has earned none.
    if (event.collectRewardsEachMatch) return false;
    int gems = Goods{first}.Gems(), tickets = Goods{first}.Tickets();
    if (const auto type = first.Is("Chest") ? Chests::ParseChestType(first.rewardId) : std::nullopt) {
        const ChestInfo& chest = *Chests::GetChestInfo(*type, first.rewardArena);
        // Takes the most gems that the chest can hold, so that even the luckiest result stays
        // below the price.
        gems = chest.gemMax;
        tickets = chest.eventTickets;
    }
    // Getting back exactly the price already counts: 50 gems for an entry of 50 is reported.
    // Tickets matter only if the event takes them, since an unused ticket price of 0 would be
    // reached by any reward.
    return gems >= event.eventCostGems || (event.allowUseTickets && tickets >= event.eventCostTickets);
}

void AuditEvent(const SpecialEventInfo& event, CatalogCheck& check) {
    const auto road = EventRewardCatalogArray::Current().RoadOf(event.eventTypeID);
    // The message names the first number of wins without a reward. With 10 rewards and 12 possible
    // wins, that is 11.
    check.That(std::ssize(road) >= event.maxWins, "'{}' has no reward for {} wins", event.eventName, road.size() + 1);
    // Reading the first reward is valid because InYear leaves out events whose type has no
    // rewards.
    check.That(!PaysEntryBack(event, road.front()), "retiring without a win pays the entry of '{}' back",
               event.eventName);
    check.That(!SpecialEventsDataHandler::PictureOf(event).IsEmpty(), "'{}' has no picture", event.eventName);
    AuditOpponents(event, check);
}

} // namespace

void SpecialEventsInfo::Audit(CatalogCheck& check) const {
    constexpr int plainYear = 2027, leapYear = 2028;
    // Takes the faults found for the leap year and is then dropped, since the plain year would
    // report the same events again. Both years are needed because a date on 29 February moves to
    // the 28th only in the plain one.
    CatalogCheck toldAlready;
    AuditDays(InYear(leapYear, toldAlready), leapYear, check);
    const std::vector<SpecialEventInfo> events = InYear(plainYear, check);
    AuditDays(events, plainYear, check);
    // Events with the same template share their rules and presets, so only the first of them is
    // audited. Events without a template are audited one by one.
    std::set<std::string> templates;
    for (const SpecialEventInfo& event : events)
        if (event.templateId.empty() || templates.insert(event.templateId).second) AuditEvent(event, check);
}
