#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

class Pulse;

namespace TDCore {

struct Boss;

/// Which boss comes and when, and a mark for each creep on either road: those that are left then join the boss.
class BossCountdown : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    void OnBossChosen(int index, const Boss& boss);
    void ShowSeconds(int seconds);
    void AnnounceBoss();
    void ShowCreeps(bool areCounted);

    static constexpr int creepMarks = 12;
    static constexpr int urgentSeconds = 10;

    engine::Ref<engine::SceneObject> bossInfoContainer, roundInfoText, bossArrivedBanner;
    engine::Ref<engine::SceneObject> waitingSign;                 ///< Has the place while the next boss is rolled.
    engine::Ref<engine::SceneObject> playerCreepBar, oppCreepBar; ///< Their first child is copied for all marks.
    engine::Ref<engine::Image> bossIcon, bossIconFirst;
    engine::Ref<engine::Label> timeText;
    engine::Ref<Pulse> timePulse;
    int shownSeconds = -1; ///< None while the countdown doesn't run.
};

} // namespace TDCore
