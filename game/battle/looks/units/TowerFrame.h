#pragma once

#include "game/battle/looks/units/UnitFrame.h"

namespace TDCore {

class UnitTower;

/// The tile that a tower stands on. It has the colours of the tower's card, and a golden rim for a legendary card. It
/// is grey while its tower refuses the one that the player is dragging.
class TowerFrame : public UnitFrame {
public:
    engine::Ref<engine::SceneObject> commonContainer, legendaryContainer, legendaryShineContainer;
    engine::Ref<engine::SpriteRenderer> legendaryBorderOutline; ///< Drawn in the base colour.
    engine::Ref<engine::SpriteRenderer> towerBaseSprite;        ///< Drawn in the background colour.
    engine::Ref<engine::Animator> iconAnimator;
    /// Shown if `UnitLevel::AreTowersBuffed`.
    engine::Ref<engine::SceneObject> towerBuffedContainer;

    struct Colours {
        engine::Color base, highlight;
    };
    /// Returns white if the card is unknown.
    static Colours ColoursOf(int cardId);

    void InitFrame(Unit& unit) override;
    void Reset(Unit& unit) override;
    void Describe(engine::Fields& f) override;

private:
    void SetFrame() override;
    void SetColour() override;

    engine::Ref<UnitTower> tower;
};

} // namespace TDCore
