#pragma once

#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "game/events/points/PointEventCatalogs.h"

#include <optional>

/// Dresses some creeps on the player's side for the point event, and adds their points to the player's record.
class EventCreepManager : public engine::Component {
public:
    /// Applies these rules to the match. Without rules, creeps get no costumes. The points go to the current event.
    void InjectCreepData(std::optional<EventCreepData> rules);
    bool IsDataAssigned() const { return data.has_value(); }

    /// Returns the skin for a new creep of this name, or -1 if the creep gets no costume.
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
    std::string progressKey; ///< The progress key of the event that gets the points.
    /// Separate from all other generators, because costumes must not change the fight.
    engine::Random chance{0};
    bool hasUnstoredPoints = false;
};
