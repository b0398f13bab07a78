#include "game/progression/chests/screens/opening/ChestOpenContainer.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Motions.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/screens/opening/AnimatedChest.h"
#include "game/progression/chests/screens/opening/ChestCardIcon.h"
#include "game/progression/chests/screens/opening/RevealedItem.h"
#include "game/ui/effects/Pulse.h"

static const engine::Registered<ChestOpenContainer> registeredChestOpenContainer;

void ChestOpenContainer::Describe(engine::Fields& f) {
    NbModal::Describe(f);
    f("skipChestMinArena", skipChestMinArena)("promptSeconds", promptSeconds);
    f("screen", screen)("chest", chest)("shownItem", shownItem)("greeting", greeting)("chestName", chestName);
    f("itemsLeft", itemsLeft)("itemsLeftCount", itemsLeftCount)("skipButton", skipButton)("promptFinger", promptFinger);
    f("cardIconContainer", cardIconContainer)("chestCardIconPrefab", chestCardIconPrefab);
    f.Method("ShowQueuedCards", this, &ChestOpenContainer::ShowQueuedCards);
    f.Method("SkipChest", this, &ChestOpenContainer::SkipChest);
}

void ChestOpenContainer::OpenChest(const OpenedChest& opened, std::function<void()> onFinished) {
    finishOpenChestAction = std::move(onFinished);
    items = ChestItem::AllOf(opened);
    for (const ChestItem& item : items) {
        icons.push_back(
            engine::Instantiate(*chestCardIconPrefab, cardIconContainer.Get())->GetComponent<ChestCardIcon>());
        icons.back()->SetIcon(item);
    }
    chest->SetChest(opened.chest.chestType);
    chestName->SetText(opened.chest.ChestName());
    skipButton->SetActive(UserData::Instance()->Arena() + 1 >= skipChestMinArena);
    ShowItemsLeft();
    StartRoutine(Arrive());
}

engine::Routine ChestOpenContainer::Arrive() {
    screen->alpha = 0;
    engine::Tween::Start(this, AlphaTo(*screen, 1, 0.15f));
    co_await engine::Until(
        [] { return !OverrideFader::IsRunning(); }); // the screen may still be fading in after a match
    co_await chest->Arrive();
    co_await engine::RealSeconds(0.7); // the chest flashes when it opens, and mustn't do so straight after landing
    greeting->SetActive(true);
    cardIconContainer->SetActive(true);
    AllowTap();
}

void ChestOpenContainer::ShowQueuedCards() {
    if (overrideClick) return;
    if (shownCount == items.size()) return SkipChest();
    StartRoutine(BringOut(shownCount++));
}

engine::Routine ChestOpenContainer::BringOut(std::size_t index) {
    BlockTap();
    greeting->SetActive(false);
    shownItem->Hide();
    co_await chest->Pop();
    icons[index]->Finish();
    itemsLeft->SetActive(shownCount < items.size());
    ShowItemsLeft();
    co_await shownItem->Show(items[index], chest->Mouth());
    AllowTap();
}

void ChestOpenContainer::SkipChest() {
    if (const auto finish = std::exchange(finishOpenChestAction, {})) finish();
}

void ChestOpenContainer::FadeOut() {
    StopRoutines(); // an item may be about to appear
    screen->blocksPointer = false;
    engine::Tween::Start(this, AlphaTo(*screen, 0, 0.3f)).OnComplete([this] { engine::Destroy(object); });
}

void ChestOpenContainer::BlockTap() {
    overrideClick = true;
    prompt.Stop();
    promptFinger->SetActive(false);
}

void ChestOpenContainer::AllowTap() {
    overrideClick = false;
    prompt = CallLaterInRealTime(promptSeconds, [this] { promptFinger->SetActive(true); });
    if (shownCount < icons.size()) icons[shownCount]->Advance();
}

void ChestOpenContainer::ShowItemsLeft() {
    itemsLeftCount->SetText(std::to_string(items.size() - shownCount));
    if (itemsLeft->IsActive()) itemsLeft->GetComponent<Pulse>()->Play();
}
