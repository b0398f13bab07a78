#include "engine/ui/widgets/ScrollView.h"

/// A row that scrolls slowly by itself, and pauses for a while after the player has dragged it.
class AutoScrollRect : public engine::ScrollView {
public:
    static constexpr float speed = 15; ///< Units per second.
    float timeAfterInterruptResumeAutoScroll = 2;

    void Describe(engine::Fields& f) override {
        ScrollView::Describe(f);
        f("timeAfterInterruptResumeAutoScroll", timeAfterInterruptResumeAutoScroll);
    }

    void OnUpdate() override {
        if (IsDragging()) resumesAt = engine::Time::Real() + timeAfterInterruptResumeAutoScroll;
        else if (engine::Time::Real() >= resumesAt) SetVelocity(glm::max(Velocity(), glm::vec2(speed, 0)));
    }

private:
    double resumesAt = 0;
};

static const engine::Registered<AutoScrollRect> registeredAutoScrollRect;
