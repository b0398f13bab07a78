/*
 * Picks and applies a unit frame's two colours and passes the unit's animation triggers to the
 * frame's animator. InitFrame shows the animator's object, subscribes once and then runs the
 * SetFrame and SetColour hooks. Reset only hides that object, so the subscription lasts into the
 * next InitFrame.
 */
#include "game/battle/looks/units/UnitFrame.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/looks/units/SpriteOutlineTintOverride.h"
#include "game/battle/units/unit/Unit.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<UnitFrame> registeredUnitFrame;

constexpr float readable = 0.4f;

// Weights green most and blue least, since eyes do too; the weights add up to 6, so white gives 1.
static float Luminance(const engine::Color& c) { return (2 * c.r + 3 * c.g + c.b) / 6; }

engine::Color UnitFrame::DisplayColour() const {
    // The bar is at most 0.4. With base 0.1 and highlight 0.3 it is 0.3, so the highlight wins;
    // with base 0.5 and highlight 0.9 it is 0.4, so the base stays.
    const float wanted = std::min(Luminance(highlightColour), readable);
    return (Luminance(baseColour) >= wanted ? baseColour : highlightColour).WithAlpha(1);
}

engine::Color UnitFrame::BackgroundColour() const {
    // If both are below 0.4, the base is taken even if the highlight is darker: base 0.3 and
    // highlight 0.1 compare 0.3 with 0.4.
    const bool baseIsDark = Luminance(baseColour) < std::max(Luminance(highlightColour), readable);
    return (baseIsDark ? baseColour : highlightColour).WithAlpha(1) * engine::Color{0.2f, 0.2f, 0.2f, 1};
}

void UnitFrame::InitFrame(Unit& unit) {
    if (frameAnimator) frameAnimator->object->SetActive(true);
    if (!std::exchange(listens, true))
        unit.animations.TileAnimationTrigger.Subscribe(this, &UnitFrame::AnimationTrigger);
    SetFrame();
    SetColour();
}

void UnitFrame::Reset(Unit&) {
    if (frameAnimator) frameAnimator->object->SetActive(false);
}

static void PaintSprite(engine::SpriteRenderer& sprite, const engine::Color& colour) {
    sprite.color = colour;
    // A sprite with a tint override needs the colour there as well.
    if (auto* tint = sprite.GetComponent<SpriteOutlineTintOverride>()) tint->SetColours(colour);
}

void UnitFrame::Paint(const engine::Color& base, const engine::Color& highlight) const {
    for (const auto& sprite : frameBaseImages) PaintSprite(*sprite, base);
    for (const auto& image : frameBaseUIImages) image->color = base;
    for (const auto& sprite : frameHighlightImages) PaintSprite(*sprite, highlight);
    for (const auto& image : frameHighlightUIImages) image->color = highlight;
}

void UnitFrame::AnimationTrigger(const std::string& trigger) {
    if (frameAnimator) frameAnimator->SetTrigger(trigger);
}

void UnitFrame::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("baseColour", baseColour)("highlightColour", highlightColour)("frameAnimator", frameAnimator);
    f("frameBaseImages", frameBaseImages)("frameHighlightImages", frameHighlightImages)("frameBaseUIImages",
                                                                                        frameBaseUIImages);
    f("frameHighlightUIImages", frameHighlightUIImages);
}

} // namespace TDCore
