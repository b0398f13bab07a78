#pragma once

#include "engine/scene/Component.h"
#include "game/shop/sales/CurrentSale.h"

class PurchaseSaleButton;

/// Shows all sales of a group. If they are stacked, each one unlocks when the one before it has been bought.
class MultiSalePopup : public engine::Component {
public:
    /// Does nothing if `sales` is empty.
    static void Show(const std::vector<CurrentSale>& sales, bool stacked, const std::string& origin);

private:
    void SetSaleBanner(const IAPItem& first) const;
    bool DidPurchaseRequisite(std::size_t step) const;
    void ShowLocks() const;
    void OnMultiSaleClick(std::size_t step) const;

    std::vector<engine::Ref<PurchaseSaleButton>> currentSaleButtons;
    bool isStacked = false;
};
