/*
 * Waits for a calm moment on the main page and then has `NotificationsManager` request permission.
 * It also hands the notification service a function that puts the question to the player in a
 * native dialog.
 */
#include "game/notifications/screens/ReminderPrompt.h"

#include "engine/input/Input.h"
#include "engine/ui/ScreenFade.h"
#include "game/ads/GameAdManager.h"
#include "game/conditions/StandardUIConditions.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/notifications/NotificationsManager.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<ReminderPrompt> registeredReminderPrompt;

namespace {

void AskAboutReminders(std::function<void(bool)> answer) {
    const auto text = [](const char* tag) { return LocText(tag).Get(); };
    NativeDialog::OpenDialog(
        text("notifAskTitle"), text("notifAskMessage"), text("notifAskYes"), text("notifAskNo"),
        [answer] { answer(true); }, [answer] { answer(false); });
}

// Initializing this constant performs the assignment: the comma expression stores the function and
// then yields true.
const bool lendsReminderDialog = (services::Notifications::Instance().askPlayer = &AskAboutReminders, true);

} // namespace

bool ReminderPrompt::IsQuiet() {
    if (!NotificationsManager::Available() || !UserData::Available() || !StandardUIController::MainMenuActive() ||
        !StartupCheck::MayShowWindows())
        return false;
    // The `Available` checks above must come first, because this dereferences the instance.
    const UserData& player = *UserData::Instance();
    if (player.WinCount() + player.LossCount() < matchesBefore || StandardUIConditions::TutorialActive()) return false;
    const bool isCovered = NbModal::ModalOpen() || NativeDialog::Current() != nullptr ||
                           engine::ScreenFade::IsRunning() ||
                           (GameAdManager::Available() && GameAdManager::Instance()->IsFullScreenAdShowing);
    return !isCovered && !engine::Input::IsPointerHeld() &&
           StandardUIController::Instance()->CurrentPage() == StandardMenuPage::MainMenu;
}

void ReminderPrompt::OnUpdate() {
    // One frame that isn't quiet resets the count, so 2.9 quiet seconds followed by a touch start
    // again at 0.
    secondsQuiet = IsQuiet() ? secondsQuiet + engine::Time::UnscaledDelta() : 0;
    if (secondsQuiet < quietSeconds) return;
    // Disabling the component keeps the request from being repeated every frame. The manager
    // exists here, because the count can only reach the limit in a frame where `IsQuiet` was true.
    SetEnabled(false);
    NotificationsManager::Instance()->RequestNotificationPermissions();
}
