#include "game/progression/chests/screens/home/ChestSlotPrefab.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/NbGameManager.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/screens/ChestPurchaseWindow.h"
#include "game/progression/chests/screens/ChestTexts.h"
#include "game/ui/effects/Floating.h"
#include "game/ui/effects/PopIn.h"

static const engine::Registered<ChestSlotPrefab> registeredChestSlotPrefab;

static ChestSaveContainer& Slots() { return *ChestSaveContainer::Instance(); }

void ChestSlotPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("background", background)("chestImage", chestImage)("overlays", overlays);
    f("arenaText", arenaText)("timeToOpen", timeToOpen)("costToOpenText", costToOpenText);
    f.Method("OnChestClickedListener", this, &ChestSlotPrefab::OnChestClickedListener);
}

void ChestSlotPrefab::Initialize(int newSlotId) {
    slotId = newSlotId;
    const ChestSlotInfo& slot = Slots().Slot(slotId);
    chestImage->SetPicture(slot.pathToSprite);
    arenaText->SetText(ChestTexts::Arena(slot.arenaId));
    SetState();
}

void ChestSlotPrefab::OnUpdate() {
    const ChestSlotInfo& slot = Slots().Slot(slotId);
    if (slot.isNew) {
        chestImage->GetComponent<PopIn>()->Play();
        Slots().MarkSeen(slotId);
    }
    if (slot.inCountdown) SetState();
}

void ChestSlotPrefab::SetState() {
    using enum ChestSlotState;
    const ChestSlotInfo& slot = Slots().Slot(slotId);
    if (slot.inCountdown) {
        timeToOpen->SetText(ChestTexts::Time(slot.TimeRemainingInSeconds()));
        costToOpenText->SetText(ChestTexts::Gems(slot.GetCostToOpen()));
    }
    const ChestSlotState state = slot.readyToOpen            ? ReadyToOpen
                                 : slot.inCountdown          ? CountingDown
                                 : Slots().HasAnyCountdown() ? Locked
                                                             : TapToUnlock;
    if (std::exchange(currentState, state) == state) return;
    for (std::size_t i = 0; i < overlays.size(); ++i) overlays[i]->SetActive(i == static_cast<std::size_t>(state));
    arenaText->object->SetActive(state != CountingDown);
    background->SetPicture(state == ReadyToOpen    ? "UI/panel_gold"
                           : state == CountingDown ? "UI/panel_light"
                                                   : "UI/panel");
    chestImage->GetComponent<Floating>()->SetEnabled(state == ReadyToOpen);
}

void ChestSlotPrefab::OnChestClickedListener() {
    const ChestSlotInfo& slot = Slots().Slot(slotId);
    const ChestInfo* chest = Chests::GetChestInfo(slot.chestId, slot.arenaId);
    if (chest == nullptr) return;
    if (!slot.readyToOpen) ChestPurchaseWindow::Open().InitializeSlotChest(*chest, slotId);
    else if (NbGameManager::ConnectionCheck()) Slots().OpenChest(slotId, true);
}
