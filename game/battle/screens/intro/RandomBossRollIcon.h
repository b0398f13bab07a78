#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

class Pulse;

namespace TDCore {

struct Boss;

/// One option of the boss roll: a boss, or a pair of them.
class RandomBossRollIcon : public engine::Component {
public:
    void SetBossIcon(const Boss& boss);
    void BossSelected();
    void BossNotSelected();
    /// Returns the text key of a boss's name.
    static std::string TagOf(std::string bossName);

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::Image> singleBossIcon, doubleBossIcon1, doubleBossIcon2;
    engine::Ref<engine::SceneObject> doubleBossIconContainer;
    engine::Ref<Pulse> tweenScale;
    engine::Ref<engine::CanvasGroup> iconContainerCanvasGroup;
    engine::Ref<engine::Label> bossNameText;
};

} // namespace TDCore
