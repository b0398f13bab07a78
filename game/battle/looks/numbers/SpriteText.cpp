#include "engine/world/WorldText.h"

namespace TDCore {

/// A text that is drawn just above its parent's sprite, whatever sorting layer and order the sprite has.
class SpriteText : public engine::WorldText {
public:
    void OnEnable() override {
        if (const auto* sprite = object->Parent() ? object->Parent()->GetComponent<engine::Drawable>() : nullptr) {
            sortingLayer = sprite->sortingLayer;
            order = sprite->order; // with the same order and depth, the one that was enabled later is on top
        }
        WorldText::OnEnable();
    }
};

static const engine::Registered<SpriteText> registeredSpriteText;

} // namespace TDCore
