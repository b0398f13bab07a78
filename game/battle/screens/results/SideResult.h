#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Label.h"

namespace TDCore {

class HealthBar;

/// Shows how one side did in the match: its lives, its trophies, and each card's share of the side's damage.
class SideResult : public engine::Component {
public:
    void Show(bool isPlayer, bool hasWon);
    /// If `change` is 0, only the total is shown.
    void ShowTrophies(int change, int total);

    void Describe(engine::Fields& f) override;

private:
    void ShowShares(bool isPlayer);

    engine::Ref<HealthBar> lives;
    engine::Ref<engine::SceneObject> crown, roleText;
    engine::Ref<engine::Label> plusMinus, trophiesText;
    engine::Ref<engine::SceneObject> roster; ///< Has a child for each position of the deck.
    engine::TemplateName share;
};

} // namespace TDCore
