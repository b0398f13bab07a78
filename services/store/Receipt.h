#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace engine {
class Fields;
}

namespace services {

/// The facts about a purchase that the store signs.
struct PurchaseRecord {
    static constexpr int purchased = 0;

    bool autoRenewing = false;
    std::string orderId, packageName, productId;
    std::int64_t purchaseTime = 0; ///< Milliseconds since 1970.
    int purchaseState = purchased;
    std::string developerPayload, purchaseToken;

    void Describe(engine::Fields& f);
};

/// A purchase record as JSON, with the store's Ed25519 signature of exactly that text. Keys and signatures are
/// hexadecimal.
struct Receipt {
    std::string json, signature;

    static Receipt Sign(const PurchaseRecord& record, const std::string& privateKey);
    /// Returns the record, or nothing if it wasn't signed by the key's owner.
    std::optional<PurchaseRecord> Verify(const std::string& publicKey) const;

    static std::string PublicKeyOf(const std::string& privateKey);
    /// Returns random bytes in hexadecimal. Any 32 of them are a valid private key.
    static std::string RandomHex(std::size_t bytes);
};

} // namespace services
