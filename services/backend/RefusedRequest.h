#pragma once

#include "services/Failure.h"

#include <stdexcept>
#include <string>

namespace services::backend {

/// Refuses a request. The dispatcher continues with the other requests in the transaction, and doesn't undo this one's
/// changes, so throw this before its first change. The caller gets to read the text.
class RefusedRequest : public std::runtime_error {
public:
    explicit RefusedRequest(const std::string& why, Failure failure = Failure::Refused)
        : runtime_error(why), failure(failure) {}
    Failure failure;
};

inline void Require(bool holds, const char* otherwise, Failure failure = Failure::Refused) {
    if (!holds) throw RefusedRequest(otherwise, failure);
}

} // namespace services::backend
