#pragma once

#include "engine/scene/Component.h"

class StaticRosterDisplay;
struct ArenaInfo;

/// Shows what to expect in an arena: symbols for its rounds as described in the catalog, and either the deck that the
/// player would use there or the cards that the arena unlocks. Layouts only need the symbols that their catalog uses.
class ArenaConditionsContainer : public engine::Component {
public:
    inline static bool showsCardsOfArena = false; ///< Testers can turn this on.

    void InitContainer(const ArenaInfo& arena);

    void Describe(engine::Fields& f) override;

private:
    void FillPoolOfCards(int arena);

    std::vector<engine::Ref<engine::SceneObject>> powerUpsContainer; ///< One symbol for each round.
    /// At most one of these symbols is shown, depending on how busy the rounds are.
    std::vector<engine::Ref<engine::SceneObject>> trafficContainer;
    engine::Ref<engine::SceneObject> oncomingContainer, offRoadContainer;
    engine::Ref<StaticRosterDisplay> cardsContainer;
};
