#pragma once

#include "game/battle/board/drag/SelectInfo.h"
#include "game/core/singletons/SceneSingleton.h"

namespace TDCore {

/// Lets the player drag their towers. A press creates a copy that follows the finger, while the tower itself keeps
/// fighting out of sight. Letting go merges or moves the tower, or lets it glide back.
class TowerDrag : public SceneSingleton<TowerDrag> {
public:
    /// Length of the pause after a merge, so that a bouncing finger doesn't lift another tower.
    static constexpr double lockSeconds = 0.15;
    static constexpr float tapDistance = 0.25f; ///< In units. A finger that moved less was only tapping.
    static constexpr float liftedScale = 1.25f, hoveredScale = 1.15f;
    static constexpr float liftSeconds = 0.12f, returnSeconds = 0.18f;

    /// Raised when the player presses a tower of either side.
    inline static engine::Event<UnitTower&> onTowerPressedE;

    static bool InDragNDropPhase();
    /// These return the copy under the finger and the tower that it represents, or nullptr while nothing is dragged.
    static UnitTower* GetDragNDropTower() { return Available() ? Instance()->dndTower.Get() : nullptr; }
    static UnitTower* GetDraggedTower() { return GetDragNDropTower() ? Instance()->dndOldTower.Get() : nullptr; }
    static bool TowerIsDragNDrop(const Unit& unit) { return &unit == GetDraggedTower(); }

    /// Called when the player has dragged the tower into the deletion zone.
    static void DeleteDraggedTower();
    /// Ends the drag and puts the tower back.
    static void ExitDragNDropPhase();

    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnAppFocus(bool focused) override;

private:
    void CreateDragNDropTower(UnitTower& tower);
    void Follow(const SelectInfo& under);
    void Drop(const SelectInfo& under);
    void ShowHints() const;
    void Hover(UnitTower* target);
    void End();

    engine::Ref<UnitTower> dndTower, dndOldTower;
    engine::Ref<UnitTower> hovered; ///< The tower that would merge with the dragged one.
    int pointer = 0;
    glm::vec3 pressedAt{0};
    bool hasMoved = false;
    double lockedUntil = 0; ///< In real time, not game time.
};

} // namespace TDCore
