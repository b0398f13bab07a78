#pragma once

/// Lets a kind of event add its own steps to a run. No event uses this yet.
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
