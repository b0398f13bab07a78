#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"

class PlayerInfoStatic;

namespace TDCore {
class LevelPerk;

/// Shows a small icon of the skill that a side has chosen for a card. Updates itself when the player's choice changes.
class LevelPerkBadge : public engine::Component {
public:
    void UpdateVisuals(const PlayerInfoStatic& newCard, bool ofPlayer);
    /// Shows the skill with this `StaticPerkId`, for example one from the match history. -1 changes nothing.
    void UpdateVisuals(int perkId);

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnPerkSelected(int changedCard, const LevelPerk* perk);
    void Show(const LevelPerk* perk);

    engine::Ref<engine::SceneObject> badgeIconContainer;
    engine::Ref<engine::Image> badgeIcon;
    int card = -1;
    bool isPlayer = true;
};

} // namespace TDCore
