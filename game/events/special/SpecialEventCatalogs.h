#pragma once

#include "game/events/special/SpecialEventInfo.h"
#include "game/goods/Goods.h"

class CatalogCheck;

/// The events as written in the catalog, before `InYear` applies their templates and moves their dates.
struct SpecialEventsInfo {
    std::vector<SpecialEventInfo> specialEventInfos;

    static const SpecialEventsInfo& Current();
    /// Returns all playable events, with yearly ones moved to `year`. Reports unplayable events in `faults`.
    std::vector<SpecialEventInfo> InYear(int year, CatalogCheck& faults) const;

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};

struct EventRewardInfo : RewardLine {
    int trophy = 0;
    void Describe(engine::Fields& f);
};

/// The rewards of each type of event.
struct EventRewardCatalogArray {
    struct EventRewardCatalog {
        int eventId = 0;
        std::vector<EventRewardInfo> rewards; ///< The first one is the reward for one win.
        void Describe(engine::Fields& f);
    };
    std::vector<EventRewardCatalog> eventRewardCatalogs;

    static const EventRewardCatalogArray& Current();
    /// Returns nothing for a type without rewards.
    std::vector<EventRewardInfo> RoadOf(EventID type) const;

    void Describe(engine::Fields& f);
};
