/*
 * Turns the wheel, slows it down and reports the prize at which it rests. `Configure` must come
 * before `Spin`, since it builds the wedges and draws their prizes. `Spin` only sets `speed`;
 * `OnUpdate` then moves the wheel and tells the stopper about each pin, and the stopper's event
 * advances `currentIndex`. The prize therefore follows from the pins that have passed, not from a
 * result chosen beforehand.
 */
#include "game/progression/wheel/screens/RouletteWheel.h"

#include "engine/core/Random.h"
#include "engine/scene/Layout.h"
#include "engine/ui/widgets/Button.h"
#include "game/core/NbGameManager.h"
#include "game/progression/wheel/screens/Stopper.h"
#include "game/progression/wheel/screens/WheelItem.h"

#include <cmath>

static const engine::Registered<RouletteWheel> registeredRouletteWheel;

namespace {
constexpr float wedgeDegrees = 360.0f / RouletteWheel::wheelItems;
constexpr float speedPerForce = 2;
// The wheel's deceleration: a share of its speed per second, and a constant in degrees per second squared.
constexpr float airDrag = 0.75f, axleFriction = 16;
constexpr float restingSpeed = 0.1f;

/// Returns how many pins have passed. The pins are between the wedges.
int PinsPassedAt(float degrees) { return static_cast<int>(degrees / wedgeDegrees + 0.5f); }
} // namespace

void RouletteWheel::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("spinForce", spinForce)("wheelItemContainer", wheelItemContainer)("stopper", stopper);
    f("currentReward", currentReward)("spinButton", spinButton).Method("Spin", this, &RouletteWheel::Spin);
}

void RouletteWheel::BuildTiles() {
    for (int i = 0; i < wheelItems; ++i) {
        engine::SceneObject& wedge =
            *engine::Instantiate(engine::Layout::Template("wheel/Wedge"), wheelItemContainer.Get());
        // The wedge at `currentIndex` gets angle 0, at the stopper. With index 6, wedge 7 is at 45
        // degrees and arrives there after the wheel has turned by 45.
        wedge.transform.SetLocalAngles({0, 0, static_cast<float>(i - currentIndex) * wedgeDegrees});
        activeItems.emplace_back(wedge.GetComponent<WheelItem>());
    }
    stopper->onStopperUpdateE.Subscribe(this, &RouletteWheel::IncrementWheelIndex);
}

void RouletteWheel::Configure(std::vector<RouletteEntry> rewardEntries,
                              std::function<void(const RouletteEntry&)> onPrize) {
    // The wedges and the subscription are made once. A second subscription would advance the index
    // twice per pin.
    if (activeItems.empty()) BuildTiles();
    rewardCallback = std::move(onPrize);
    engine::Random random(static_cast<std::uint32_t>(NbGameManager::GetUtcNowTicks()));
    activeEntries = RouletteCatalog::Draw(std::move(rewardEntries), wheelItems, random);
    if (activeEntries.empty()) return engine::Log::Warning("The wheel has no prize that can be drawn");
    for (int i = 0; i < wheelItems; ++i) {
        activeItems[i]->Display(activeEntries[i]);
        activeItems[i]->SetAlpha(1);
    }
    currentReward->Display(activeEntries[currentIndex]);
}

void RouletteWheel::Spin() {
    if (IsSpinning() || activeEntries.empty()) return;
    spinButton->SetInteractable(false);
    // A force of 500 gives 750 to 1250 degrees per second. A speed above 0 is also what makes
    // `IsSpinning` true.
    speed = speedPerForce * engine::Random::Decoration().Range(0.75f * spinForce, 1.25f * spinForce);
}

void RouletteWheel::OnUpdate() {
    if (!IsSpinning()) return;
    const float seconds = engine::Time::UnscaledDelta();
    // The first pin passes after half a wedge: 20 degrees count as 0 pins, 22.5 as 1 and 67.5 as
    // 2.
    const int pinsBefore = PinsPassedAt(turned);
    turned += speed * seconds;
    // Drag alone would only shrink the speed by a share, so the constant friction is what brings
    // the wheel to rest.
    speed = speed * std::exp(-airDrag * seconds) - axleFriction * seconds;
    wheelItemContainer->transform.SetLocalAngles({0, 0, -turned});
    // A slow frame can pass several pins: 125 degrees in 0.1 seconds is more than two wedges. Each
    // pin needs its own call, or `currentIndex` would fall behind the wheel.
    for (int pin = pinsBefore; pin < PinsPassedAt(turned); ++pin) stopper->PinPassed();
    if (speed >= restingSpeed) return;
    // Friction can push the speed below 0. Setting it to 0 before the callback also ends the spin,
    // so the prize is reported once.
    speed = 0;
    for (int i = 0; i < wheelItems; ++i) activeItems[i]->SetAlpha(i == currentIndex ? 1 : 0.4f); // highlights the prize
    if (rewardCallback) rewardCallback(activeEntries.at(currentIndex));
}

void RouletteWheel::IncrementWheelIndex() {
    currentIndex = (currentIndex + 1) % wheelItems;
    currentReward->Display(activeEntries.at(currentIndex));
}
