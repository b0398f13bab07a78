#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/battle/board/drag/SelectInfo.h"

namespace TDCore {

/// The player's finger on his towers. A press lifts a copy, which follows it while the tower itself goes on fighting
/// out of sight; letting go merges, moves, or lets the tower glide back and says why.
class TowerDrag : public SceneSingleton<TowerDrag> {
public:
    static constexpr double lockSeconds = 0.15; ///< After a merge, a bouncing finger lifts nothing.
    static constexpr float tapDistance = 0.25f; ///< Units. A finger that never went further only wanted to look.
    static constexpr float liftedScale = 1.25f, hoveredScale = 1.15f;
    static constexpr float liftSeconds = 0.12f, returnSeconds = 0.18f;

    /// The player has put his finger on a tower of either board.
    inline static engine::Event<UnitTower&> onTowerPressedE;

    static bool InDragNDropPhase();
    /// The copy under the finger, and the tower that it stands for. None while nothing is lifted.
    static UnitTower* GetDragNDropTower() { return Available() ? Instance()->dndTower.Get() : nullptr; }
    static UnitTower* GetDraggedTower() { return GetDragNDropTower() ? Instance()->dndOldTower.Get() : nullptr; }
    static bool TowerIsDragNDrop(const Unit& unit) { return &unit == GetDraggedTower(); }

    /// The finger has carried the tower into the zone that deletes it.
    static void DeleteDraggedTower();
    /// Puts the tower back.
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
    engine::Ref<UnitTower> hovered; ///< It would take the dragged one.
    int pointer = 0;
    glm::vec3 pressedAt{0};
    bool hasMoved = false;
    double lockedUntil = 0; ///< In real time.
};

} // namespace TDCore
