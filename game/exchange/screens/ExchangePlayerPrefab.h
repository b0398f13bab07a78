#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Button;
class Label;
} // namespace engine
class PlayerInfoStatic;
class SmallCard;

/// A card in the exchange, with a number of its copies.
class ExchangePlayerPrefab : public engine::Component {
public:
    void SetPlayer(const PlayerInfoStatic& card, int count);
    const PlayerInfoStatic* Player() const { return player; }
    /// In the grid. The copies that are left turn red when they are too few to give again.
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
