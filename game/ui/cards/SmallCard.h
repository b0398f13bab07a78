#pragma once

#include "engine/scene/Component.h"

class PlayerInfoStatic;
namespace engine {
class Image;
class Label;
} // namespace engine

/// A small view of a card, with picture, rarity and level. Change the size of the layout "cards/SmallCard" rather than
/// its scale, so that the number stays readable.
class SmallCard : public engine::Component {
public:
    /// Hides the level if `displayLevel` is 0.
    void Show(const PlayerInfoStatic& card, int displayLevel = 0);

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::Image> frame, picture, rarityMark;
    engine::Ref<engine::SceneObject> levelPlate, shine;
    engine::Ref<engine::Label> levelText;
};
