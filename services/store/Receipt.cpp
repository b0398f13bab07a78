/*
 * Signs purchase records with OpenSSL's Ed25519 and checks them. `Sign` turns the record into JSON
 * once and returns that same text with its signature, because a different spelling of the same
 * facts wouldn't match. `Verify` checks the text first and parses it afterwards. Keys are
 * hexadecimal outside, and become OpenSSL objects for one call, freed by their smart pointers even
 * when something throws.
 */
#include "services/store/Receipt.h"

#include "engine/core/Json.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

namespace services {
namespace {

using SigningKey = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using SigningContext = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;
using RawBytes = std::vector<unsigned char>;

// Each byte gives two digits, so 10 and 255 become "0aff". Without the padding, the text couldn't
// be split into bytes again.
std::string HexOf(const RawBytes& bytes) { return fmt::format("{:02x}", fmt::join(bytes, "")); }

/// Returns an empty list if the text isn't hexadecimal.
RawBytes BytesOfHex(const std::string& hex) {
    RawBytes bytes(hex.size() / 2);
    std::size_t size = 0;
    // The '\0' means that no separator is allowed between bytes. An odd number of digits also
    // fails.
    bytes.resize(OPENSSL_hexstr2buf_ex(bytes.data(), bytes.size(), &size, hex.c_str(), '\0') == 1 ? size : 0);
    return bytes;
}

// `make` decides whether the bytes are a private or a public key. The result is null if they
// aren't a valid key, for example if there aren't 32 of them, so callers must test it.
SigningKey KeyOfHex(const std::string& hex, decltype(&EVP_PKEY_new_raw_public_key) make) {
    const RawBytes bytes = BytesOfHex(hex);
    return {make(EVP_PKEY_ED25519, nullptr, bytes.data(), bytes.size()), &EVP_PKEY_free};
}

const unsigned char* BytesOfText(const std::string& text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

} // namespace

void PurchaseRecord::Describe(engine::Fields& f) {
    f("autoRenewing", autoRenewing)("orderId", orderId)("packageName", packageName)("productId", productId);
    f("purchaseTime", purchaseTime)("purchaseState", purchaseState)("developerPayload", developerPayload);
    f("purchaseToken", purchaseToken);
}

Receipt Receipt::Sign(const PurchaseRecord& record, const std::string& privateKey) {
    const std::string json = engine::ToJson(record);
    const SigningKey key = KeyOfHex(privateKey, &EVP_PKEY_new_raw_private_key);
    const SigningContext context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
    RawBytes signature(64);
    std::size_t size = signature.size();
    // Ed25519 does its own hashing, so no digest is given, and it takes the whole text in one
    // call.
    if (!key || EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get()) != 1 ||
        EVP_DigestSign(context.get(), signature.data(), &size, BytesOfText(json), json.size()) != 1)
        throw std::runtime_error("Can't sign the receipt");
    return {json, HexOf(signature)};
}

std::optional<PurchaseRecord> Receipt::Verify(const std::string& publicKey) const {
    const SigningKey key = KeyOfHex(publicKey, &EVP_PKEY_new_raw_public_key);
    const SigningContext context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
    const RawBytes bytes = BytesOfHex(signature);
    // Only 1 means a match: 0 is a wrong signature, and other values are errors. An unusable key
    // or signature text ends here too, before the JSON is parsed.
    if (!key || EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) != 1 ||
        EVP_DigestVerify(context.get(), bytes.data(), bytes.size(), BytesOfText(json), json.size()) != 1)
        return std::nullopt;
    return engine::FromJson<PurchaseRecord>(json);
}

std::string Receipt::PublicKeyOf(const std::string& privateKey) {
    const SigningKey key = KeyOfHex(privateKey, &EVP_PKEY_new_raw_private_key);
    RawBytes bytes(32);
    std::size_t size = bytes.size();
    // `OrderBook` relies on the empty result to recognize an unusable key.
    return key && EVP_PKEY_get_raw_public_key(key.get(), bytes.data(), &size) == 1 ? HexOf(bytes) : "";
}

std::string Receipt::RandomHex(std::size_t count) {
    RawBytes bytes(count);
    // Failing is better than returning the zeros that `bytes` starts with, since the result may
    // become a key.
    if (RAND_bytes(bytes.data(), static_cast<int>(count)) != 1)
        throw std::runtime_error("The system can't provide random numbers");
    return HexOf(bytes);
}

} // namespace services
