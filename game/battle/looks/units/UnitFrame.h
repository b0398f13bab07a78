#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Color.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class Image;
class SpriteRenderer;
} // namespace engine

namespace TDCore {

class Unit;

/// The frame around a unit, in the unit's colours. It plays its own animations when something happens to the unit.
class UnitFrame : public engine::Component {
public:
    engine::Color baseColour, highlightColour;
    std::vector<engine::Ref<engine::SpriteRenderer>> frameBaseImages, frameHighlightImages;
    std::vector<engine::Ref<engine::Image>> frameBaseUIImages, frameHighlightUIImages;
    engine::Ref<engine::Animator> frameAnimator; ///< Its object is shown while there is a unit.

    /// Returns `baseColour`, or `highlightColour` if that is brighter and `baseColour` is too dark for the board.
    engine::Color DisplayColour() const;
    /// Returns `baseColour` or `highlightColour`, usually the darker one, at a fifth of its brightness.
    engine::Color BackgroundColour() const;

    /// Called when the unit has become active.
    virtual void InitFrame(Unit& unit);
    /// Called when a creep has received its stats for this life.
    virtual void InitSpawn() {}
    /// Called when the unit is gone.
    virtual void Reset(Unit& unit);

    void Describe(engine::Fields& f) override;

protected:
    virtual void SetFrame() {}
    virtual void SetColour() { Paint(baseColour, highlightColour); }
    virtual void AnimationTrigger(const std::string& trigger);
    void Paint(const engine::Color& base, const engine::Color& highlight) const;

private:
    /// Whether the frame is subscribed to its unit's animations. It stays subscribed when the unit is reused, so that a
    /// creep from the pool doesn't allocate.
    bool listens = false;
};

} // namespace TDCore
