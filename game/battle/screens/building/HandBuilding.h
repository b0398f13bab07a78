#pragma once

#include "game/battle/board/drag/SelectInfo.h"
#include "game/core/singletons/SceneSingleton.h"

class LocalizedTMPro;

namespace TDCore {

class UnitTower;

/// The ways of building in which the player chooses the place. Duels leave it to chance, so all are off in the HUD's
/// layout. Between two players both devices have to have one on, but for free ground, where the master's is enough.
class HandBuilding : public SceneSingleton<HandBuilding> {
public:
    enum class BuildMode {
        PointNBuild, ///< A press builds at once.
        DragNDrop,   ///< A press hands over a tower, which is bought where it is let go.
    };

    BuildMode GetBuildMode() const { return buildMode; }
    void SetBuildMode(BuildMode mode);
    /// A tap on a free node brings the build button there, and a sample of the card while a mouse rests on that.
    bool UsesPieMenuForBuild() const { return usePieMenuForBuild; }
    void SetUsePieMenuForBuild(bool on);
    glm::vec2 dragNDropOffset{0, 60}; ///< Pixels from the finger to the tower, which it would hide.

    /// The build button is pressed. False when that is left to it.
    static bool TakesPress();

    /// One sample at a time; it is only shown.
    void ShowSampleTower(const UnitTower& prefab, const glm::vec3& position);
    void HideSampleTower();

    void OnCreate() override;
    void OnStart() override { TellRules(); }
    void OnLateUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    static constexpr float pieCutoff = 120, pieSize = 70;

    void TellRules() const;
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
    const UnitTower* card = nullptr; ///< Drawn, and kept until it is bought: letting go is no way to draw again.
    bool isCarrying = false;
    SelectInfo sInfo; ///< The node of the pie menu.
};

} // namespace TDCore
