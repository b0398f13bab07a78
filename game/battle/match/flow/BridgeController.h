#pragma once

#include "engine/scene/Component.h"
#include "game/battle/match/MatchDescription.h"

namespace TDCore {

/// Sets up the scene from the match's description: checks both decks, applies the cards' levels, and starts the match
/// once the other side is there. In the scene, it must come before the match's other components.
class BridgeController : public engine::Component {
public:
    MatchDescription testMatch; ///< Played when the scene is opened without a match.

    /// Gives a side's towers of this kind the perks of their card's level.
    static void SetTowerCardLevel(int prefabID, int level, bool isPlayer);

    void OnCreate() override;
    void OnStart() override;
    void OnFixedUpdate() override;
    void OnDestroy() override;
    void Describe(engine::Fields& f) override;

private:
    /// Returns false if the deck can't be played.
    static bool SetTowers(bool isPlayer);
    bool IsOpponentThere() const;

    float waited = 0;
};

} // namespace TDCore
