#pragma once

#include "engine/scene/Component.h"
#include "game/progression/wheel/RouletteEntry.h"

#include <functional>

namespace engine {
class Button;
}
class Stopper;
class WheelItem;

/// A wheel of eight prizes that is turned once. It names the one that it stops on, and gives nothing itself.
class RouletteWheel : public engine::Component {
public:
    static constexpr int wheelItems = 8;
    float spinForce = 500; ///< A spin has a quarter more or less.

    /// Without an entry that can be drawn, the wheel can't be turned.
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
    int currentIndex = 6;        ///< The wedge under the stopper.
    float turned = 0, speed = 0; ///< Degrees clockwise, and a second.
};
