#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Button;
class Label;
} // namespace engine
class PlayerInfoStatic;
class SmallCard;

/// A card in the exchange, with a number of copies.
class ExchangePlayerPrefab : public engine::Component {
public:
    void SetPlayer(const PlayerInfoStatic& card, int count);
    const PlayerInfoStatic* Player() const { return player; }
    /// Updates a card in the grid. The number of remaining copies turns red if it is too low to give the card again.
    void ShowChoice(int copiesLeft, bool hasEnough, bool fitsRarity, bool isSelected);
    engine::Button& Button() const { return *nbButton; }

    void Describe(engine::Fields& f) override;

private:
    const PlayerInfoStatic* player = nullptr;
    engine::Ref<SmallCard> face;
    engine::Ref<engine::Button> nbButton;
    engine::Ref<engine::Label> availableCountText;
    engine::Ref<engine::SceneObject> lockedContainer, checkmarkIconContainer;
};
