#include "services/consent/Consent.h"

namespace services {
namespace {

class LocalConsent final : public Consent {
public:
    void RequestUpdate(const std::vector<std::string>&, int, Callback<Nothing> done) override {
        Succeed(std::move(done));
    }
    void ShowFormIfRequired(Callback<Nothing> done) override { Succeed(std::move(done)); }
    void ShowPrivacyOptions(Callback<Nothing> done) override { Succeed(std::move(done)); }

private:
    void Succeed(Callback<Nothing> done) {
        Reply<Nothing>(std::move(done), [] { return Nothing(); });
    }
};

} // namespace

Consent& Consent::Instance() {
    static LocalConsent consent;
    return consent;
}

} // namespace services
