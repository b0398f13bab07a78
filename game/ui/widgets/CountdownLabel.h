#pragma once

#include "engine/core/DateTime.h"
#include "engine/scene/Component.h"
#include "game/core/texts/CountdownText.h"

/// Makes the label on this object count down by the game's clock. It is only redrawn when its text changes.
///
///     <Label/> <CountdownLabel txtTag="txtEventEndsIn" format="TwoUnits"/>
///     countdown->CountTo(Calendar::NextDay());
class CountdownLabel : public engine::Component {
public:
    CountdownFormat format = CountdownFormat::TwoUnits;
    std::string txtTag;      ///< A text with the placeholder {0} for the time. If empty, only the time is shown.
    std::string endedTxtTag; ///< Shown when the countdown has ended. If empty, the time stays at zero.
    /// Optional. Formats the remaining seconds, which are never below 0, in a way that `format` doesn't offer.
    std::function<std::string(double seconds)> write;
    /// Raised once when the countdown reaches its end. If the label is hidden then, this happens only when it is shown
    /// again, so game rules should use the `Calendar` instead.
    engine::Event<> onEnded;

    void CountTo(engine::DateTime end);
    /// Stops the countdown, so that other code can use the label.
    void Stop() { end.reset(); }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnEnable() override { Refresh(); }

private:
    void Refresh();

    std::optional<engine::DateTime> end;
    bool wasRunning = false;
};
