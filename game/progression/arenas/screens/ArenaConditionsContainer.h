#pragma once

#include "engine/scene/Component.h"

class StaticRosterDisplay;
struct ArenaInfo;

/// What awaits the player in an arena: signs for what its catalog record says of its rounds, and the deck that he would
/// take there, or the cards that the arena brings. A layout has the signs that its catalog needs.
class ArenaConditionsContainer : public engine::Component {
public:
    inline static bool showsCardsOfArena = false; ///< Testers may ask for them.

    void InitContainer(const ArenaInfo& arena);

    void Describe(engine::Fields& f) override;

private:
    void FillPoolOfCards(int arena);

    std::vector<engine::Ref<engine::SceneObject>> powerUpsContainer; ///< One sign for each round.
    std::vector<engine::Ref<engine::SceneObject>> trafficContainer;  ///< One of them, by how busy the rounds are.
    engine::Ref<engine::SceneObject> oncomingContainer, offRoadContainer;
    engine::Ref<StaticRosterDisplay> cardsContainer;
};
