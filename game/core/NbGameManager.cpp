#include "game/core/NbGameManager.h"

#include "game/core/settings/Experiments.h"
#include "game/device/NetworkInfo.h"
#include "services/device/Device.h"

using engine::DateTime;

static const engine::Registered<NbGameManager> registered;

DateTime NbGameManager::GetUtcNow(bool applyAdvanceDays) {
    const DateTime now = NetworkInfo::GetUtcTime();
    return applyAdvanceDays ? now.AddDays(advancingDays) : now;
}
std::int64_t NbGameManager::GetUtcNowUnixTimestamp(bool applyAdvanceDays) {
    return (GetUtcNowTicks(applyAdvanceDays) - engine::Clock::ticksAtUnixEpoch) / engine::Clock::ticksPerSecond;
}

std::int32_t NbGameManager::GetExperimentValue(const std::string& name) { return Experiments::Value(name); }
std::string NbGameManager::Rconfig() { return Available() ? Experiments::Summary() : "Offline"; }

const std::string& NbGameManager::AppLanguage() {
    static const std::string language = services::Device::Language();
    return language;
}
