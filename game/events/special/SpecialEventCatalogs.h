#pragma once

#include "game/events/special/SpecialEventInfo.h"
#include "game/goods/Goods.h"

class CatalogCheck;

/// The events as they are written: with the names of their templates, and in the year of their first edition.
struct SpecialEventsInfo {
    std::vector<SpecialEventInfo> specialEventInfos;

    static const SpecialEventsInfo& Current();
    /// As they are played in that year. One that can't be played is left out, and named among the faults.
    std::vector<SpecialEventInfo> InYear(int year, CatalogCheck& faults) const;

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};

struct EventRewardInfo : RewardLine {
    int trophy = 0;
    void Describe(engine::Fields& f);
};

/// The reward road of each type of event.
struct EventRewardCatalogArray {
    struct EventRewardCatalog {
        int eventId = 0;
        std::vector<EventRewardInfo> rewards; ///< The first is that of one win.
        void Describe(engine::Fields& f);
    };
    std::vector<EventRewardCatalog> eventRewardCatalogs;

    static const EventRewardCatalogArray& Current();
    /// Empty for a type that has none.
    std::vector<EventRewardInfo> RoadOf(EventID type) const;

    void Describe(engine::Fields& f);
};
