#pragma once

#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "game/events/points/PointEventCatalogs.h"

#include <optional>

/// Dresses some creeps of the player's own match for the point event, and counts them into his record.
class EventCreepManager : public engine::Component {
public:
    /// Puts these rules in force, or none. The points go to the event that is running.
    void InjectCreepData(std::optional<EventCreepData> rules);
    bool IsDataAssigned() const { return data.has_value(); }

    /// The skin of a new creep of this name; -1: it isn't one of the event's.
    int GetEventSkin(std::string_view creepName, bool isPlayer);
    void EventCreepKilled(std::string_view creepName);

    void OnStart() override;
    void OnAppPause(bool) override { StorePoints(); }
    void OnAppQuit() override { StorePoints(); }
    void OnDisable() override;

private:
    bool IsMatchExcluded() const;
    void StorePoints();

    std::optional<EventCreepData> data;
    std::string progressKey;  ///< Of the event in which the match began.
    engine::Random chance{0}; ///< Its own: a costume must not change the fight.
    bool hasUnstoredPoints = false;
};
