#include "game/progression/chests/screens/opening/ChestOpenController.h"

#include "game/progression/chests/screens/opening/ChestOpenContainer.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/rewards/CollectRewardsParticles.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<ChestOpenController> registeredChestOpenController;

void ChestOpenController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("chestsContainerPrefab", chestsContainerPrefab);
}

void ChestOpenController::OnCreate() {
    SceneSingleton::OnCreate();
    Chests::OnOpening.Subscribe(this, &ChestOpenController::OnOpening);
    Chests::OnOpened.Subscribe(this, &ChestOpenController::OnOpened);
}

/// Flying coins would reveal the contents, so they fly when the popup closes.
void ChestOpenController::OnOpening() {
    skippedParticles = std::exchange(CollectRewardsParticles::skipParticles, true);
}

void ChestOpenController::OnOpened(const OpenedChest& opened) {
    CollectRewardsParticles::skipParticles = skippedParticles;
    waiting.push_back(opened);
    ShowWaiting();
}

void ChestOpenController::ShowWaiting() {
    while (!isRevealing && !waiting.empty()) {
        const OpenedChest opened = std::move(waiting.front());
        waiting.pop_front();
        if (opened.skipsReveal) {
            JumpToRewards(opened);
            continue;
        }
        chestOpenContainer = engine::Instantiate(*chestsContainerPrefab, object)->GetComponent<ChestOpenContainer>();
        chestOpenContainer->OpenChest(opened, [this, opened] { FinishOpenChest(opened); });
        PopupManager::blocker = chestOpenContainer.Get();
        isRevealing = true;
    }
}

void ChestOpenController::FinishOpenChest(const OpenedChest& opened) {
    chestOpenContainer->FadeOut();
    MenuTutorialController::CheckContinueAction(MenuTutorialStep::ChestOpened);
    JumpToRewards(opened, [self = engine::Ref(this)] {
        if (!self) return;
        self->isRevealing = false;
        self->ShowWaiting();
    });
}

void ChestOpenController::JumpToRewards(const OpenedChest& opened, std::function<void()> onOk) {
    const Goods& goods = opened.content.goods;
    const auto afterRewardPopup = [goods, onOk = std::move(onOk)] {
        CollectRewardsParticles::EnqueueRewardParticles(goods);
        if (onOk) onOk();
    };
    StandardUIController::ShowRewardPopup({.goods = goods, .title = "txtChestRewards", .onOk = afterRewardPopup});
}
