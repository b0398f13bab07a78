#pragma once

#include "services/Service.h"

namespace services {

/// The store that the game was installed from.
class Store : public Service {
public:
    static Store& Instance();

    /// Makes purchases possible.
    virtual void Initialize(Callback<Nothing> done) = 0;

    /// The store's own question for a rating: first it is prepared, then shown. Showing answers when it is gone.
    virtual void PrepareReview(Callback<Nothing> done) = 0;
    virtual void ShowReview(Callback<Nothing> done) = 0;

    /// The store's program that installed the game, such as "com.android.vending". Empty when none did.
    std::string installer;
};

} // namespace services
