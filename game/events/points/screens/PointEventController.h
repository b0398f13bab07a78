#pragma once

#include "game/events/points/PointEventInfoHandler.h"
#include "game/ui/framework/NbWindow.h"

class RewardTrack;

/// The point event's window, with its description and its track of rewards.
class PointEventController : public NbWindow {
public:
    static constexpr const char* layout = "events/PointEventWindow";
    /// Queues the window as a popup. Once it has opened, the menu doesn't open it by itself again in this session.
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
