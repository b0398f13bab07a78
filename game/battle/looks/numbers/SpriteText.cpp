#include "engine/world/WorldText.h"

namespace TDCore {

/// A text that is drawn just above the sprite of its parent, wherever that is sorted.
class SpriteText : public engine::WorldText {
public:
    void OnEnable() override {
        if (const auto* sprite = object->Parent() ? object->Parent()->GetComponent<engine::Drawable>() : nullptr) {
            sortingLayer = sprite->sortingLayer;
            order = sprite->order; // of equals, the one that was switched on later lies above
        }
        WorldText::OnEnable();
    }
};

static const engine::Registered<SpriteText> registeredSpriteText;

} // namespace TDCore
