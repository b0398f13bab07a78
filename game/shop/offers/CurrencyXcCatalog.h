#pragma once

#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// An offer of coins for gems.
struct CurrencyXcInfo {
    std::string title; ///< A text tag, or the name itself.
    int cost = 0;      ///< In gems.
    int payout = 0;    ///< In coins.
    int imageIndex = 0;

    /// Returns false if the player can't pay.
    bool Purchase() const;
    void Describe(engine::Fields& f);
};

struct CurrencyXcCatalog {
    std::vector<CurrencyXcInfo> entries;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    static const CurrencyXcCatalog& Current();
};
