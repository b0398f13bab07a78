#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "game/ui/localization/LocalizedTMPro.h"

#include <vector>

class PlayerInfoStatic;
namespace engine {
class Image;
}

namespace TDCore {
class LevelPerk;

/// Shows the skills of a card. The player chooses one of them for matches, or none.
class LevelPerkWindow : public engine::Component {
public:
    static void Open(const PlayerInfoStatic& card);
    void DeselectPerk(); ///< Called by the button that removes the chosen skill.

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void DisplayForInfoStatic(const PlayerInfoStatic& card);
    void OnPerkSelected(int card, const LevelPerk* perk);
    void Show();

    const PlayerInfoStatic* thisInfoStatic = nullptr;
    std::vector<const LevelPerk*> perks; ///< One for each row.
    engine::TemplateName perkPrefab;
    engine::Ref<engine::SceneObject> perkContainer;
    engine::Ref<LocalizedTMPro> WindowTitle;
    engine::Ref<engine::Label> SelectedSkillTitle;
    engine::Ref<engine::Image> SelectedSkillIcon;
    engine::Ref<engine::SceneObject> removeButton;
};

} // namespace TDCore
