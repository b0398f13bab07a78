#include "game/menu/greeting/MenuGreeting.h"

#include "game/core/scenes/StartupCheck.h"
#include "game/core/time/Calendar.h"
#include "game/ui/rewards/CollectRewardsParticles.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/popups/PopupManager.h"
#include "game/tutorial/lessons/MenuTutorialController.h"

static const engine::Registered<MenuGreeting> registeredMenuGreeting;

void MenuGreeting::OnStart() {
    StartupCheck::Run(StartupCheck::Step::Churn, StartupCheck::Step::CosmeticUnlocks);
    areChecksPending = true;
    StartRoutine(DisplayMainMenuPopups());
    Calendar::onNewSeason.Subscribe(this, [this] { // a menu that stays open is the first of the new month too
        if (!std::exchange(areChecksPending, true) && IsActive()) StartRoutine(DisplayMainMenuPopups());
    });
}

void MenuGreeting::OnEnable() {
    if (areChecksPending) StartRoutine(DisplayMainMenuPopups());
}

engine::Routine MenuGreeting::DisplayMainMenuPopups() {
    // A chest hands over to its reward, and that to the next chest: only a pause between them means that all is over.
    constexpr double menuPopupDelay = 0.05;
    const auto isBusy = [] {
        return NbModal::ModalOpen() || (PopupManager::blocker && PopupManager::blocker->IsActive()) ||
               CollectRewardsParticles::ArePlaying(); // a window would cover what the last reward brings
    };
    do {
        co_await engine::Until([isBusy] { return !isBusy(); });
        co_await engine::RealSeconds(menuPopupDelay);
        co_await Purchaser::WaitForLoad(); // sales are weighed against the other windows
    } while (isBusy());

    areChecksPending = false;
    MenuTutorialController::CheckStandardMenu();
    if (!StartupCheck::MayShowWindows()) PopupManager::blocker = this;
    StartupCheck::Run(StartupCheck::Step::VersionUpdate, StartupCheck::Step::MilestoneQuests);
    if (PopupManager::blocker.Get() == this) PopupManager::blocker = nullptr;
}
