#pragma once

#include "engine/core/DateTime.h"
#include "engine/scene/Component.h"
#include "game/core/texts/CountdownText.h"

/// Lets the label beside it count down by the game's clock. It draws only when its text changes.
///
///     <Label/> <CountdownLabel txtTag="txtEndsIn" format="TwoUnits"/>
///     countdown->CountTo(Calendar::NextDay());
class CountdownLabel : public engine::Component {
public:
    CountdownFormat format = CountdownFormat::TwoUnits;
    std::string txtTag;      ///< A text with the time in its place {0}. Without one the time stands alone.
    std::string endedTxtTag; ///< What stands there afterwards. Without one the time stands at zero.
    /// For a form that no format has. It gets the seconds that are left, never below 0.
    std::function<std::string(double seconds)> write;
    /// Once for each end that the clock reaches while the label shows. Rules watch the `Calendar` themselves.
    engine::Event<> onEnded;

    void CountTo(engine::DateTime end);
    /// Leaves the label to others.
    void Stop() { end.reset(); }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnEnable() override { Refresh(); }

private:
    void Refresh();

    std::optional<engine::DateTime> end;
    bool wasRunning = false;
};
