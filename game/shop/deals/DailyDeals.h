#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "game/shop/deals/DailyPlayerDynamic.h"

/// The player's daily deals: a gift, cards and chests. Each purchase is paid, delivered and recorded in the same frame.
class DailyDeals {
public:
    static constexpr int refreshCooldown = 24; ///< Hours.
    static constexpr int refreshCoinPrices[] = {1000, 5000, 10000};
    static constexpr int CoinRefreshMax = std::size(refreshCoinPrices), AdRefreshMax = 1;

    /// Identifies a deal for a button or window that sells it later. Invalid once the deals are replaced.
    struct Ticket {
        int slot = -1, edition = -1;
    };

    /// Raised when the deals may have changed.
    inline static engine::Event<> OnChanged;
    inline static engine::Event<bool /*waits*/> OnNotifyFreeDeal;
    /// Raised when a gift was claimed or a card was bought.
    inline static engine::Event<> OnDealClaimed;

    /// Loads or draws the deals, and unlocks the slots of the player's arena.
    static void Init();
    static void RefreshDeals(bool forceRefresh);
    static void UnlockDailyDealSlots();

    static const std::vector<DailyPlayerDynamic>& Slots();
    static std::vector<DailyPlayerDynamic> GetActiveDailyDeals();
    static Ticket TicketOf(int slot);
    /// Returns nullptr if the ticket's deal can't be bought any more.
    static const DailyPlayerDynamic* OpenDeal(Ticket ticket);
    /// Returns what the slots contain as a text for reports, such as "-2_4_17_0": their ids, or -1 for gems and -2 for
    /// coins.
    static std::string DailyDealCatalogString();

    // ------------------------------------------------ buying; these return false if nothing has changed

    /// Every claim except the first requires that an ad was watched.
    static bool ClaimGift(Ticket ticket, bool hasWatchedAd);
    static bool PurchasePlayer(Ticket ticket);
    static bool PurchaseChest(Ticket ticket);

    // ------------------------------------------------ new deals

    static engine::DateTime CycleEnd();
    static bool IsDue();
    /// Returns whether a free gift is waiting. That includes the gift of new deals that are due.
    static bool IsGiftWaiting();
    /// Call this when the player looks at the shop: the next 24 hours begin then.
    static void RenewIfDue();

    static int CoinRefreshAvailable();
    static int AdRefreshAvailable();
    static Price CoinRefreshPrice();
    static bool RefreshDealsCoins();
    /// Call this after the player has watched an ad.
    static bool RefreshDealsAd();
    static void ResetDailyDealRefreshes();
    /// Replaces the deal in a slot, and restarts the 24 hours. Used by lessons.
    static void ReplaceDailyDeal(int slot, const DailyPlayerDynamic& deal);

    // ------------------------------------------------ the file

    static std::string GetDailyDealsAsJson();
    static void LoadDailyDealsFromJson(const std::string& json);
};
