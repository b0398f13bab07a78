#include "engine/drawing/Audience.h"
#include "engine/scene/Layout.h"
#include "engine/tween/Tween.h"
#include "engine/world/SpriteRenderer.h"
#include "engine/world/WorldText.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

using engine::Ease;

/// Shows a skill's medal rising from the tower on which the skill has taken effect.
class SkillSigns : public engine::Component {
public:
    static constexpr float popSeconds = 0.22f, riseSeconds = 0.9f, leaveSeconds = 0.15f;
    static constexpr float rise = 0.45f;        ///< In units.
    static constexpr float farthestName = 1.7f; ///< In units from the middle, so that a long name stays on the screen.
    static constexpr double secondsBetweenNames = 10; ///< Keeps a skill that acts constantly from covering the board.

    engine::TemplateName look;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("look", look);
    }

    void OnCreate() override { LevelPerk::onActedE.Subscribe(this, &SkillSigns::Show); }

private:
    void Show(const LevelPerk& skill, bool isPlayer, const glm::vec3& position) {
        if (!engine::Audience::IsThere()) return;
        const engine::Ref<engine::SceneObject> sign = engine::Instantiate(*look, object);
        sign->transform.SetPosition(position);
        sign->transform.SetRotation(TowerManager::Upright());
        sign->Find("Icon")->GetComponent<engine::SpriteRenderer>()->picture = skill.perkIcon;
        if (double& next = nextName[{isPlayer, skill.StaticPerkId}]; engine::Time::Real() >= next) {
            next = engine::Time::Real() + secondsBetweenNames;
            engine::SceneObject& name = *sign->Find("Name");
            name.GetComponent<engine::WorldText>()->text = skill.PerkName();
            const float inwards = std::clamp(position.x, -farthestName, farthestName) - position.x;
            name.transform.SetPosition(name.transform.Position() + glm::vec3(inwards, 0, 0));
        }

        sign->transform.SetLocalScale(0.2f);
        const glm::vec3 top = sign->transform.LocalPosition() + TowerManager::Upright() * glm::vec3(0, 0, rise);
        engine::Tween::Start(this, ScaleTo(*sign, 1, popSeconds).With(Ease::OutBack))
            .Join(MoveLocallyTo(*sign, top, riseSeconds).With(Ease::OutCubic))
            .Append(ScaleTo(*sign, 0.01f, leaveSeconds).With(Ease::InQuad))
            .OnComplete([sign] { engine::Destroy(sign.Get()); })
            .UseGameTime();
    }

    /// For each side and skill, the real time from which its name may be shown again.
    std::map<std::pair<bool, int>, double> nextName;
};

static const engine::Registered<SkillSigns> registeredSkillSigns;

} // namespace TDCore
