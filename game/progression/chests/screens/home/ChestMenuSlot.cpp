#include "game/progression/chests/screens/home/ChestMenuSlot.h"

#include "engine/ui/Label.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/TimePref.h"
#include "game/progression/chests/screens/ChestTexts.h"

static const engine::Registered<ChestMenuSlot> registeredChestMenuSlot;

void ChestMenuSlot::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("chestSlotNum", chestSlotNum)("minutesToWait", minutesToWait)("timerText", timerText);
}

void ChestMenuSlot::OnUpdate() {
    if (readyToOpen || NbPrefs::GetInt(fmt::format("chestMenu{}", chestSlotNum)) != 1) return;
    const std::string startKey = fmt::format("timeToOpen{}", chestSlotNum);
    const double left = minutesToWait * 60 - NbGameManager::GetUtcNow().SecondsSince(TimePref{startKey.c_str()}.Last());
    readyToOpen = left < 0;
    if (!readyToOpen) timerText->SetText(ChestTexts::Next(static_cast<int>(left)));
}
