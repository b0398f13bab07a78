#pragma once

#include "game/goods/Goods.h"

#include <cstdint>

class CatalogCheck;

/// A time in which some creeps wear a costume and drop points.
struct PointEventInfo {
    std::string eventName; ///< Claims are kept under it, so each edition needs its own.
    std::string eventDescription;
    std::int64_t eventStartTimeTicks = 0, eventEndTimeTicks = 0; ///< Neither belongs to it.
    int eventGraphicIndex = 0;                                   ///< Its theme: pictures, title and description.
    int eventId = 0;                                             ///< Its rewards and its creeps.
    std::string progressKey;

    /// Points are kept under it.
    std::string ProgressKey() const { return progressKey.empty() ? std::to_string(eventId) : progressKey; }
    bool IsRunning(std::int64_t now) const { return eventStartTimeTicks < now && now < eventEndTimeTicks; }

    // In the player's language.
    std::string Title() const;
    std::string EventDescription() const;

    void Describe(engine::Fields& f);
};

struct PointEventInfos {
    std::vector<PointEventInfo> infos;

    static const PointEventInfos& Current();
    /// The first that is running, or none.
    const PointEventInfo* GetActiveEvent(std::int64_t now) const;

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};

struct PointEventRewardInfo : RewardLine {
    int points = 0;
    void Describe(engine::Fields& f);
};

struct PointEventRewardCatalog {
    std::vector<PointEventRewardInfo> rewards;

    /// The event's own, or else that of the number 0. None when both are missing.
    static const PointEventRewardCatalog* Of(int eventId);

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};

/// Which creeps wear an event's costume, and what they are worth.
struct EventCreepData {
    int eventId = 0;
    std::string eventName;
    int creepSkin = 0;
    float percentChance = 0;
    float baseEventPoints = 0, speedCreepPointFactor = 0, largeCreepPointFactor = 0;
    std::string creepExclusions;    ///< Of "speeder" and "boss", joined by "_".
    std::string gameModeExclusions; ///< Of "coop", "draft" (every special event), "pvp" and "tutorial".

    /// The event's own, or else the first. None when there are none.
    static const EventCreepData* Of(int eventId);

    void Describe(engine::Fields& f);
};
