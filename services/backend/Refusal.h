#pragma once

#include "services/Failure.h"

#include <stdexcept>
#include <string>

namespace services::backend {

/// Ends one request and leaves the others of its transaction alone, so it is thrown before the request's first change.
/// The caller reads its text.
class Refusal : public std::runtime_error {
public:
    explicit Refusal(const std::string& why, Failure failure = Failure::Refused)
        : runtime_error(why), failure(failure) {}
    Failure failure;
};

inline void Demand(bool holds, const char* otherwise, Failure failure = Failure::Refused) {
    if (!holds) throw Refusal(otherwise, failure);
}

} // namespace services::backend
