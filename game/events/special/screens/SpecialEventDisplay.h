#pragma once

#include "engine/scene/Component.h"
#include "game/events/special/EventRun.h"

class SpecialEventActiveDisplay;

/// One event on the page: its picture, and under it either the way in or the player's run.
class SpecialEventDisplay : public engine::Component {
public:
    void SetEventDisplay(const SpecialEventInfo& event);
    const EventRun& Run() const { return run; }
    /// Shows the face that the record asks for.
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
