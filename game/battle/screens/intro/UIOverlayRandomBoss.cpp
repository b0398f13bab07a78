#include "game/battle/screens/intro/UIOverlayRandomBoss.h"

#include "engine/ui/Motions.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/screens/intro/RandomBossRollIcon.h"
#include "game/battle/screens/kit/UI.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/ui/localization/LocalizedTMPro.h"

#include <algorithm>
#include <cmath>

namespace TDCore {

static const engine::Registered<UIOverlayRandomBoss> registeredUIOverlayRandomBoss;

static constexpr std::size_t minIcons = 4; // to fill the window
static constexpr float iconDistance = 300;
static constexpr int iconsPassing = 5; // more would flicker enough to trigger a seizure

static float Elapsed() { return SpawnManager::Instance()->bosses.roll.Elapsed(); }

void UIOverlayRandomBoss::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("parentContainer", parentContainer)("reel", reel)("bossIconPrefab", bossIconPrefab);
    f("gradientBottom", gradientBottom)("hintText", hintText);
}

void UIOverlayRandomBoss::OnCreate() {
    onNextBossE.Subscribe(this, [](const std::vector<Boss>&) {
        if (SpawnManager::GetBossRound() > 0) AudioBridge::StopGameMusic(); // the first round has its own opening music
    });
    BossRoll::onBegan.Subscribe(this, [this](const std::vector<Boss>& bossList, int rolled) {
        rollRoutine.Stop();
        if (IsActive()) rollRoutine = StartRoutine(RollBosses(bossList, rolled));
    });
}

engine::Routine UIOverlayRandomBoss::RollBosses(std::vector<Boss> bossList, int rolled) {
    constexpr float landsAt = BossRoll::openSeconds + BossRoll::spinSeconds + BossRoll::homingSeconds;
    const auto rolls = [] { return SpawnManager::Instance()->bosses.roll.IsRolling(); };
    auto& window = *parentContainer->GetComponent<engine::CanvasGroup>();
    window.alpha = 1;
    parentContainer->SetActive(true);
    gradientBottom->color = {0, 0, 0, 0};
    hintText->SetText({});
    SetupBossIconContainer(bossList);

    long passed = 0;
    do {
        // The picture keeps moving between two fixed steps of `BossRoll`.
        const float seconds = Elapsed() + engine::Time::StepFraction() * engine::Time::FixedStep();
        const float way = iconsPassing * engine::Easing(engine::Ease::OutQuad)(std::min(1.0f, seconds / landsAt));
        Scroll(static_cast<float>(rolled - iconsPassing) + way);
        if (std::exchange(passed, std::lround(way)) != std::lround(way)) AudioBridge::OnBossRoll();
        co_await engine::NextFrame();
    } while (rolls() && Elapsed() < landsAt);

    Mark(bossList.at(rolled), rolled);
    for (; rolls(); co_await engine::NextFrame())
        window.alpha = std::clamp((BossRoll::length - Elapsed()) / BossRoll::closeSeconds, 0.0f, 1.0f);
    parentContainer->SetActive(false);
}

void UIOverlayRandomBoss::SetupBossIconContainer(const std::vector<Boss>& bossList) {
    for (const auto& icon : std::exchange(currentIcons, {})) engine::Destroy(icon->object);
    while (!bossList.empty() && currentIcons.size() < minIcons)
        for (const Boss& boss : bossList) {
            currentIcons.emplace_back(
                engine::Instantiate(*bossIconPrefab, reel.Get())->GetComponent<RandomBossRollIcon>());
            currentIcons.back()->SetBossIcon(boss);
        }
}

void UIOverlayRandomBoss::Scroll(float position) {
    for (float index = 0; const auto& icon : currentIcons) {
        const float fromMiddle = std::remainder(index++ - position, static_cast<float>(currentIcons.size()));
        engine::RectTransform::Of(*icon->object).SetAnchoredPosition({fromMiddle * iconDistance, 0});
        icon->Transform().SetLocalScale(1 - 0.2f * std::min(1.0f, std::abs(fromMiddle)));
    }
}

void UIOverlayRandomBoss::Mark(const Boss& boss, int rolled) {
    Scroll(static_cast<float>(rolled));
    for (int index = 0; const auto& icon : currentIcons)
        if (index++ == rolled) icon->BossSelected();
        else icon->BossNotSelected();
    AudioBridge::OnBossRollEnd();
    AudioBridge::PlayGameMusic(rolled);
    engine::Tween::Start(this, engine::ColorTo(*gradientBottom, boss.bossColors.at(0), 0.3f));
    hintText->Show(RandomBossRollIcon::TagOf(boss.bossNames.at(0)) + "Hint");
}

} // namespace TDCore
