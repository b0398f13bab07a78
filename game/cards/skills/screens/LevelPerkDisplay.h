#pragma once

#include "engine/scene/Component.h"
#include "game/ui/localization/LocalizedTMPro.h"

class NbButton;
namespace engine {
class Image;
}

namespace TDCore {
class LevelPerk;

/// A row for one skill in the window where the player chooses a card's skill.
class LevelPerkDisplay : public engine::Component {
public:
    void Display(const LevelPerk& perk, int cardLevel, bool isSelected);
    void Select(); ///< Called by the row's button.

    void Describe(engine::Fields& f) override;

private:
    const LevelPerk* thisPerk = nullptr;
    engine::Ref<engine::Image> PerkIcon;
    engine::Ref<engine::Label> PerkTitle, PerkDescription;
    engine::Ref<LocalizedTMPro> PerkUnlockLevel;
    engine::Ref<engine::SceneObject> PerkLockedVisuals, PerkSelectedVisuals;
    engine::Ref<NbButton> PerkSelectButton;
};

} // namespace TDCore
