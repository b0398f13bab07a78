#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "game/core/Enums.h"

class EventRun;
class RewardTrack;

/// A tile for each win of a run, above a rail that fills as the player wins.
class EventRewardRoad : public engine::Component {
public:
    void UpdateRewardProgress(const EventRun& run);

    void Describe(engine::Fields& f) override;

private:
    void Fill(int fromWins, int toWins);

    engine::Ref<RewardTrack> track;
    engine::Tween filling;
    std::optional<int> shownWins;
    /// The wins that the road last showed. Outlives the menu, so that a player who returns from a match sees the new
    /// win being added.
    inline static std::map<EventID, int> seenWins;
};
