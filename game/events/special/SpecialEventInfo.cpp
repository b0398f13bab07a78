/*
 * Answers questions about a single event by combining its catalog data with the game's texts, the
 * player's record and the inventory. Entries are counted by uniqueID, but retries by type.
 * ApplyYearlyRepeat changes the dates and the uniqueID, so it has to run once, before anything
 * asks about entries or dates, and each year then gets its own count of entries.
 */
#include "game/events/special/SpecialEventInfo.h"

#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/persistence/record/UserData.h"

#include <chrono>

// Shared by events and templates, so a rule added here is described for both, and ApplyTemplate
// copies it along with the rest.
void SpecialEventRules::Describe(engine::Fields& f) {
    f("eventName", eventName)("eventGraphicIndex", eventGraphicIndex)("eventType", eventType);
    f("totalMatches", totalMatches)("maxWins", maxWins)("maxLoses", maxLoses)("maxEntry", maxEntry);
    f("eventCostGems", eventCostGems)("allowUseTickets", allowUseTickets)("eventCostTickets", eventCostTickets);
    f("firstEntryFree", firstEntryFree)("allowRetryEvent", allowRetryEvent)("retryEventCostGems", retryEventCostGems);
    f("maxRetries", maxRetries)("collectRewardsEachMatch", collectRewardsEachMatch)("arenaUnlock", arenaUnlock);
    f("useEventRoster", useEventRoster)("rosterIncludesInventory", rosterIncludesInventory);
    f("validEventIds", validEventIds)("commonLevel", commonLevel)("rareLevel", rareLevel)("epicLevel", epicLevel);
    f("legendaryLevel", legendaryLevel)("critOverride", critOverride)("startingResources", startingResources);
}

void SpecialEventRosterIds::Describe(engine::Fields& f) { f("ids", ids); }

void SpecialEventInfo::Message::Describe(engine::Fields& f) { f("text", text)("icon", icon); }

void SpecialEventInfo::Describe(engine::Fields& f) {
    SpecialEventRules::Describe(f);
    f("eventTypeID", eventTypeID)("uniqueID", uniqueID)("templateId", templateId)("localizationKey", localizationKey);
    f("cassettePath", cassettePath)("eventDescription", eventDescription)("titleColour", titleColour);
    f("timeRestricted", timeRestricted)("repeatYearly", repeatYearly)("hideWhenFinished", hideWhenFinished);
    f("startTime", startTime)("endTime", endTime)("previewTime", previewTime)("eventRosters", eventRosters);
}

// ---------------------------------------------------------------- texts

static std::string TextOfEvent(const SpecialEventInfo& event, const std::string& part) {
    // An event with the key "spring" looks up "spring|Title". Without a key the uniqueID is used,
    // which for a yearly event includes the year, as in "spring_2027|Title".
    const std::string tag = (event.localizationKey.empty() ? event.uniqueID : event.localizationKey) + "|" + part;
    return LocalizationManager::HasText(tag, XMLDatabase::SpecialEvents)
               ? LocalizationManager::GetTextWithTag(tag, {}, XMLDatabase::SpecialEvents)
               : std::string();
}

std::string SpecialEventInfo::EventName() const {
    const std::string title = TextOfEvent(*this, "Title");
    return title.empty() ? eventName : title;
}

std::vector<SpecialEventInfo::Message> SpecialEventInfo::EventDescription() const {
    constexpr std::size_t maxRows = 20;
    std::vector<Message> rows;
    // Rows are numbered from 0 and end at the first gap: with Message0, Message1 and Message3,
    // only two are shown.
    while (rows.size() < maxRows) {
        std::string text = TextOfEvent(*this, fmt::format("Message{}", rows.size()));
        if (text.empty()) break;
        rows.push_back({std::move(text)});
    }
    // The two sources are never mixed. One translated row is enough to replace the whole
    // description from the catalog.
    return rows.empty() ? eventDescription : rows;
}

// ---------------------------------------------------------------- dates

bool SpecialEventInfo::IsListed(std::int64_t now) const {
    // Without hideWhenFinished, an event stays listed after its end, because the preview time has
    // still passed. An active event is listed even if its preview time is later.
    return !(hideWhenFinished && EventOver(now)) && (now >= previewTime || IsActive(now));
}

static std::int64_t YearsLater(std::int64_t ticks, int years) {
    const engine::DateTime date{ticks};
    const int year = date.Year() + years;
    // Moving 29 February 2028 to 2027 gives the 28th, since that year has no such day. Fractions
    // of a second are lost in the move.
    const bool lacksTheDay = date.Month() == 2 && date.Day() == 29 && !std::chrono::year(year).is_leap();
    return engine::DateTime::Of(year, date.Month(), lacksTheDay ? 28 : date.Day(), date.Hour(), date.Minute(),
                                date.Second())
        .ticks;
}

void SpecialEventInfo::ApplyYearlyRepeat(int year) {
    // Computed once from the original start, so that all dates move by the same number of years.
    // An event from 28 December 2025 to 3 January 2026 moved to 2027 ends in January 2028.
    const int years = year - engine::DateTime{startTime}.Year();
    startTime = YearsLater(startTime, years);
    endTime = YearsLater(endTime, years);
    // A missing preview time becomes the start, which must already have been moved by now.
    previewTime = previewTime < 1 ? startTime : YearsLater(previewTime, years);
    // A second call would add a second year to the id.
    if (!uniqueID.empty()) uniqueID += fmt::format("_{}", year);
}

// ---------------------------------------------------------------- entries, retries and levels

static std::optional<int> EntriesMade(const std::string& edition) {
    // No result means that the edition isn't in the history, which IsFree tells apart from a
    // stored count.
    const auto& history = UserData::Instance()->UserSpecialEventsHistory();
    const auto found = history.find(edition);
    return found != history.end() ? std::optional(found->second) : std::nullopt;
}

bool SpecialEventInfo::EntriesRemaining() const {
    const std::optional<int> made = EntriesMade(uniqueID);
    return maxEntry < 0 || !made || *made < maxEntry;
}

bool SpecialEventInfo::IsFree() const {
    // If the event takes tickets, only the ticket price decides: 0 tickets makes it free even at
    // 50 gems.
    return (firstEntryFree && !EntriesMade(uniqueID)) || (allowUseTickets ? eventCostTickets : eventCostGems) == 0;
}

bool SpecialEventInfo::RetriesRemaining() const {
    const int retries = UserData::Instance()->SpecialEventRetries(eventTypeID);
    // Under a limit, a negative count from the record allows no retry.
    return maxRetries < 0 || (retries >= 0 && retries < maxRetries);
}

int SpecialEventInfo::NumRetriesRemaining() const {
    // Gives 0 for unlimited retries, so 0 alone doesn't mean that none are left; RetriesRemaining
    // tells the two apart. With a limit of 3 and one used, this gives 2.
    return maxRetries < 0 ? 0 : maxRetries - UserData::Instance()->SpecialEventRetries(eventTypeID);
}

int SpecialEventInfo::GetLevel(const std::string& rarity, int cardId) const {
    // The player's own level takes precedence over the event's, even if it is lower. Cards that
    // aren't unlocked get the level for their rarity, and an unknown rarity counts as common.
    if (rosterIncludesInventory && Inventory::Instance()->IsPlayerUnlocked(cardId))
        return Inventory::Instance()->GetPlayerLevel(cardId);
    return rarity == "Rare"        ? rareLevel
           : rarity == "Epic"      ? epicLevel
           : rarity == "Legendary" ? legendaryLevel
                                   : commonLevel;
}
