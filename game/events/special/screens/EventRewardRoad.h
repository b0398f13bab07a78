#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "game/core/Enums.h"

class EventRun;
class RewardTrack;

/// A tile for each win of a run, beside a rail that fills with them.
class EventRewardRoad : public engine::Component {
public:
    void UpdateRewardProgress(const EventRun& run);

    void Describe(engine::Fields& f) override;

private:
    void Fill(int fromWins, int toWins);

    engine::Ref<RewardTrack> track;
    engine::Tween filling;
    std::optional<int> shownWins;
    /// Outlives the menu, so that the player who comes back from a match sees his win arrive.
    inline static std::map<EventID, int> seenWins;
};
