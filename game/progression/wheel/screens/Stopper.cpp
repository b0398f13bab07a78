/*
 * Knocks the pointer aside for each pin and lets it spring back, then raises the event that
 * advances the wheel's index. A new pin replaces a swing that is still running.
 */
#include "game/progression/wheel/screens/Stopper.h"

#include "game/device/AudioManager.h"

static const engine::Registered<Stopper> registeredStopper;

void Stopper::PinPassed() {
    swinging.Kill();
    Transform().SetLocalAngles({0, 0, 28});
    swinging = engine::Tween::Start(this, engine::TurnLocallyTo(*object, {0, 0, 0}, 0.22f).With(engine::Ease::OutBack));
    AudioManager::PlaySFX("UI_Tab");
    onStopperUpdateE();
}
