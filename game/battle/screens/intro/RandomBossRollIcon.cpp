#include "game/battle/screens/intro/RandomBossRollIcon.h"

#include "engine/ui/Motions.h"
#include "game/battle/waves/bosses/Boss.h"
#include "game/core/texts/LocText.h"
#include "game/ui/effects/Pulse.h"

namespace TDCore {

static const engine::Registered<RandomBossRollIcon> registeredRandomBossRollIcon;

void RandomBossRollIcon::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("singleBossIcon", singleBossIcon)("doubleBossIconContainer", doubleBossIconContainer);
    f("doubleBossIcon1", doubleBossIcon1)("doubleBossIcon2", doubleBossIcon2)("bossNameText", bossNameText);
    f("tweenScale", tweenScale)("iconContainerCanvasGroup", iconContainerCanvasGroup);
}

void RandomBossRollIcon::SetBossIcon(const Boss& boss) {
    const bool isPair = boss.bosses.size() == 2;
    singleBossIcon->object->SetActive(!isPair);
    doubleBossIconContainer->SetActive(isPair);
    (isPair ? doubleBossIcon1 : singleBossIcon)->SetPicture(boss.icons.at(0));
    if (isPair) doubleBossIcon2->SetPicture(boss.icons.at(1));
    const auto nameOf = [&boss](int slot) { return LocText(TagOf(boss.bossNames.at(slot))).Get(); };
    bossNameText->SetText(isPair ? nameOf(0) + " + " + nameOf(1) : nameOf(0));
}

std::string RandomBossRollIcon::TagOf(std::string bossName) {
    std::erase(bossName, ' ');
    return bossName;
}

void RandomBossRollIcon::BossSelected() { tweenScale->Play(); }

void RandomBossRollIcon::BossNotSelected() {
    constexpr float seconds = 0.8f;
    engine::Tween::Start(this,
                         engine::ScaleTo(*iconContainerCanvasGroup->object, 0.5f, seconds).With(engine::Ease::OutCubic))
        .Join(engine::AlphaTo(*iconContainerCanvasGroup, 0.3f, seconds).With(engine::Ease::OutCubic));
}

} // namespace TDCore
