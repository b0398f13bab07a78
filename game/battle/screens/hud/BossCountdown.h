#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

class Pulse;

namespace TDCore {

struct Boss;

/// Shows which boss comes next and when, and how many creeps are on each road.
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
    engine::Ref<engine::SceneObject> waitingSign;                 ///< Shown while the next boss is rolled.
    engine::Ref<engine::SceneObject> playerCreepBar, oppCreepBar; ///< Their first child is copied for each mark.
    engine::Ref<engine::Image> bossIcon, bossIconFirst;
    engine::Ref<engine::Label> timeText;
    engine::Ref<Pulse> timePulse;
    int shownSeconds = -1; ///< -1 while the countdown isn't running.
};

} // namespace TDCore
