/*
 * Loads the point events, their reward tracks and their creep rules from three catalogs, which are
 * linked by the event's id. `GetActiveEvent` finds an event by time, and the two `Of` methods then
 * use its id to choose rewards and creeps, with a shared entry as a fallback. The `Describe`
 * methods map the data's field names to members. The audits check what the other code counts on,
 * such as the order of the rewards and events without gaps between them.
 */
#include "game/events/points/PointEventCatalogs.h"

#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"
#include "engine/core/Text.h"
#include "game/core/bundles/Catalog.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/goods/RewardKind.h"

namespace {

struct EventCreepDataCatalog {
    std::vector<EventCreepData> events;
    void Describe(engine::Fields& f) { f("events", events); }
};

Catalog<PointEventInfos> pointEventCatalog("pointevent/PointEventData", &AssetManager::LoadPointEventData);
// Holds one track per number, which is an event's id, or 0 for the shared track.
Catalog<PointEventRewardCatalog> pointRewardsByEvent("pointevent/PointEventRewards_",
                                                     &AssetManager::LoadPointEventRewards);
Catalog<EventCreepDataCatalog> eventCreepCatalog("pointevent/EventCreepData", &AssetManager::LoadEventCreepData);

// Returns nothing if the tag has no text, so that callers can fall back to another one.
std::optional<std::string> DataText(const std::string& tag) {
    if (!LocalizationManager::HasText(tag, XMLDatabase::Data)) return std::nullopt;
    return LocalizationManager::GetTextWithTag(tag, {}, XMLDatabase::Data);
}

/// Converts a name such as "WinterFair" to "Winter Fair".
std::string WithSpacesBetweenWords(const std::string& name) {
    std::string spaced;
    for (const unsigned char letter : name) {
        // Adds a space only between a lower-case and an upper-case letter, so "PVPCup" stays as it
        // is. The casts are needed because `std::islower` is undefined for negative values.
        if (!spaced.empty() && std::islower(static_cast<unsigned char>(spaced.back())) && std::isupper(letter))
            spaced += ' ';
        spaced += static_cast<char>(letter);
    }
    return spaced;
}

} // namespace

// ---------------------------------------------------------------- events

void PointEventInfo::Describe(engine::Fields& f) {
    f("eventName", eventName)("eventDescription", eventDescription)("eventStartTimeTicks", eventStartTimeTicks);
    f("eventEndTimeTicks", eventEndTimeTicks)("eventGraphicIndex", eventGraphicIndex)("eventId", eventId);
    f("progressKey", progressKey);
}

std::string PointEventInfo::Title() const {
    return DataText(fmt::format("PointTheme{}|Title", eventGraphicIndex)).value_or(WithSpacesBetweenWords(eventName));
}

std::string PointEventInfo::EventDescription() const {
    // The theme's text comes first. Next is a text tagged with the event's name without spaces,
    // such as "WinterFair" for "Winter Fair", and last the description in the event's data.
    if (auto ofTheme = DataText(fmt::format("PointTheme{}|Description", eventGraphicIndex))) return *ofTheme;
    return DataText(engine::text::Replace(eventName, " ", "")).value_or(eventDescription);
}

void PointEventInfos::Describe(engine::Fields& f) { f("infos", infos); }

const PointEventInfos& PointEventInfos::Current() { return pointEventCatalog.Get(); }

const PointEventInfo* PointEventInfos::GetActiveEvent(std::int64_t now) const {
    // If events overlap, the one that comes first in the list wins, whichever started first.
    const auto found = std::ranges::find_if(infos, [now](const PointEventInfo& info) { return info.IsRunning(now); });
    return found != infos.end() ? &*found : nullptr;
}

