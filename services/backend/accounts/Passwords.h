#pragma once

#include <cstdint>
#include <string>

/// A password is kept as its scrypt hash, with the salt and the parameters beside it, so that these can be raised.
/// Each call takes a good part of a second.
namespace services::backend::Passwords {

struct Effort {
    std::uint64_t n = 32768, r = 8, p = 3;
};

/// JSON.
std::string Hash(const std::string& password, const Effort& effort);
bool Matches(const std::string& password, const std::string& hash);

} // namespace services::backend::Passwords
