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

/// The skills of a card. The player takes one of them into the matches, or none.
class LevelPerkWindow : public engine::Component {
public:
    static void Open(const PlayerInfoStatic& card);
    void DeselectPerk(); ///< The button that takes the skill away.

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void DisplayForInfoStatic(const PlayerInfoStatic& card);
    void OnPerkSelected(int card, const LevelPerk* perk);
    void Show();

    const PlayerInfoStatic* thisInfoStatic = nullptr;
    std::vector<const LevelPerk*> perks; ///< One row each.
    engine::TemplateName perkPrefab;
    engine::Ref<engine::SceneObject> perkContainer;
    engine::Ref<LocalizedTMPro> WindowTitle;
    engine::Ref<engine::Label> SelectedSkillTitle;
    engine::Ref<engine::Image> SelectedSkillIcon;
    engine::Ref<engine::SceneObject> removeButton;
};

} // namespace TDCore
