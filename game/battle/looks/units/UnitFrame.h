#pragma once

#include "engine/values/Color.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class Image;
class SpriteRenderer;
} // namespace engine

namespace TDCore {

class Unit;

/// What surrounds a unit, in the colours of its card. It hears what happens to the unit, and answers with its own
/// animations.
class UnitFrame : public engine::Component {
public:
    engine::Color baseColour, highlightColour;
    std::vector<engine::Ref<engine::SpriteRenderer>> frameBaseImages, frameHighlightImages;
    std::vector<engine::Ref<engine::Image>> frameBaseUIImages, frameHighlightUIImages;
    engine::Ref<engine::Animator> frameAnimator; ///< Its object is shown while there is a unit.

    /// The one of the two that reads better on the board.
    engine::Color DisplayColour() const;
    /// A fifth of the darker one.
    engine::Color BackgroundColour() const;

    /// The unit has become active.
    virtual void InitFrame(Unit& unit);
    /// A creep has its numbers for this life.
    virtual void InitSpawn() {}
    /// The unit is gone.
    virtual void Reset(Unit& unit);

    void Describe(engine::Fields& f) override;

protected:
    virtual void SetFrame() {}
    virtual void SetColour() { Paint(baseColour, highlightColour); }
    virtual void AnimationTrigger(const std::string& trigger);
    void Paint(const engine::Color& base, const engine::Color& highlight) const;

private:
    bool listens = false; ///< For all lives of its unit: a creep from the pool allocates nothing.
};

} // namespace TDCore
