#pragma once

#include "engine/scene/Component.h"
#include "game/battle/match/MatchDescription.h"

namespace TDCore {

/// Carries the match's description into the scene: checks both decks, gives the cards their levels, and lets the match
/// begin when the opponent is there. It comes first in the scene.
class BridgeController : public engine::Component {
public:
    MatchDescription testMatch; ///< Played when the scene is opened without a match.

    /// Gives a side's towers of a kind what their card's level brings.
    static void SetTowerCardLevel(int prefabID, int level, bool isPlayer);

    void OnCreate() override;
    void OnStart() override;
    void OnFixedUpdate() override;
    void OnDestroy() override;
    void Describe(engine::Fields& f) override;

private:
    /// False when the deck can't be played.
    static bool SetTowers(bool isPlayer);
    bool IsOpponentThere() const;

    float waited = 0;
};

} // namespace TDCore
