#pragma once

#include "engine/scene/Component.h"

class PlayerInfoStatic;
namespace engine {
class Image;
class Label;
} // namespace engine

/// Anybody's card at a glance: picture, rarity and level. "cards/SmallCard" takes any size from 120 units up; give it a
/// size and no scale, so that its number stays readable.
class SmallCard : public engine::Component {
public:
    /// Without a level it shows none.
    void Show(const PlayerInfoStatic& card, int displayLevel = 0);

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::Image> frame, picture, rarityMark;
    engine::Ref<engine::SceneObject> levelPlate, shine;
    engine::Ref<engine::Label> levelText;
};
