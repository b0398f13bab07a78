/*
 * Turns a password into a JSON record that holds all that is needed to check it later, and checks
 * passwords against such records. Checking repeats the hash with the record's own salt and
 * parameters, so records of different effort can exist side by side.
 */
#include "services/backend/accounts/Passwords.h"

#include "services/backend/Secrets.h"

#include <nlohmann/json.hpp>
#include <openssl/crypto.h>
#include <openssl/evp.h>

namespace services::backend {
namespace {

// scrypt needs about 128 * n * r bytes, which is 32 MiB for the default effort. Doubling `n` would
// slightly exceed this limit, and `Scrypt` would throw.
constexpr std::uint64_t scryptMemory = 64 << 20; // OpenSSL's default limit is too low for the default effort
constexpr std::size_t saltBytes = 16, hashBytes = 32;

std::string Scrypt(const std::string& password, const std::string& salt, const Passwords::Effort& effort) {
    std::string hash(hashBytes, '\0');
    if (EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()),
                       salt.size(), effort.n, effort.r, effort.p, scryptMemory,
                       reinterpret_cast<unsigned char*>(hash.data()), hash.size()) != 1)
        throw std::runtime_error("Can't hash the password");
    return Hex(hash);
}

} // namespace

std::string Passwords::Hash(const std::string& password, const Effort& effort) {
    const std::string salt = RandomHex(saltBytes);
    const nlohmann::json hash = {
        {"n", effort.n}, {"r", effort.r}, {"p", effort.p}, {"salt", salt}, {"scrypt", Scrypt(password, salt, effort)}};
    return hash.dump();
}

bool Passwords::Matches(const std::string& password, const std::string& hash) {
    const auto kept = nlohmann::json::parse(hash);
    const std::string wanted = kept.at("scrypt");
    const std::string given = Scrypt(password, kept.at("salt"), {kept.at("n"), kept.at("r"), kept.at("p")});
    // The sizes are compared first because `CRYPTO_memcmp` reads equally many bytes from both. Its
    // time doesn't depend on where they differ.
    return given.size() == wanted.size() && CRYPTO_memcmp(given.data(), wanted.data(), given.size()) == 0;
}

} // namespace services::backend
