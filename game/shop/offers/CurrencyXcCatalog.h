#pragma once

#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// Coins for gems.
struct CurrencyXcInfo {
    std::string title; ///< A tag, or else the name itself.
    int cost = 0;      ///< Gems.
    int payout = 0;    ///< Coins.
    int imageIndex = 0;

    /// False when the player can't pay.
    bool Purchase() const;
    void Describe(engine::Fields& f);
};

struct CurrencyXcCatalog {
    std::vector<CurrencyXcInfo> entries;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    static const CurrencyXcCatalog& Current();
};
