#include "services/analytics/Analytics.h"

#include "services/device/Device.h"

namespace services {
namespace {

class LocalAnalytics final : public Analytics {
public:
    void LogCloudEvent(const std::string& name, const EventLog::Values& values) override {
        if (isAllowed) EventLog::Write("cloud analytics", name, values);
    }
    void LogCustomEvent(const std::string& name, const EventLog::Values& values) override {
        if (isAllowed) EventLog::Write("engine analytics", name, values);
    }
    void SetConsent(bool analyticsStorage, bool adStorage) override {
        isAllowed = analyticsStorage;
        const auto granted = [](bool yes) { return yes ? "granted" : "denied"; };
        EventLog::Write("consent", "analytics",
                        {{"analyticsStorage", granted(analyticsStorage)}, {"adStorage", granted(adStorage)}});
    }
    void GetInstanceId(Callback<std::string> done) override {
        Reply<std::string>(std::move(done), [] { return "analytics-" + Device::InstallationId().substr(0, 16); });
    }
};

} // namespace

Analytics& Analytics::Instance() {
    static LocalAnalytics analytics;
    return analytics;
}

} // namespace services
