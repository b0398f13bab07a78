#include "game/accounts/screens/PlayerProfileForm.h"
#include "game/liveops/rating/screens/RatingPrompt.h"
#include "game/menu/shell/StandardUIController.h"
#include "game/ui/popups/PopupManager.h"

/// Lets a button ask for one of the menu's popups, which then waits for its turn: `on.click="SpawnPopup.RecordsPopup"`.
class SpawnPopup : public engine::Component {
public:
    /// The other types tell of something that has happened, which a button can't supply.
    void Popup(PopupType type) {
        switch (type) {
        case PopupType::Records: return PopupManager::Show(type, "menu/Records");
        case PopupType::Tips: return PopupManager::Show(type, "tutorial/TipsWindow");
        case PopupType::Profile: return PopupManager::Show(type, PlayerProfileForm::layout);
        case PopupType::DailyCheckIn: return PopupManager::Show(type, "checkin/Window");
        case PopupType::Rate:
            return RatingPrompt::ShowRateDialog(StandardUIController::Instance()->ContentContainer(), true);
        default: engine::Log::Warning("A button can't ask for the popup {}", static_cast<int>(type));
        }
    }
    void RecordsPopup() { Popup(PopupType::Records); }
    void TipsPopup() { Popup(PopupType::Tips); }
    void ProfilePopup() { Popup(PopupType::Profile); }
    void RatePopup() { Popup(PopupType::Rate); }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("Popup", this, &SpawnPopup::PopupNumber).Method("RecordsPopup", this, &SpawnPopup::RecordsPopup);
        f.Method("TipsPopup", this, &SpawnPopup::TipsPopup).Method("ProfilePopup", this, &SpawnPopup::ProfilePopup);
        f.Method("RatePopup", this, &SpawnPopup::RatePopup);
    }

private:
    void PopupNumber(int type) { Popup(static_cast<PopupType>(type)); }
};

static const engine::Registered<SpawnPopup> registeredSpawnPopup;
