#include "engine/scene/Layout.h"
#include "game/ads/screens/AdOffer.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/AmountText.h"
#include "game/core/time/Calendar.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/deals/screens/DealButton.h"
#include "game/shop/shelves/screens/ShopController.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/CountdownLabel.h"

static const BadgeSource shopGiftWaits("ShopGift", BadgeKind::Claim, &DailyDeals::IsGiftWaiting,
                                       DailyDeals::OnNotifyFreeDeal);

/// Shows the daily deals on the shop's page. The container's children are the slots, in order.
class DailyDealsSection : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("dailyDealsContainer", dailyDealsContainer)("nextCycleText", nextCycleText);
        f.Method("OnRefreshBtnClicked", this, &DailyDealsSection::OnRefreshBtnClicked);
    }

    void OnStart() override {
        if (!UserData::Available() || !StandardUIController::Available()) return;
        DailyDeals::OnChanged.Subscribe(this, &DailyDealsSection::UpdatePurchaseButtons);
        UserData::OnTourChange.Subscribe(this, [] { DailyDeals::UnlockDailyDealSlots(); });
        Calendar::onSecond.Subscribe(this, &DailyDealsSection::WatchCycle);
        StandardUIController::Instance()->OnPageChanged.Subscribe(this, [](StandardMenuPage page) {
            if (page == StandardMenuPage::Shop) DailyDeals::RenewIfDue();
        });
        DailyDeals::Init();
    }

private:
    static const char* LayoutOf(const DailyPlayerDynamic& deal) {
        if (deal.IsLocked()) return "shop/LockedDeal";
        return deal.IsGift() ? "shop/GiftDeal" : deal.IsCard() ? "shop/CardDeal" : "shop/ChestDeal";
    }

    void WatchCycle() {
        // While an ad plays, the deals stay, because the player may be watching it for one of them.
        if (ShopController::IsShown() && !AdOffer::IsPlaying()) DailyDeals::RenewIfDue();
        if (std::exchange(wasDue, DailyDeals::IsDue()) != DailyDeals::IsDue())
            DailyDeals::OnNotifyFreeDeal(DailyDeals::IsGiftWaiting());
    }

    void UpdatePurchaseButtons() {
        while (!dailyDealsContainer->Children().empty()) engine::Destroy(dailyDealsContainer->Child(0));
        for (int slot = 0; slot < std::ssize(DailyDeals::Slots()); ++slot) {
            auto* button = engine::Instantiate(engine::Layout::Template(LayoutOf(DailyDeals::Slots()[slot])),
                                               dailyDealsContainer.Get());
            button->name = fmt::format("Deal{}", slot);
            button->GetComponent<DealButton>()->SetSlot(slot);
        }
        nextCycleText->CountTo(DailyDeals::CycleEnd());
    }

    void OnRefreshBtnClicked() {
        if (!NbGameManager::ConnectionCheck()) return;
        using std::to_string;
        const int byCoins = DailyDeals::CoinRefreshAvailable(), byAd = DailyDeals::AdRefreshAvailable();
        StandardUIController::ShowGenericPopup(
            {.title = "RefreshDailyDeals",
             .messages = {{{"RefreshDailyDealsDesc", {to_string(DailyDeals::refreshCooldown)}}}},
             .okText = {"CoinsDailyDeals",
                        {GroupedText(DailyDeals::CoinRefreshPrice().amount), to_string(byCoins),
                         to_string(DailyDeals::CoinRefreshMax)}},
             .cancelText = {"WatchAdDailyDeals", {to_string(byAd), to_string(DailyDeals::AdRefreshMax)}},
             .onOk = &RefreshForCoins,
             .onCancel = &RefreshForAd,
             .okColour = byCoins > 0 ? TitleColours::Yellow : TitleColours::Grey,
             .cancelColour = byAd > 0 ? TitleColours::Yellow : TitleColours::Grey,
             .cancelAdIcon = true,
             .okInteractable = byCoins > 0,
             .cancelInteractable = byAd > 0,
             .costs = true,
             .showExitButton = true,
             .manualCloseOnly = true,
             .callCancelOnTapOff = false});
    }

    static void RefreshForCoins() {
        if (!DailyDeals::RefreshDealsCoins()) StandardUIController::Instance()->ShowPinchPopup(false);
    }

    static void RefreshForAd() {
        const auto refresh = [](bool isRewarded) {
            if (isRewarded) DailyDeals::RefreshDealsAd();
        };
        AdOffer::Play("daily_shop", refresh, DailyDeals::DailyDealCatalogString());
    }

    engine::Ref<engine::SceneObject> dailyDealsContainer;
    engine::Ref<CountdownLabel> nextCycleText;
    bool wasDue = false;
};

static const engine::Registered<DailyDealsSection> registeredDailyDealsSection;
