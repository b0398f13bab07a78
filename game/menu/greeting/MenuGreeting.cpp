#include "game/menu/greeting/MenuGreeting.h"

#include "game/core/scenes/StartupCheck.h"
#include "game/core/time/Calendar.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/rewards/CollectRewardsParticles.h"

static const engine::Registered<MenuGreeting> registeredMenuGreeting;

void MenuGreeting::OnStart() {
    StartupCheck::Run(StartupCheck::Step::Churn, StartupCheck::Step::CosmeticUnlocks);
    areChecksPending = true;
    StartRoutine(DisplayMainMenuPopups());
    Calendar::onNewSeason.Subscribe(this, [this] { // also runs the checks if the menu stays open into a new season
        if (!std::exchange(areChecksPending, true) && IsActive()) StartRoutine(DisplayMainMenuPopups());
    });
}

void MenuGreeting::OnEnable() {
    if (areChecksPending) StartRoutine(DisplayMainMenuPopups());
}

engine::Routine MenuGreeting::DisplayMainMenuPopups() {
    // A chest window is followed by its reward, and that by the next chest. So only a pause between windows means that
    // all of them are closed.
    constexpr double menuPopupDelay = 0.05;
    const auto isBusy = [] {
        return NbModal::ModalOpen() || (PopupManager::blocker && PopupManager::blocker->IsActive()) ||
               CollectRewardsParticles::ArePlaying(); // a window would cover the animation of the last reward
    };
    do {
        co_await engine::Until([isBusy] { return !isBusy(); });
        co_await engine::RealSeconds(menuPopupDelay);
        co_await Purchaser::WaitForLoad(); // the choice between sales and other windows needs the sales' data
    } while (isBusy());

    areChecksPending = false;
    MenuTutorialController::CheckStandardMenu();
    if (!StartupCheck::MayShowWindows()) PopupManager::blocker = this;
    StartupCheck::Run(StartupCheck::Step::VersionUpdate, StartupCheck::Step::MilestoneQuests);
    if (PopupManager::blocker.Get() == this) PopupManager::blocker = nullptr;
}
