#include "game/progression/arenas/screens/BossGateDisplay.h"

#include "engine/ui/Image.h"

static const engine::Registered<BossGateDisplay> registeredBossGateDisplay;

void BossGateDisplay::Init(const TDCore::BossArenaInfo::BossGate& gate) {
    const std::vector<engine::Picture> icons = gate.BossIcons();
    object->SetActive(!icons.empty());
    if (icons.empty()) return;
    const bool isPair = icons.size() > 1;
    singleBoss->object->SetActive(!isPair);
    doubleBossContainer->SetActive(isPair);
    (isPair ? doubleBoss1 : singleBoss)->SetPicture(icons[0]);
    if (isPair) doubleBoss2->SetPicture(icons[1]);
}

void BossGateDisplay::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("singleBoss", singleBoss)("doubleBoss1", doubleBoss1)("doubleBoss2", doubleBoss2);
    f("doubleBossContainer", doubleBossContainer);
}
