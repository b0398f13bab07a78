#pragma once

#include "engine/scene/Component.h"

class NbButton;
class PlayerInfoStatic;

/// Selects one of the player's decks. Some decks require the season's pass.
class ToggleRoster : public engine::Component {
public:
    void TogglePointerClicked(int deck);

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    static constexpr int firstVipDeck = 2;
    void OnPlayerChange(const PlayerInfoStatic*) { Show(); }
    void OnVipChange(bool) { Show(); }
    void Show();

    std::vector<engine::Ref<NbButton>> rosterSelectButtons; ///< In the order of the decks.
    std::vector<engine::Ref<engine::SceneObject>> locks;
};
