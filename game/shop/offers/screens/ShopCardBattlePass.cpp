#include "game/battle/match/stakes/CoopEntries.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/time/Calendar.h"
#include "game/pass/BattlePass.h"
#include "game/pass/SeasonCheck.h"
#include "game/pass/screens/PassWindows.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/offers/VipSectionHelper.h"
#include "game/shop/promo/PromoCodeController.h"
#include "game/shop/promo/PromoInfo.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/sales/screens/OfferCarouselItems.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/CountdownLabel.h"

/// Shows the pass in the shop and, until the player has it, among the offers on the home page.
class ShopCardBattlePass : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("PurchaseButtonClick", this, &ShopCardBattlePass::PurchaseButtonClick);
    }

    void OnStart() override {
        UserData::OnBattlePassChange.Subscribe(this, &ShopCardBattlePass::UpdateDisplay);
        Calendar::onNewSeason.Subscribe(this, &ShopCardBattlePass::UpdateDisplay);
        UserData::OnNewSeason.Subscribe(this, &ShopCardBattlePass::UpdateDisplay);
        Purchaser::onPurchaserInitialized.Subscribe(this, &ShopCardBattlePass::UpdateDisplay);
        // Show players what their new pass contains.
        Purchaser::onItemPurchased.Subscribe(this, [](const Order& order) {
            if (order.item.IsBattlePass()) PassWindows::OpenBattlePass();
        });
        PromoCodeController::onPromoResultReturnE.Subscribe(this, [](const std::string&, const PromoInfo& promo) {
            if (promo.grant_korvane_pass) PassWindows::OpenBattlePass();
        });
        MigrateOldPass();
        UpdateDisplay();
    }

private:
    void UpdateDisplay() {
        const bool isOwned = UserData::Instance()->IsBattlePassUnlocked(), isOver = BattlePass::IsOver();
        object->SetActive(!isOver);
        BattlePassCarouselItem::ShowInCarousel(!isOwned && !isOver, &PassWindows::ShowBattlePassPurchasePopup);
        const Parts parts(*object);
        parts.Picture("Banner/Picture", engine::Picture(PassWindows::BattlePassBanner()));
        parts.Text("Banner/Name", LocText::Final(PassWindows::SeasonName()));
        parts.Text("Price/Label",
                   isOwned ? LocText("txtPassActive") : LocText::Final(Purchaser::GetPrice(BattlePass::productId)));
        parts.Get<CountdownLabel>("Time").CountTo({SeasonCheck::seasonEndTimeTicks()});
    }

    void PurchaseButtonClick() {
        if (BattlePass::IsOver()) return;
        if (UserData::Instance()->IsBattlePassUnlocked()) PassWindows::OpenBattlePass();
        else PassWindows::ShowBattlePassPurchasePopup();
    }

    /// Turns a time-limited pass from an older version into this season's pass.
    static void MigrateOldPass() {
        if (!NbGameManager::vipEnabled || !VipSectionHelper::LoadVipInfo()) return;
        SeasonCheck::CheckSeasonEnd();
        UserData::Instance()->UnlockBattlePass(true);
        CoopEntries::IncreaseCoopCount(CoopEntries::Maximum());
        StartupCheck::Run(StartupCheck::Step::VipFeatures, StartupCheck::Step::VipFeatures);
        VipSectionHelper::Reset();
    }
};

static const engine::Registered<ShopCardBattlePass> registeredShopCardBattlePass;
