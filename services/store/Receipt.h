#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace engine {
class Fields;
}

namespace services {

/// What the store vouches for.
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
    /// None unless the owner of the key has signed it.
    std::optional<PurchaseRecord> Verify(const std::string& publicKey) const;

    static std::string PublicKeyOf(const std::string& privateKey);
    /// Any 32 random bytes are a private key.
    static std::string RandomHex(std::size_t bytes);
};

} // namespace services
