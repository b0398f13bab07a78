#include "game/ads/screens/AdOffer.h"
#include "game/shop/deals/screens/DealButton.h"
#include "game/ui/framework/ExtensionMethods.h"

/// The day's gift of coins or gems: free once, and twice more for an ad each.
class DailyGiftButton : public DealButton {
public:
    void ShopItemClickEvent() override {
        const DailyPlayerDynamic* gift = DailyDeals::OpenDeal(ticket);
        // After the free gift, the same button offers an ad. Ignore a double tap, which isn't meant for the ad.
        const double now = engine::Time::Real();
        if (gift == nullptr || AdOffer::IsPlaying() || now < takesTapsFrom) return;
        if (gift->NextPrice().IsFree()) {
            takesTapsFrom = now + 0.6;
            DailyDeals::ClaimGift(ticket, false);
            return;
        }
        // The ad may outlast this menu and its ticket, so get a new ticket afterwards.
        const auto claim = [slot = ticket.slot](bool isRewarded) {
            if (isRewarded) DailyDeals::ClaimGift(DailyDeals::TicketOf(slot), true);
        };
        AdOffer::Play("daily_shop", claim, gift->playerClass == "Gems" ? "-1" : "-2");
    }

private:
    inline static double takesTapsFrom = 0; // static, because each change of the deals recreates the tile

    void SetInfo(const DailyPlayerDynamic& gift) override {
        constexpr int claims = DailyPlayerDynamic::maxFreeClaims;
        ShowDeal(gift,
                 {.title = "txtDailyGift",
                  .picture = engine::Picture(gift.playerClass == "Gems" ? "Icons/Shop/gems_0" : "Icons/Shop/coins_0"),
                  .amount = LocText::Final(ExtensionMethods::SpaceFormatString(gift.Line().amount)),
                  .isFeatured = gift.IsOpen()},
                 gift.purchasedCount > 0 ? fmt::format("({}/{})", claims - gift.purchasedCount, claims - 1) : "");
    }
};

static const engine::Registered<DailyGiftButton> registeredDailyGiftButton;
