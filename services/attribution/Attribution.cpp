#include "services/attribution/Attribution.h"

#include "services/device/Device.h"

namespace services {
namespace {

class LocalAttribution final : public Attribution {
public:
    void Start(const std::string& appToken) override {
        started = true;
        counts = !appToken.empty();
    }
    void IsEnabled(Callback<bool> done) override {
        Reply<bool>(std::move(done), [this] { return started; });
    }
    void GetNetwork(Callback<std::string> done) override {
        Reply<std::string>(std::move(done), [this] { return network; });
    }
    void GetDeviceId(Callback<std::string> done) override {
        Reply<std::string>(std::move(done), [] { return Device::InstallationId(); });
    }
    void RequestTrackingAuthorization(Callback<int> done) override {
        Reply<int>(std::move(done), [] { return 0; });
    }
    void TrackEvent(const std::string& eventToken, const EventLog::Values& values) override {
        if (counts) EventLog::Write("attribution", eventToken, EventLog::AsTexts(values));
    }
    void TrackAdRevenue(const std::string& source, const EventLog::Values& values) override {
        if (counts) EventLog::Write("ad revenue", source, values);
    }

private:
    bool started = false, counts = false;
};

} // namespace

Attribution& Attribution::Instance() {
    static LocalAttribution attribution;
    return attribution;
}

} // namespace services
