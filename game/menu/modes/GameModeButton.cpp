/*
 * Keeps the boost mark in step with Boosts while the button is enabled: it subscribes, then asks
 * once for the present state, since a boost may already be running, and ignores news about the
 * other mode.
 */
#include "game/menu/modes/GameModeButton.h"

static const engine::Registered<GameModeButton> registeredGameModeButton;

void GameModeButton::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("isPVP", isPVP)("boostedVisuals", boostedVisuals);
}

void GameModeButton::OnEnable() {
    Boosts::OnGameModeBoosted.Subscribe(this, &GameModeButton::ShowBoostVisuals);
    ShowBoostVisuals(Mode(), Boosts::GetGameModeBoosted(Mode()));
}

void GameModeButton::OnDisable() { Boosts::OnGameModeBoosted.Unsubscribe(this); }

void GameModeButton::ShowBoostVisuals(Boosts::BoostMode mode, bool show) {
    if (mode == Mode() && boostedVisuals) boostedVisuals->SetActive(show);
}
