#include "services/cloud/CloudApp.h"

#include "services/device/Device.h"

namespace services {
namespace {

class LocalCloudApp final : public CloudApp {
public:
    void CheckDependencies(Callback<Nothing> done) override {
        Reply<Nothing>(
            [this, done = std::move(done)](const Answer<Nothing>& answer) {
                initialized = static_cast<bool>(answer);
                unavailable = !answer;
                done(answer);
            },
            [] { return Nothing(); });
    }
    void GetInstallationId(Callback<std::string> done) override {
        Reply<std::string>(std::move(done), [] { return Device::InstallationId(); });
    }
};

} // namespace

CloudApp& CloudApp::Instance() {
    static LocalCloudApp app;
    return app;
}

} // namespace services