void PointEventInfos::Audit(CatalogCheck& check) const {
    // Gaps between events can only begin when an event ends, so checking these moments is enough.
    for (auto time = engine::DateTime::Of(2025, 1, 1); time.Year() <= 2099;) {
        const PointEventInfo* running = GetActiveEvent(time.ticks);
        // Stops at the first gap, because there is no event whose end could be the next moment to
        // check.
        if (!check.That(running != nullptr, "there is no point event on {}", time.Format("%F"))) break;
        // Both ends of an event are exclusive, so this event no longer runs at its end. The next
        // one must have started at least one tick earlier, or this moment counts as a gap. The
        // time always advances, since a running event ends after `time`.
        time.ticks = running->eventEndTimeTicks;
    }

    std::set<std::string> names, keys;
    std::set<int> ids, themes;
    for (const PointEventInfo& info : infos) {
        // Claims are stored by name and points by progress key. Without a `progressKey`, the id is
        // the key, so two events with the same id need different keys.
        check.That(names.insert(info.eventName).second && keys.insert(info.ProgressKey()).second,
                   "'{}' would inherit the points or claims of another event", info.eventName);
        // Events may share an id or a theme, so each of these is checked only the first time it
        // occurs.
        if (ids.insert(info.eventId).second)
            check.That(PointEventRewardCatalog::Of(info.eventId) != nullptr &&
                           EventCreepData::Of(info.eventId) != nullptr,
                       "'{}' has no rewards or no creeps", info.eventName);
        if (!themes.insert(info.eventGraphicIndex).second) continue;
        for (const char* art : {"EventIcon", "EventBanner"}) {
            const std::string name = fmt::format("{}_{}", art, info.eventGraphicIndex);
            check.That(!AssetManager::LoadSprite(BundleType::PointEvent, name).IsEmpty(), "there is no {}", name);
        }
    }
}

// ---------------------------------------------------------------- rewards

void PointEventRewardInfo::Describe(engine::Fields& f) {
    RewardLine::Describe(f);
    f("points", points);
}

void PointEventRewardCatalog::Describe(engine::Fields& f) { f("rewards", rewards); }

const PointEventRewardCatalog* PointEventRewardCatalog::Of(int eventId) {
    // An id of 7 without its own track gets track 0. A negative id goes straight to 0.
    for (const int number : {eventId, 0})
        if (number >= 0 && pointRewardsByEvent.Exists(number)) return &pointRewardsByEvent.Get(number);
    return nullptr;
}

void PointEventRewardCatalog::Audit(CatalogCheck& check) const {
    // `PointEventInfoHandler::HighestRewardIndex` searches from the end and would stop at the
    // wrong reward in an unsorted list. Equal points are allowed.
    check.That(std::ranges::is_sorted(rewards, {}, &PointEventRewardInfo::points),
               "the rewards aren't sorted by points");
    std::set<int> ids;
    for (const PointEventRewardInfo& reward : rewards) {
        // Claims are told apart by this id, and `PointEventInfoHandler::Active` leaves out rewards
        // whose id is below 0.
        check.That(reward.uniqueID >= 0 && ids.insert(reward.uniqueID).second, "the id {} is below 0 or used twice",
                   reward.uniqueID);
        check.That(RewardKind::CanGive(reward), "the reward at {} points can't be given", reward.points);
    }
}

// ---------------------------------------------------------------- creeps

void EventCreepData::Describe(engine::Fields& f) {
    f("eventId", eventId)("eventName", eventName)("creepSkin", creepSkin)("percentChance", percentChance);
    f("baseEventPoints", baseEventPoints)("speedCreepPointFactor", speedCreepPointFactor);
    f("largeCreepPointFactor", largeCreepPointFactor)("creepExclusions", creepExclusions);
    f("gameModeExclusions", gameModeExclusions);
}

const EventCreepData* EventCreepData::Of(int eventId) {
    const std::vector<EventCreepData>& all = eventCreepCatalog.Get().events;
    const auto own = std::ranges::find(all, eventId, &EventCreepData::eventId);
    // The first entry serves the events without their own, so moving another entry to the front
    // changes their creeps.
    return own != all.end() ? &*own : all.empty() ? nullptr : &all.front();
}
