#pragma once

#include "game/shop/purchases/IAPItem.h"

class CatalogCheck;

/// One of the two files that list what the store sells: "IapData" and "AdditionalIAPItems".
struct IAPCatalog {
    static constexpr const char* platformName = "Linux";

    std::vector<IAPRawItem> iapData;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;
    /// The rest of the shop: its buttons, chests and emotes.
    static void AuditShelves(CatalogCheck& check);

    /// The items of both files that exist on this platform, the yearly ones in the edition that runs or comes this
    /// year. The list follows clock and content, so keep copies or product ids.
    static const std::vector<IAPItem>& Items();
    /// The first of that product. -1, or none, when there is none.
    static int IndexOf(const std::string& productId);
    static const IAPItem* Find(const std::string& productId);
    /// What the product brings now: its last item that runs, else its last at all.
    static const IAPItem* OnSale(const std::string& productId);
};
