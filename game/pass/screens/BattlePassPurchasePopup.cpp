#include "game/core/time/Calendar.h"
#include "game/pass/BattlePass.h"
#include "game/pass/SeasonCheck.h"
#include "game/pass/screens/PassWindows.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/ui/cards/Emote.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/CountdownLabel.h"
#include "game/ui/widgets/PriceButton.h"

/// Sells the premium track, alone or with additional tiers. The track is only unlocked when the store's order arrives.
class BattlePassPurchasePopup : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("BuyPass", this, &BattlePassPurchasePopup::BuyPass);
        f.Method("BuyPassPlus", this, &BattlePassPurchasePopup::BuyPassPlus);
    }

    void OnStart() override {
        const std::string season = std::to_string(UserData::PassSeason());
        if (!BattlePass::IsOnSale()) {
            engine::Destroy(object);
            return StandardUIController::ShowGenericPopup(
                {.title = "txtPassEndingTitle", .messages = {{{"txtPassEnding", {season}}}}});
        }
        if (UserData::Instance()->IsBattlePassUnlocked()) return OnUnlocked(true);

        const Parts parts(*object);
        parts.Picture("Frame/Banner/Picture", engine::Picture(PassWindows::BattlePassBanner()));
        parts.Text("Frame/Banner/Name", {"UnlockSeasonRewards", {season}});
        parts.Text("Frame/Rewards", LocText::Final(PassWindows::TotalsText()));
        parts.Get<CountdownLabel>("Frame/Time").CountTo({SeasonCheck::seasonEndTimeTicks()});
        if (const EmoteCosmetic* emote = CosmeticResources::GetEmote(BattlePass::PassEmote()))
            parts.Get<Emote>("Frame/Emote/Playing").ShowEmote(*emote);
        // Only sell tiers that all have rewards. Beyond the last one, there are only coins.
        const int plusTiers = BattlePass::PassData().plusTiers;
        const int tiersLeft = UserData::SeasonPass().TierCount() - UserData::Instance()->BattlePassTier();
        parts["Frame/Offers/Plus"].SetActive(plusTiers > 0 && plusTiers <= tiersLeft);
        parts.Text("Frame/Offers/Plus/Text", {"txtPassPlus", {std::to_string(plusTiers)}});
        ShowPrices();

        Purchaser::onPurchaserInitialized.Subscribe(this, &BattlePassPurchasePopup::ShowPrices);
        UserData::OnVipChange.Subscribe(this, &BattlePassPurchasePopup::OnUnlocked);
        Calendar::onSecond.Subscribe(this, [this] {
            if (!BattlePass::IsOnSale()) GetComponent<NbWindow>()->CloseWindow();
        });
    }

private:
    void ShowPrices() {
        const Parts offers(*object, "Frame/Offers");
        offers.Get<PriceButton>("Pass/Buy").Show(Purchaser::PriceOf(BattlePass::productId));
        offers.Get<PriceButton>("Plus/Buy").Show(Purchaser::PriceOf(BattlePass::plusProductId));
    }
    void BuyPass() { Purchaser::BuyProductID(BattlePass::productId, "battle_pass"); }
    void BuyPassPlus() { Purchaser::BuyProductID(BattlePass::plusProductId, "battle_pass"); }

    void OnUnlocked(bool isUnlocked) {
        if (!isUnlocked) return;
        engine::Destroy(object);
        PassWindows::OpenBattlePass();
    }
};

static const engine::Registered<BattlePassPurchasePopup> registeredBattlePassPurchasePopup;
