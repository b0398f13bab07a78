#pragma once

#include "engine/scene/Component.h"
#include "game/progression/wheel/RouletteEntry.h"

#include <functional>

namespace engine {
class Button;
}
class Stopper;
class WheelItem;

/// A wheel with eight prizes. It can be spun once, and reports the prize that it stops at, but doesn't give it.
class RouletteWheel : public engine::Component {
public:
    static constexpr int wheelItems = 8;
    float spinForce = 500; ///< The force of each spin differs from this by up to a quarter.

    /// If no entry can be drawn, the wheel can't be spun.
    void Configure(std::vector<RouletteEntry> rewardEntries, std::function<void(const RouletteEntry&)> onPrize);
    void Spin();
    bool IsSpinning() const { return speed > 0; }

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    void BuildTiles();
    void IncrementWheelIndex();

    engine::Ref<engine::SceneObject> wheelItemContainer;
    engine::Ref<Stopper> stopper;
    engine::Ref<WheelItem> currentReward;
    engine::Ref<engine::Button> spinButton;

    std::function<void(const RouletteEntry&)> rewardCallback;
    std::vector<RouletteEntry> activeEntries;
    std::vector<engine::Ref<WheelItem>> activeItems;
    int currentIndex = 6;        ///< The wedge at the stopper.
    float turned = 0, speed = 0; ///< In degrees clockwise, and degrees per second.
};
