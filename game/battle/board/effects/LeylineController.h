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

/// Marks a few nodes of each board that has leyline towers. Those that stand on a mark make geysers break out under
/// the foremost creeps, one for each of their stars. With every mark taken there are twice as many, and stronger ones,
/// and then the marks move. The master decides all of it; for a recorded opponent the recording does.
class LeylineController : public SceneSingleton<LeylineController, Stepped> {
public:
    static constexpr int markerCount = 3;
    static constexpr float NEW_LOC_TIME = 1; ///< Seconds without marks after an eruption.

    engine::TemplateName marker, filledMarker;

    LeylineController() : SceneSingleton(StepOrder::Towers) {}

    /// The marked nodes of a side, unless a recording decides them.
    std::span<const int> GetLocations(bool isPlayer) const { return sides[isPlayer].locations; }

    /// Recordings keep these numbers.
    enum class State { Weakened, Normal, Powered };
    /// The tower's script shows it.
    inline static engine::Event<UnitTower&, State> onLeylineStateE;

    // What the master decides, or a recording repeats.
    void Attack(UnitTower& leyline, int targetCount, bool powerAttack);
    void SetLeylineState(UnitTower& tower, State state);
    void SetMarkerState(const Sender& sender, bool sendersSide, int index, bool isActive, bool isFilled, int node);
    void SpawnLeylineAttack(UnitTower& leyline, bool powerAttack, const glm::vec3& position);

    /// Marks and clock of a side, for a guest who returns or becomes the master.
    void Observe(SharedState& state, bool isPlayer);

    void OnCreate() override;
    void OnStep() override;
    void Describe(engine::Fields& f) override;

private:
    struct Side {
        engine::Ref<UnitTower> leyline; ///< The geysers are its attacks, at its interval.
        std::vector<int> locations;
        bool locationsFilled = false;
        bool hasChanged = false; ///< A leyline tower has come or gone.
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
