#pragma once

#include "game/shop/purchases/IAPItem.h"

class CatalogCheck;

/// One of the two files that list what the store sells: "IapData" or "AdditionalIAPItems".
struct IAPCatalog {
    static constexpr const char* platformName = "Linux";

    std::vector<IAPRawItem> iapData;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;
    /// Checks the rest of the shop: its buttons, chests and emotes.
    static void AuditShelves(CatalogCheck& check);

    /// Returns all items of both files that are sold on this platform. Yearly items have this year's dates, or last
    /// year's while that edition is still running. The list changes with the clock and the content, so keep copies or
    /// product ids instead of references.
    static const std::vector<IAPItem>& Items();
    /// These find the first item with that product id, and return its index or a pointer to it. If there is none, they
    /// return -1 or nullptr.
    static int IndexOf(const std::string& productId);
    static const IAPItem* Find(const std::string& productId);
    /// Returns the item that is sold under this product id now. If several items share the id, this is the last one
    /// that is within its dates, or else the last one.
    static const IAPItem* OnSale(const std::string& productId);
};
