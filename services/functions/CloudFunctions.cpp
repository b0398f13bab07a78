#include "services/functions/CloudFunctions.h"

#include "engine/core/Time.h"
#include "services/eventlog/EventLog.h"

#include <stdexcept>

namespace services {
namespace {

class LocalCloudFunctions final : public CloudFunctions {
public:
    void Get(const std::string& path, Callback<std::string> done) override {
        Reply<std::string>(std::move(done), [path] {
            if (path != "/api/nowtime") throw std::runtime_error("No function answers at " + path);
            using engine::Clock;
            return std::to_string((Clock::SystemUtcTicks() - Clock::ticksAtUnixEpoch) / Clock::ticksPerMillisecond);
        });
    }
    void Post(const std::string& path, const std::string& json, Callback<std::string> done) override {
        Reply<std::string>(std::move(done), [path, json] {
            EventLog::Write("cloud function", path, {{"body", json}});
            return std::string();
        });
    }
};

} // namespace

CloudFunctions& CloudFunctions::Instance() {
    static LocalCloudFunctions functions;
    return functions;
}

} // namespace services
