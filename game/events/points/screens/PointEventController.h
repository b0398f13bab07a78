#pragma once

#include "game/events/points/PointEventInfoHandler.h"
#include "game/ui/framework/NbWindow.h"

class RewardTrack;

/// The point event's window: what it is about, and the track of its rewards.
class PointEventController : public NbWindow {
public:
    static constexpr const char* layout = "events/PointEventWindow";
    /// Asks for the window; it is then not asked for again when the menu opens.
    static void Surface();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void SetDisplayInfo();
    void PopulateContainer();
    void ShowRewards();
    void SetAllRewardsProgress();
    void SendEventOpenEvent() const;

    engine::Ref<RewardTrack> track;
    std::optional<PointEventInfoHandler> event;
    engine::Tween filling;
};
