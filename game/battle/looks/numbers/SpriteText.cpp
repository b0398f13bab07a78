#include "engine/world/WorldText.h"

namespace TDCore {

/// A text that is drawn just above the sprite of its parent, wherever that is sorted.
class SpriteText : public engine::WorldText {
public:
    void OnStart() override {
        const auto* sprite = object->Parent() ? object->Parent()->GetComponent<engine::Drawable>() : nullptr;
        if (sprite == nullptr) return;
        sortingLayer = sprite->sortingLayer;
        order = sprite->order; // of equals, the one that was switched on later lies above
    }
};

static const engine::Registered<SpriteText> registered;

} // namespace TDCore
