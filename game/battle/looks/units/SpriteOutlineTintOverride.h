#pragma once

#include "engine/world/SpriteRenderer.h"

/// Gives the sprite on its object and its outline one tint.
class SpriteOutlineTintOverride : public engine::Component {
public:
    bool OverrideSpriteColour = false; ///< Off, the tint is the sprite's own colour.
    engine::Color overrideSpriteColour;
    engine::Ref<engine::SpriteRenderer> outline; ///< For a sprite whose outline is a picture of its own.

    void SetColours(const engine::Color& colour);

    void Describe(engine::Fields& f) override;
    void OnCreate() override { SetColours(overrideSpriteColour); }
};
