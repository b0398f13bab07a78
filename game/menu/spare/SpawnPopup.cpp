/*
 * Turns a button's request into one of the menu's popups. Popup maps each type to a layout name, a
 * function or another system that decides for itself what to show. Layouts reach it through a
 * number or through a named method for some common popups.
 */
#include "game/accounts/screens/PlayerProfileForm.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/events/points/screens/PointEventController.h"
#include "game/liveops/rating/screens/RatingPrompt.h"
#include "game/pass/screens/SeasonNews.h"
#include "game/shop/sales/DailySale.h"
#include "game/shop/sales/screens/SaleOffers.h"
#include "game/shop/support/screens/SupportChestController.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/shell/StandardUIController.h"

/// Lets a button request one of the menu's popups: `on.click="SpawnPopup.RecordsPopup"`.
class SpawnPopup : public engine::Component {
public:
    /// Some popups, such as sales, only appear if there is something to show.
    void Popup(PopupType type) {
        // Each case returns, so the warning after the switch is reached only by a value without a
        // case, such as a wrong number in a layout. A new type needs its own case here.
        switch (type) {
        case PopupType::Records: return PopupManager::Show(type, "menu/Records");
        case PopupType::Tips: return PopupManager::Show(type, "tutorial/TipsWindow");
        case PopupType::Profile: return PopupManager::Show(type, PlayerProfileForm::layout);
        case PopupType::DailyCheckIn: return PopupManager::Show(type, "checkin/Window");
        case PopupType::Rate:
            // Goes straight to the rating dialog in the menu's content container, without
            // PopupManager::Show in this method.
            return RatingPrompt::ShowRateDialog(StandardUIController::Instance()->ContentContainer(), true);
        case PopupType::PointEvent: return PointEventController::Surface();
        case PopupType::SaleChest: return SaleOffers::OfferCurrentSale();
        // Passes a function instead of a layout name, so the chest's own code does the showing.
        // SeasonEnd works the same way.
        case PopupType::SupportChest: return PopupManager::Show(type, {&SupportChestController::ShowSupportChestPopup});
        case PopupType::RemoteConfig:
            return StartupCheck::Run(StartupCheck::Step::RemoteConfigPopup, StartupCheck::Step::RemoteConfigPopup);
        case PopupType::SeasonEnd: return PopupManager::Show(type, {&SeasonNews::ShowSeasonEnd});
        case PopupType::NewSeasonDetails: return PopupManager::Show(type, "pass/NewSeasonPopup");
        // Runs the startup step named SeasonEnd, whereas the SeasonEnd popup above goes through
        // PopupManager. The two are easy to mix up.
        case PopupType::NewSeasonAnimation:
            return StartupCheck::Run(StartupCheck::Step::SeasonEnd, StartupCheck::Step::SeasonEnd);
        case PopupType::Custom:
            return StartupCheck::Run(StartupCheck::Step::CustomPopup, StartupCheck::Step::CustomPopup);
        case PopupType::ExistingSale:
        // One lookup serves both types: GroupSale passes true and finds a grouped sale,
        // ExistingSale passes false and finds a single one.
        case PopupType::GroupSale: return ShowRunningSale(type == PopupType::GroupSale);
        // Shows nothing, and only replaces the other popups of this frame.
        case PopupType::Tutorial: return PopupManager::Show(type, PopupManager::Popup());
        }
        engine::Log::Warning("There is no popup {}", static_cast<int>(type));
    }
    void RecordsPopup() { Popup(PopupType::Records); }
    void TipsPopup() { Popup(PopupType::Tips); }
    void ProfilePopup() { Popup(PopupType::Profile); }
    void RatePopup() { Popup(PopupType::Rate); }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        // The name "Popup" is bound to PopupNumber, since layouts give the type as a number.
        // Reordering the values of PopupType would therefore change what existing layouts open.
        f.Method("Popup", this, &SpawnPopup::PopupNumber).Method("RecordsPopup", this, &SpawnPopup::RecordsPopup);
        f.Method("TipsPopup", this, &SpawnPopup::TipsPopup).Method("ProfilePopup", this, &SpawnPopup::ProfilePopup);
        f.Method("RatePopup", this, &SpawnPopup::RatePopup);
    }

private:
    static void ShowRunningSale(bool isGrouped) {
        // Shows the first offered sale of the wanted kind and ignores later ones. If there is
        // none, nothing appears.
        for (const CurrentSale& sale : DailySale::Instance().GetOfferedSales())
            if (sale.IsGroupedSale() == isGrouped) return SaleOffers::ShowExistingSalePopup(sale);
    }
    // The cast doesn't check the number; unknown ones end at the warning in Popup.
    void PopupNumber(int type) { Popup(static_cast<PopupType>(type)); }
};

static const engine::Registered<SpawnPopup> registeredSpawnPopup;
