#pragma once

#include "engine/scene/Component.h"

class PlayerInfoStatic;
class SmallCard;
namespace engine {
class Label;
}

/// A card that was won, with its name and how many.
class RewardPopupPlayerCard : public engine::Component {
public:
    /// A count below 1 isn't shown.
    void SetPlayerCard(const PlayerInfoStatic& card, int count);
    /// The count is one of upgrades, and the card shows the level that they have led to.
    void SetUpgradedCard(const PlayerInfoStatic& card, int count);

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<SmallCard> tile;
    engine::Ref<engine::Label> playerName, cardCount;
    engine::Ref<engine::SceneObject> upgradeMark, newMark;
};
