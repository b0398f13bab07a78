#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "engine/ui/Image.h"

class LocalizedTMPro;

namespace TDCore {

class RandomBossRollIcon;
struct Boss;

/// The window of `BossRoll`: the available bosses scroll past, slow down, and stop on the one that was rolled.
class UIOverlayRandomBoss : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnCreate() override;

private:
    engine::Routine RollBosses(std::vector<Boss> bossList, int rolled);
    void SetupBossIconContainer(const std::vector<Boss>& bossList);
    /// Scrolls the ring of icons. At position 2, the third icon is in the middle.
    void Scroll(float position);
    void Mark(const Boss& boss, int rolled);

    engine::Ref<engine::SceneObject> parentContainer, reel;
    engine::TemplateName bossIconPrefab;
    engine::Ref<engine::Image> gradientBottom;
    engine::Ref<LocalizedTMPro> hintText;

    std::vector<engine::Ref<RandomBossRollIcon>> currentIcons;
    engine::RoutineHandle rollRoutine;
};

} // namespace TDCore
