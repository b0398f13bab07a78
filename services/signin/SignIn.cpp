#include "services/signin/SignIn.h"

#include "services/device/Device.h"

namespace services {
namespace {

class LocalSignIn final : public SignIn {
public:
    void SignInAnonymously(Callback<std::string> done) override {
        Reply<std::string>(std::move(done),
                           [this] { return userId = "player-" + Device::InstallationId().substr(0, 20); });
    }
    void SignOut() override { userId.clear(); }
    const std::string& UserId() const override { return userId; }

private:
    std::string userId;
};

} // namespace

SignIn& SignIn::Instance() {
    static LocalSignIn signIn;
    return signIn;
}

} // namespace services
