/*
 * Stores a tint, gives it to the sprite if `OverrideSpriteColour` is set, and passes the sprite's
 * resulting colour on to the outline.
 */
#include "game/battle/looks/units/SpriteOutlineTintOverride.h"

static const engine::Registered<SpriteOutlineTintOverride> registeredSpriteOutlineTintOverride;

void SpriteOutlineTintOverride::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("OverrideSpriteColour", OverrideSpriteColour)("overrideSpriteColour", overrideSpriteColour)("outline", outline);
}

void SpriteOutlineTintOverride::SetColours(const engine::Color& colour) {
    overrideSpriteColour = colour;
    auto* sprite = GetComponent<engine::SpriteRenderer>();
    if (sprite == nullptr) return;
    if (OverrideSpriteColour) sprite->color = colour;
    // Must follow the override above, or the outline would get the sprite's previous colour.
    if (outline) outline->color = sprite->color;
}
