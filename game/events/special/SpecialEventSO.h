#pragma once

/// Where a kind of event can add steps of its own to a run. None has any so far.
class SpecialEventSO {
public:
    virtual ~SpecialEventSO() = default;

    int eventId = 0;
    int EventId() const { return eventId; }

    virtual void OnStartSpecialEvent() {}
    virtual void OnContinueSpecialEvent() {}
    virtual void OnFinishSpecialEvent() {}
};

class DraftSpecialEventSO : public SpecialEventSO {};
class RandomRosterSpecialEventSO : public SpecialEventSO {};
