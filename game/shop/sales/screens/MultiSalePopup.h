#pragma once

#include "engine/scene/Component.h"
#include "game/shop/sales/CurrentSale.h"

class PurchaseSaleButton;

/// All sales of a group. In a stacked one, each opens when the one before is bought.
class MultiSalePopup : public engine::Component {
public:
    /// Nothing without sales.
    static void Show(const std::vector<CurrentSale>& sales, bool stacked, const std::string& origin);

private:
    void SetSaleBanner(const IAPItem& first) const;
    bool DidPurchaseRequisite(std::size_t step) const;
    void ShowLocks() const;
    void OnMultiSaleClick(std::size_t step) const;

    std::vector<engine::Ref<PurchaseSaleButton>> currentSaleButtons;
    bool isStacked = false;
};
