#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
}

/// The signal bars of one side of a match.
class PingGraph : public engine::Component {
public:
    static constexpr int pingForFullBars = 30, pingForNoBars = 300; ///< In milliseconds.
    static int GetBarsForPing(int ping, int availableBars);

    bool isPlayer = true;

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine Fill();
    void ShowBars(int bars);

    std::vector<engine::Ref<engine::Image>> pingObjects; ///< From the shortest to the tallest.
};
