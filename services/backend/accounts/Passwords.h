#pragma once

#include <cstdint>
#include <string>

/// Passwords are stored as scrypt hashes, each with its salt and parameters, so that the parameters can be raised
/// later. With the default effort, each call takes a few tenths of a second.
namespace services::backend::Passwords {

struct Effort {
    std::uint64_t n = 32768, r = 8, p = 3;
};

/// Returns JSON.
std::string Hash(const std::string& password, const Effort& effort);
bool Matches(const std::string& password, const std::string& hash);

} // namespace services::backend::Passwords
