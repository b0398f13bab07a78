#pragma once

#include "engine/core/Event.h"
#include "game/shop/sales/CurrentSale.h"

#include <optional>

struct Order;

/// The player's sales. A popup sale is found by the rules, offered once, and then active: stored, and in the shop until
/// it ends. Beside them runs one daily sale, which live operations name or an hourly draw picks.
class DailySale {
public:
    static DailySale& Instance();

    bool enableDailySales = true, offerPopupSales = true;
    bool logPopupSales = false; ///< Logs why an item isn't offered.

    /// What the shop has to show may have changed.
    inline static engine::Event<> OnSaleCatalogLoaded;

    /// For each menu: reads the active sales and looks for new ones.
    void Wake();
    /// Looks for popup sales and chooses the daily one.
    void SetSale();

    // ------------------------------------------------ popup sales

    void FindPopupSales();
    /// What `OfferSale` would answer. Asking uses nothing up.
    const CurrentSale* NextOffer() const;
    /// Takes the most important sale that may come now. Whoever shows it calls `AddSale`.
    std::optional<CurrentSale> OfferSale();
    /// All steps of its group, ending when it does.
    static std::vector<CurrentSale> FindGroupedSales(const CurrentSale& firstSale);

    // ------------------------------------------------ active sales

    void LoadSaleCatalog();
    /// Makes it active, and notes that it was offered.
    void AddSale(const CurrentSale& sale);
    /// The same for the first step of its group that the player hasn't bought.
    void AddNextSaleInGroup(const CurrentSale& sale);
    bool SaleAlreadyActive(const CurrentSale& sale) const;
    const std::vector<CurrentSale>& GetActiveSales() const { return saleCatalog.activeSales; }
    /// Those that still run, and of a group only its latest step.
    std::vector<CurrentSale> GetOfferedSales() const;
    /// The last one that can still be bought, or none.
    std::optional<CurrentSale> GetMostRecentSale() const;
    /// The product of the last sale that became active in this menu. Empty when none did.
    const std::string& NewestProduct() const { return newestProduct; }
    /// The sale with its stock of now.
    CurrentSale Latest(const CurrentSale& sale) const;
    void ClearActiveSales();

    std::string GetSaleCatalogAsJson() const;
    void LoadSalesFromJson(const std::string& json);

    // ------------------------------------------------ the daily sale

    const std::optional<CurrentSale>& GetCurrentSale() const { return currentSale; }
    /// Draws another one.
    void ForceSaleUpdate();
    /// For a lesson. Nothing of it is stored.
    void SetCurrentSaleFromProductID(const std::string& productId, bool showSale);
    inline static engine::Event<> OnCurrentSaleRequested;

private:
    DailySale();
    void OnItemPurchase(const Order& order);
    bool Adopt(const std::string& json);
    void RecoverFromLostFile();
    void SaveSaleCatalog() const;
    void ChooseDailySale();

    std::vector<CurrentSale> allSales; ///< Found in this menu, one for each product.
    SaleCatalog saleCatalog;
    std::string newestProduct;
    std::optional<CurrentSale> currentSale;
};
