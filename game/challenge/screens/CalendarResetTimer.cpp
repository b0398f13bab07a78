/*
 * Shows the time left until the next reset in a label on the same object. Enabling the object
 * fetches the reset time anew, and each update rewrites the label only when the whole second has
 * changed.
 */
#include "engine/ui/Label.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/Calendar.h"

/// Makes this object's label count down to midnight in UTC, although the challenge changes at local midnight.
class CalendarResetTimer : public engine::Component {
public:
    std::string timeFormat = "%H:%M:%S";

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("timeFormat", timeFormat);
    }

    void OnEnable() override {
        nextResetTime = Calendar::NextDay();
        OnUpdate();
    }

    void OnUpdate() override {
        const engine::DateTime left{std::max<std::int64_t>(nextResetTime.ticks - NbGameManager::GetUtcNowTicks(), 0)};
        // `left` was computed before this line, so zero is still shown once and the new countdown
        // starts with the next update.
        if (left.ticks == 0) nextResetTime = Calendar::NextDay();
        const std::int64_t seconds = left.ticks / engine::Clock::ticksPerSecond;
        if (std::exchange(shownSeconds, seconds) != seconds)
            GetComponent<engine::Label>()->SetText(left.Format(timeFormat.c_str()));
    }

private:
    engine::DateTime nextResetTime;
    std::int64_t shownSeconds = -1;
};

static const engine::Registered<CalendarResetTimer> registeredCalendarResetTimer;
