#pragma once

#include "engine/scene/Component.h"

struct ChestItem;
namespace engine {
class Image;
}

/// One of the small cards that show what is still in the chest. Epic and legendary ones glow.
class ChestCardIcon : public engine::Component {
public:
    void SetIcon(const ChestItem& item);
    void Advance(); ///< Called when its item is the next one.
    void Finish();  ///< Called when its item has left the chest.

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> card;
    engine::Ref<engine::Image> glow, rarityMark;
};
