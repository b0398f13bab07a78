/*
 * Moves the preferred width of a `LayoutElement` linearly to 50 or 0 and keeps its preferred
 * height. Each switch starts from the current width, so a quick reversal doesn't jump.
 */
#include "engine/tween/Tween.h"
#include "engine/ui/layout/LayoutElement.h"

/// Reserves space in a row while a toggle is on: `on.turnedOn="PreferredWidthLerp.SwitchPreferredSize(true)"`.
class PreferredWidthLerp : public engine::Component {
public:
    using Needs = engine::LayoutElement;
    static constexpr float openWidth = 50, seconds = 0.1f;

    void SwitchPreferredSize(bool toggled) {
        auto& element = *GetComponent<engine::LayoutElement>();
        const auto show = [&element](double width) { element.SetPreferred({width, element.Preferred().y}); };
        // Otherwise two tweens could write the width at once. Switched off at a width of 30, the
        // new one runs from 30 to 0.
        moving.Kill();
        moving = engine::Tween::Start(
            this,
            engine::Count(element.Preferred().x, toggled ? openWidth : 0, seconds, show).With(engine::Ease::Linear));
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("SwitchPreferredSize", this, &PreferredWidthLerp::SwitchPreferredSize);
    }

private:
    engine::Tween moving;
};

static const engine::Registered<PreferredWidthLerp> registeredPreferredWidthLerp;
