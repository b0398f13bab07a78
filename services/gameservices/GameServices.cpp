#include "services/gameservices/GameServices.h"

#include <stdexcept>

namespace services {
namespace {

/// A desktop has no account for games, so players stay anonymous.
class NoGameServices final : public GameServices {
public:
    void SignIn(Callback<std::string> done) override {
        Reply<std::string>(std::move(done),
                           []() -> std::string { throw std::runtime_error("This device has no game account"); });
    }
};

} // namespace

GameServices& GameServices::Instance() {
    static NoGameServices services;
    return services;
}

} // namespace services
