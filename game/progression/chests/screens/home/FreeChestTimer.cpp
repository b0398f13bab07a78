#include "game/progression/chests/screens/home/FreeChestTimer.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/LocText.h"
#include "game/progression/chests/screens/ChestTexts.h"

static const engine::Registered<FreeChestTimer> registeredFreeChestTimer;

void FreeChestTimer::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("numMaxFreeChests", chests.numMaxFreeChests)("chestButton", chestButton)("timerText", timerText);
    f("chestImages", chestImages)("collectNotification", collectNotification);
    f("unavailableRewardTint", unavailableRewardTint);
    f.Method("ChestClick", this, &FreeChestTimer::ChestClick);
}

void FreeChestTimer::OnUpdate() {
    const int seconds = chests.Accrue(), held = chests.NumFreeChests();
    const LocText whenFull = !NbGameManager::vipEnabled ? "txtOpenChests"
                             : FreeChests::NeedsPass()  ? "txtPassExpired"
                                                        : "txtCollectRewards";
    timerText->SetText(chests.IsFull() ? whenFull.Get() : ChestTexts::Next(seconds));
    chestButton->SetInteractable(held > 0);
    collectNotification->SetActive(held > 0 && !FreeChests::NeedsPass());
    for (int i = 0; i < std::ssize(chestImages); ++i)
        chestImages[i]->color = held > i ? engine::Color() : unavailableRewardTint;
}

void FreeChestTimer::ChestClick() {
    if (!NbGameManager::ConnectionCheck()) return;
    if (FreeChests::NeedsPass()) OnPassRequested();
    else chests.Open();
}
