// Shows the popups that operators have published.

#include "game/core/Session.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/testers/Option.h"
#include "game/liveops/popups/CustomPopupDataHandler.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void QueueCustomPopup(const CustomPopupInfo& popup) {
    const auto show = [popup] {
        const engine::TemplateName layout = AssetManager::LoadTemplate(BundleType::Popups, popup.prefabName);
        if (!layout) return engine::Log::Warning("The popups bundle has no layout {}", popup.prefabName);
        StandardUIController::Instance()->OpenWindow(layout.ToText());
        NbPrefs::Increment<std::int32_t>(popup.GetPlayerPrefKey());
        Session::SurfacedCustomPopup = true;
    };
    PopupManager::Show(
        PopupType::Custom,
        {.show = show, .allowQueuedPopups = popup.allowQueuedPopups, .popupAfterSeason = popup.popupAfterSeason});
}

void CheckCustomPopup() {
    const CustomPopupInfo* popup = CustomPopupDataHandler::Instance().GetPopupToShow();
    if (popup != nullptr && !popup->prefabName.empty()) QueueCustomPopup(*popup);
}

/// Shows the first popup of the catalog, even if it isn't meant for this player.
void ShowFirstCustomPopup() {
    const auto& popups = CustomPopupDataHandler::Instance().customPopupInfos;
    if (!popups.empty()) QueueCustomPopup(popups.front());
}

const StartupCheck customPopupCheck{StartupCheck::Step::CustomPopup, &CheckCustomPopup};
const testers::Action customPopupAction{"Popups",
                                        "ShowCustomPopup",
                                        &ShowFirstCustomPopup,
                                        {.needs = &StandardUIController::MainMenuActive, .closes = true}};

} // namespace
