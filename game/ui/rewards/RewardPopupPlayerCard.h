#pragma once

#include "engine/scene/Component.h"

class PlayerInfoStatic;
class SmallCard;
namespace engine {
class Label;
}

/// A card in the reward popup, with its name and count.
class RewardPopupPlayerCard : public engine::Component {
public:
    /// Hides `count` if it is below 1.
    void SetPlayerCard(const PlayerInfoStatic& card, int count);
    /// Shows the card's new level. Here, `count` is the number of upgrades.
    void SetUpgradedCard(const PlayerInfoStatic& card, int count);

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<SmallCard> tile;
    engine::Ref<engine::Label> playerName, cardCount;
    engine::Ref<engine::SceneObject> upgradeMark, newMark;
};
