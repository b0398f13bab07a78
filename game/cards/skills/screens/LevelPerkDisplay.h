#pragma once

#include "engine/scene/Component.h"
#include "game/ui/localization/LocalizedTMPro.h"

class NbButton;
namespace engine {
class Image;
}

namespace TDCore {
class LevelPerk;

/// A skill in the window where the player chooses one for a card.
class LevelPerkDisplay : public engine::Component {
public:
    void Display(const LevelPerk& perk, int cardLevel, bool isSelected);
    void Select(); ///< The button of the row.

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
