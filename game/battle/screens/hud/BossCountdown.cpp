#include "game/battle/screens/hud/BossCountdown.h"

#include "engine/text/Look.h"
#include "engine/ui/CanvasGroup.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/screens/kit/UI.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/bosses/Boss.h"
#include "game/ui/effects/Pulse.h"

#include <algorithm>
#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<BossCountdown> registeredBossCountdown;

void BossCountdown::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("bossInfoContainer", bossInfoContainer)("timeText", timeText)("timePulse", timePulse);
    f("roundInfoText", roundInfoText)("bossArrivedBanner", bossArrivedBanner);
    f("waitingSign", waitingSign)("bossIcon", bossIcon)("bossIconFirst", bossIconFirst);
    f("playerCreepBar", playerCreepBar)("oppCreepBar", oppCreepBar);
}

void BossCountdown::OnCreate() {
    for (const auto& bar : {playerCreepBar, oppCreepBar})
        while (bar->Children().size() < creepMarks) UI::Clone(*bar->Child(0));
    onNextBossE.Subscribe(this, [this](const std::vector<Boss>&) {
        bossIcon->object->SetActive(false);
        bossIconFirst->object->SetActive(false);
        roundInfoText->SetActive(false);
        waitingSign->SetActive(true);
    });
    onCloseNextBossWindowE.Subscribe(this, &BossCountdown::OnBossChosen);
}

void BossCountdown::OnBossChosen(int, const Boss& boss) {
    if (boss.icons.empty()) return;
    const bool isPair = boss.icons.size() > 1;
    bossIconFirst->SetPicture(boss.icons[0]);
    bossIconFirst->object->SetActive(isPair);
    bossIcon->SetPicture(boss.icons[isPair ? 1 : 0]);
    bossIcon->object->SetActive(true);
}

void BossCountdown::OnUpdate() {
    const bool isRunning = SpawnManager::IsCountdownToBossActive();
    if (isRunning) ShowSeconds(Rounding::ToInt(std::max(0.0f, SpawnManager::GetTimeToNextBoss())));
    else if (shownSeconds >= 0) AnnounceBoss();
    ShowCreeps(isRunning);
}

void BossCountdown::ShowSeconds(int seconds) {
    if (seconds == shownSeconds) return;
    shownSeconds = seconds;
    waitingSign->SetActive(false);
    roundInfoText->SetActive(false);
    bossInfoContainer->SetActive(true);
    timeText->SetText(fmt::format("{}:{:02}", seconds / 60 % 60, seconds % 60));
    timeText->color = engine::Look::ColorNamed(seconds < urgentSeconds ? "dangerLight" : "text");
    if (seconds < urgentSeconds) timePulse->Play();
}

void BossCountdown::AnnounceBoss() {
    shownSeconds = -1;
    bossInfoContainer->SetActive(false);
    roundInfoText->SetActive(true);
    auto& banner = *bossArrivedBanner->GetComponent<engine::CanvasGroup>();
    banner.alpha = 1;
    bossArrivedBanner->SetActive(true);
    UI::FadeOut(banner, 0.3f).PrependInterval(1.4f);
}

void BossCountdown::ShowCreeps(bool areCounted) {
    const int ofPlayer = areCounted ? SpawnManager::CountActiveCreeps(true) : 0;
    const int ofOpponent = areCounted ? SpawnManager::CountActiveCreeps(false) : 0;
    for (int mark = 0; mark < creepMarks; ++mark) {
        playerCreepBar->Child(mark)->SetActive(mark < ofPlayer);
        oppCreepBar->Child(mark)->SetActive(mark < ofOpponent);
    }
}

} // namespace TDCore
