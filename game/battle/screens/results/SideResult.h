#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Label.h"

namespace TDCore {

class HealthBar;

/// How one side has come out of the match: its lives, its trophies, and each card's share of its damage.
class SideResult : public engine::Component {
public:
    void Show(bool isPlayer, bool hasWon);
    /// No change shows nothing.
    void ShowTrophies(int change, int total);

    void Describe(engine::Fields& f) override;

private:
    void ShowShares(bool isPlayer);

    engine::Ref<HealthBar> lives;
    engine::Ref<engine::SceneObject> crown, roleText;
    engine::Ref<engine::Label> plusMinus, trophiesText;
    engine::Ref<engine::SceneObject> roster; ///< Its children are the places of the deck.
    engine::TemplateName share;
};

} // namespace TDCore
