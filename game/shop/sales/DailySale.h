#pragma once

#include "engine/core/Event.h"
#include "game/shop/sales/CurrentSale.h"

#include <optional>

struct Order;

/// Manages the player's sales. A popup sale is found by the rules, offered, and then active: it is stored, and shown in
/// the shop. In addition, there can be one daily sale.
class DailySale {
public:
    static DailySale& Instance();

    bool enableDailySales = true, offerPopupSales = true;
    bool logPopupSales = false; ///< Logs why items aren't offered.

    /// Raised when the sales that the shop shows may have changed.
    inline static engine::Event<> OnSaleCatalogLoaded;

    /// Loads the active sales and looks for new ones.
    void Wake();
    /// Looks for popup sales, and chooses the daily sale.
    void SetSale();

    // ------------------------------------------------ popup sales

    void FindPopupSales();
    /// Returns the sale that `OfferSale` would take.
    const CurrentSale* NextOffer() const;
    /// Takes the most important sale that can be offered now. The caller shows it and makes it active.
    std::optional<CurrentSale> OfferSale();
    /// Returns the available steps of the sale's group. They end when `firstSale` does.
    static std::vector<CurrentSale> FindGroupedSales(const CurrentSale& firstSale);

    // ------------------------------------------------ active sales

    void LoadSaleCatalog();
    /// Makes the sale active, and records that it was offered.
    void AddSale(const CurrentSale& sale);
    /// Calls `AddSale` for the first step of the sale's group that the player hasn't bought.
    void AddNextSaleInGroup(const CurrentSale& sale);
    bool SaleAlreadyActive(const CurrentSale& sale) const;
    const std::vector<CurrentSale>& GetActiveSales() const { return saleCatalog.activeSales; }
    /// Returns the sales that are still running. Of each group, only the latest step is included.
    std::vector<CurrentSale> GetOfferedSales() const;
    /// Returns the active sale that was added last and can still be bought, or nothing.
    std::optional<CurrentSale> GetMostRecentSale() const;
    /// Returns the product id of the last sale that became active since `Wake`, or an empty text.
    const std::string& NewestProduct() const { return newestProduct; }
    /// Returns the active copy of the sale, which has its current stock. Returns `sale` itself if it isn't active.
    CurrentSale Latest(const CurrentSale& sale) const;
    void ClearActiveSales();

    std::string GetSaleCatalogAsJson() const;
    void LoadSalesFromJson(const std::string& json);

    // ------------------------------------------------ the daily sale

    const std::optional<CurrentSale>& GetCurrentSale() const { return currentSale; }
    /// Draws a new daily sale.
    void ForceSaleUpdate();
    /// Makes this product the daily sale, without storing it. `showSale` also requests its popup. Used by lessons.
    void SetCurrentSaleFromProductID(const std::string& productId, bool showSale);
    inline static engine::Event<> OnCurrentSaleRequested;

private:
    DailySale();
    void OnItemPurchase(const Order& order);
    bool Adopt(const std::string& json);
    void RecoverFromLostFile();
    void SaveSaleCatalog() const;
    void ChooseDailySale();

    std::vector<CurrentSale> allSales; ///< The sales that were found since `Wake`, one per product.
    SaleCatalog saleCatalog;
    std::string newestProduct;
    std::optional<CurrentSale> currentSale;
};
