/*
 * Writes the time left until a set moment into a label, once per second of the calendar and also
 * when the target changes or the label appears.
 */
#include "game/ui/widgets/CountdownLabel.h"

#include "engine/ui/Label.h"
#include "game/core/texts/LocText.h"
#include "game/core/time/Calendar.h"

static const engine::Registered<CountdownLabel> registeredCountdownLabel;

void CountdownLabel::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("format", format)("txtTag", txtTag)("endedTxtTag", endedTxtTag);
}

void CountdownLabel::OnCreate() {
    Calendar::onSecond.Subscribe(this, [this] {
        if (IsActive()) Refresh();
    });
}

void CountdownLabel::CountTo(engine::DateTime newEnd) {
    end = newEnd;
    // A new target that has already passed therefore doesn't raise `onEnded`.
    wasRunning = false;
    Refresh();
}

void CountdownLabel::Refresh() {
    if (!end) return;
    // Cutting off at exactly 0 is what lets the comparisons with 0 below detect the end.
    const double left = std::max(Calendar::SecondsUntil(*end), 0.0);
    std::string text = write ? write(left) : WriteCountdown(left, format);
    if (left == 0 && !endedTxtTag.empty()) text = LocText(endedTxtTag).Get();
    else if (!txtTag.empty()) text = LocText(txtTag, {text}).Get();
    GetComponent<engine::Label>()->SetText(std::move(text));
    // Only the step from above 0 to 0 raises the event; later refreshes find `wasRunning` false.
    if (std::exchange(wasRunning, left > 0) && left == 0) onEnded();
}
