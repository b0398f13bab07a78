#pragma once

#include "game/battle/looks/units/UnitFrame.h"

namespace TDCore {

class UnitTower;

/// The tile that a tower stands on: in the colours of its card, with a rim of gold for a legendary one, and grey while
/// it refuses the tower under the player's finger.
class TowerFrame : public UnitFrame {
public:
    engine::Ref<engine::SceneObject> commonContainer, legendaryContainer, legendaryShineContainer;
    engine::Ref<engine::SpriteRenderer> legendaryBorderOutline; ///< Takes the base colour,
    engine::Ref<engine::SpriteRenderer> towerBaseSprite;        ///< and this the background colour.
    engine::Ref<engine::Animator> iconAnimator;
    engine::Ref<engine::SceneObject> towerBuffedContainer; ///< Shown while levels make towers stronger.

    struct Colours {
        engine::Color base, highlight;
    };
    /// White for a card that isn't known.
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
