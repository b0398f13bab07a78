#pragma once

#include "game/goods/Goods.h"

#include <cstdint>

class CatalogCheck;

/// A period in which some creeps wear a costume and drop points.
struct PointEventInfo {
    std::string eventName; ///< Claimed rewards are stored under this name, so each edition needs its own.
    std::string eventDescription;
    std::int64_t eventStartTimeTicks = 0, eventEndTimeTicks = 0; ///< Both exclusive.
    int eventGraphicIndex = 0;                                   ///< The theme: pictures, title and description.
    int eventId = 0;                                             ///< Selects the event's rewards and creeps.
    std::string progressKey;

    /// Returns the key under which the player's points are stored.
    std::string ProgressKey() const { return progressKey.empty() ? std::to_string(eventId) : progressKey; }
    bool IsRunning(std::int64_t now) const { return eventStartTimeTicks < now && now < eventEndTimeTicks; }

    // These return texts in the player's language, or else the event's own.
    std::string Title() const;
    std::string EventDescription() const;

    void Describe(engine::Fields& f);
};

struct PointEventInfos {
    std::vector<PointEventInfo> infos;

    static const PointEventInfos& Current();
    /// Returns the first event that is running, or nullptr.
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

    /// Returns the event's own rewards, or else those with the id 0, or nullptr if both are missing.
    static const PointEventRewardCatalog* Of(int eventId);

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};

/// Which creeps wear an event's costume, and how many points they drop.
struct EventCreepData {
    int eventId = 0;
    std::string eventName;
    int creepSkin = 0;
    float percentChance = 0;
    float baseEventPoints = 0, speedCreepPointFactor = 0, largeCreepPointFactor = 0;
    std::string creepExclusions; ///< Which creeps get no costumes: "speeder", "boss" or "speeder_boss".
    /// The modes in which creeps wear no costumes: any of "coop", "draft" (all special events), "pvp" and "tutorial".
    std::string gameModeExclusions;

    /// Returns the event's own entry, or else the first one, or nullptr if there are none.
    static const EventCreepData* Of(int eventId);

    void Describe(engine::Fields& f);
};
