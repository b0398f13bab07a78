#pragma once

#include "game/battle/board/drag/SelectInfo.h"
#include "game/core/singletons/SceneSingleton.h"

class LocalizedTMPro;

namespace TDCore {

class UnitTower;

/// Ways of building in which the player chooses the place. Usually it is random, so all of these are off in the HUD's
/// layout. A guest can only use them if the master has turned them on, too.
class HandBuilding : public SceneSingleton<HandBuilding> {
public:
    enum class BuildMode {
        PointNBuild, ///< Pressing the build button builds immediately.
        DragNDrop,   ///< Pressing the build button creates a tower to drag, which is bought where it is dropped.
    };

    BuildMode GetBuildMode() const { return buildMode; }
    void SetBuildMode(BuildMode mode);
    /// If on, tapping a free node can show a build button there. Resting the mouse on it shows the next tower.
    bool UsesPieMenuForBuild() const { return usePieMenuForBuild; }
    void SetUsePieMenuForBuild(bool on);
    glm::vec2 dragNDropOffset{0, 60}; ///< In pixels, from the finger to the tower, so that the finger doesn't hide it.

    /// Called when the build button is pressed. Returns false if the button should buy a tower itself.
    static bool TakesPress();

    /// Shows a preview of a tower. There is only one at a time.
    void ShowSampleTower(const UnitTower& prefab, const glm::vec3& position);
    void HideSampleTower();

    void OnCreate() override;
    void OnStart() override { UpdateRules(); }
    void OnLateUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    static constexpr float pieCutoff = 120, pieSize = 70;

    void UpdateRules() const;
    const UnitTower& NextCard();
    void Carry();
    void Buy(const SelectInfo& place);
    void PointAtNode();
    void ClosePie();
    void OnHoverBuildButton();

    BuildMode buildMode = BuildMode::PointNBuild;
    bool usePieMenuForBuild = false;
    engine::Ref<engine::SceneObject> buildButton, pieButton;
    engine::Ref<LocalizedTMPro> dragLabel;

    engine::Ref<UnitTower> sample;
    /// The card drawn for the next purchase. It is kept until then, so that players can't get another card by
    /// cancelling.
    const UnitTower* card = nullptr;
    bool isCarrying = false;
    SelectInfo sInfo; ///< The node where the pie menu is open.
};

} // namespace TDCore
