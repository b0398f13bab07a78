#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

#include <functional>
#include <vector>

class LocalizedTMPro;
class PlayerInfoStatic;
class PlayerPrefab;

/// Shows the selected deck, card by card, and follows every change of it.
class RosterSection : public engine::Component {
public:
    /// What a tap on a card of the deck does; by default its window opens.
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
    std::vector<engine::Ref<engine::SceneObject>>
        slots; ///< Each takes one card. What they show without one lies below it.
    std::vector<engine::Ref<PlayerPrefab>> tiles;
    engine::Ref<LocalizedTMPro> titleText, subtitleText; ///< Either may be missing.
};
