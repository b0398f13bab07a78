#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

#include <functional>
#include <vector>

class LocalizedTMPro;
class PlayerInfoStatic;
class PlayerPrefab;

/// Shows the cards of the selected deck, and updates itself when the deck changes.
class RosterSection : public engine::Component {
public:
    /// Called when a card of the deck is tapped. By default, this opens the card's window.
    std::function<void(const PlayerInfoStatic& card, int slot)> onTap;

    const std::vector<engine::Ref<PlayerPrefab>>& Tiles() const { return tiles; }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnPlayerChange(const PlayerInfoStatic* card);
    void Show();

    engine::TemplateName playerPrefab;
    /// The places for the cards. A card covers the place's own children.
    std::vector<engine::Ref<engine::SceneObject>> slots;
    std::vector<engine::Ref<PlayerPrefab>> tiles;
    engine::Ref<LocalizedTMPro> titleText, subtitleText; ///< Both are optional.
};
