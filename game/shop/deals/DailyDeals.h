#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "game/shop/deals/DailyPlayerDynamic.h"

/// The player's deals: a gift, cards and chests, drawn anew after 24 hours. Price, goods and the slot's mark change in
/// one frame.
class DailyDeals {
public:
    static constexpr int refreshCooldown = 24; ///< Hours.
    static constexpr int refreshCoinPrices[] = {1000, 5000, 10000};
    static constexpr int CoinRefreshMax = std::size(refreshCoinPrices), AdRefreshMax = 1;

    /// Names a deal for later, for a window or an ad. It is void once its slot holds another deal.
    struct Ticket {
        int slot = -1, edition = -1;
    };

    /// The slots have changed, or one was bought.
    inline static engine::Event<> OnChanged;
    inline static engine::Event<bool /*waits*/> OnNotifyFreeDeal;
    /// A gift or a card was taken.
    inline static engine::Event<> OnDealClaimed;

    /// Reads the stored deals, or draws new ones, and opens the slots of the player's arena. For each menu.
    static void Init();
    static void RefreshDeals(bool forceRefresh);
    static void UnlockDailyDealSlots();

    static const std::vector<DailyPlayerDynamic>& Slots();
    static std::vector<DailyPlayerDynamic> GetActiveDailyDeals();
    static Ticket TicketOf(int slot);
    /// None unless the ticket's deal can still be bought.
    static const DailyPlayerDynamic* OpenDeal(Ticket ticket);
    /// "-2_4_17_0": the cards, -1 for gems and -2 for coins.
    static std::string DailyDealCatalogString();

    // ------------------------------------------------ buying; false when nothing has changed

    /// Every claim but the first needs an ad that was watched.
    static bool ClaimGift(Ticket ticket, bool hasWatchedAd);
    static bool PurchasePlayer(Ticket ticket);
    static bool PurchaseChest(Ticket ticket);

    // ------------------------------------------------ new deals

    static engine::DateTime CycleEnd();
    static bool IsDue();
    /// Also when deals that are due will bring one.
    static bool IsGiftWaiting();
    /// For when the player looks at the shop: the next 24 hours begin then.
    static void RenewIfDue();

    static int CoinRefreshAvailable();
    static int AdRefreshAvailable();
    static Price CoinRefreshPrice();
    static bool RefreshDealsCoins();
    /// After the ad.
    static bool RefreshDealsAd();
    static void ResetDailyDealRefreshes();
    /// For a lesson. The 24 hours begin anew.
    static void ReplaceDailyDeal(int slot, const DailyPlayerDynamic& deal);

    // ------------------------------------------------ the file

    static std::string GetDailyDealsAsJson();
    static void LoadDailyDealsFromJson(const std::string& json);
};
