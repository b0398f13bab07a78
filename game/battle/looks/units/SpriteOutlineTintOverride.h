#pragma once

#include "engine/world/SpriteRenderer.h"

/// Gives the sprite on its object and the sprite's outline the same tint.
class SpriteOutlineTintOverride : public engine::Component {
public:
    bool OverrideSpriteColour = false; ///< If false, the tint is the sprite's own colour.
    engine::Color overrideSpriteColour;
    engine::Ref<engine::SpriteRenderer> outline; ///< For a sprite whose outline is a separate picture.

    void SetColours(const engine::Color& colour);

    void Describe(engine::Fields& f) override;
    void OnCreate() override { SetColours(overrideSpriteColour); }
};
