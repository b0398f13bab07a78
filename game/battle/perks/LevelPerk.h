#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"

namespace TDCore {

/// A perk that a player has chosen for a card. Each kind is a component of its own that changes the side's matches; the
/// database's templates also tell the menu what there is to choose.
class LevelPerk : public engine::Component {
public:
    int towerStaticId = -1; ///< The card that it is for.
    int prefabID = -1;
    int StaticPerkId = -1;                 ///< What players' records, opponents and recordings call it.
    std::string perkName, perkDescription; ///< Without translation.
    engine::Picture perkIcon;
    int unlockLevel = 0;  ///< The card's shown level from which it can be chosen.
    int unlockSeason = 0; ///< The season from which it is offered.

    bool IsPlayer = false; ///< The side of one that plays along.

    // In the player's language.
    std::string PerkName() const;
    std::string PerkDescription() const;

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
