#pragma once

#include "engine/scene/Layout.h"
#include "game/battle/fight/Stepped.h"
#include "game/core/singletons/SceneSingleton.h"

#include <array>
#include <vector>

class SharedState;
struct Sender;

namespace TDCore {

class UnitTower;

/// Marks a few nodes of each board that has leyline towers. Leyline towers on marked nodes make geysers break out under
/// the foremost creeps, one for each star of these towers. If leyline towers occupy every marked node, the geysers are
/// stronger and twice as many, and then the marks move. The master or a recording decides all this.
class LeylineController : public SceneSingleton<LeylineController, Stepped> {
public:
    static constexpr int markerCount = 3;
    static constexpr float NEW_LOC_TIME = 1; ///< Seconds between the stronger geysers and new marks.

    engine::TemplateName marker, filledMarker;

    LeylineController() : SceneSingleton(StepOrder::Towers) {}

    /// Returns the side's marked nodes. Empty while a recording decides them.
    std::span<const int> GetLocations(bool isPlayer) const { return sides[isPlayer].locations; }

    /// Recordings store these numbers, so don't change them.
    enum class State { Weakened, Normal, Powered };
    /// Raised for the tower's script, which displays the state.
    inline static engine::Event<UnitTower&, State> onLeylineStateE;

    // Decided by the master, or repeated from a recording.
    void Attack(UnitTower& leyline, int targetCount, bool powerAttack);
    void SetLeylineState(UnitTower& tower, State state);
    void SetMarkerState(const Sender& sender, bool sendersSide, int index, bool isActive, bool isFilled, int node);
    void SpawnLeylineAttack(UnitTower& leyline, bool powerAttack, const glm::vec3& position);

    /// Shares a side's marks and attack timer with the guest.
    void Observe(SharedState& state, bool isPlayer);

    void OnCreate() override;
    void OnStep() override;
    void Describe(engine::Fields& f) override;

private:
    struct Side {
        engine::Ref<UnitTower> leyline; ///< The tower that triggers the geysers, at its own interval.
        std::vector<int> locations;
        bool locationsFilled = false;
        bool hasChanged = false; ///< Whether the leyline towers must be checked.
        float effectTriggerTimer = 0, newLocationTimer = 0;
        std::array<engine::Ref<engine::SceneObject>, markerCount> markers, activeMarkers;
    };

    void TrackLeylines(bool isPlayer);
    void UpdateTimers(bool isPlayer);
    void ShowMarkers(bool isPlayer);
    void DisableMarkers(bool isPlayer);
    void PlaceMarker(bool isPlayer, int index, bool isActive, bool isFilled, int node);
    State StateOf(const UnitTower& leyline) const;

    Side sides[2];
};

} // namespace TDCore
