#pragma once

#include "engine/scene/Component.h"
#include "game/events/special/EventRun.h"

class SpecialEventActiveDisplay;

/// An event on the page: its picture, and below it the entry button, a lock or the player's run.
class SpecialEventDisplay : public engine::Component {
public:
    void SetEventDisplay(const SpecialEventInfo& event);
    const EventRun& Run() const { return run; }
    /// Updates the display from the player's record.
    void Refresh();

    void Describe(engine::Fields& f) override;

private:
    void SetEventLockedVisuals();
    void UpdateEventCostDisplay();

    void OnEventButtonClick();
    void OnEventDetailsButtonClick();
    void OnLockedBGClick();

    EventRun run;
    engine::Ref<SpecialEventActiveDisplay> specialEventActive;
};
