#include "game/core/settings/RemoteConfig.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "game/core/boot/AtMost.h"
#include "game/core/settings/Experiments.h"
#include "game/liveops/NbNetworkUtils.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "services/settings/RemoteValues.h"

#include <nlohmann/json.hpp>

using engine::Routine;
using services::Awaited;
using services::RemoteValues;
namespace Log = engine::Log;

namespace {

constexpr int longestAnswer = 8; // seconds

template <class T> bool Succeeded(const Awaited<T>& answer, const char* what) {
    if (answer->has_value() && **answer) return true;
    Log::Warning("{} failed: {}", what, answer->has_value() ? (*answer)->error : "no answer");
    return false;
}

} // namespace

Routine RemoteConfig::Fetch() {
    using services::Nothing;
    NbGameManager::remoteConfigStatus = RemoteConfigStatus::Pending;
    const auto fetched = services::Ask<Nothing>([](auto done) { RemoteValues::Instance().Fetch(done); });
    co_await AtMost(longestAnswer, fetched);
    bool activated = false;
    if (Succeeded(fetched, "Fetching the settings") || RemoteValues::Instance().HasFetched()) {
        const auto changed = services::Ask<bool>([](auto done) { RemoteValues::Instance().Activate(done); });
        co_await AtMost(longestAnswer, changed);
        activated = Succeeded(changed, "Activating the settings");
    }
    if (activated) Apply();
    NbGameManager::remoteConfigStatus = activated ? RemoteConfigStatus::Success : RemoteConfigStatus::Failed;
}

void RemoteConfig::Apply() {
    const auto& published = RemoteValues::Instance().All();
    RemoteSettings& settings = NbGameManager::settings;
    for (const auto& [key, text] : published) {
        RemoteSettings changed = settings; // a value that fails half-way leaves nothing behind
        try {
            engine::JsonReader(nlohmann::ordered_json{{key, text}}).Root().Visit(changed);
            settings = std::move(changed);
        } catch (const std::exception& error) {
            const std::string problem = fmt::format("The published setting {} can't be read: {}", key, error.what());
            Log::Warning("{}", problem);
            NbNetworkUtils::YeetMessageToAlertsChannel(problem);
        }
    }
    if (settings.showAdsLevelBanners == -1) settings.showAdsLevelBanners = settings.showAdsLevel;
    if (settings.sanityCheck != RemoteSettings().sanityCheck)
        Log::Error("RemoteConfig initialized but the values are INCORRECT.");
    if (!settings.saveConfig.empty()) SaveFileManager::SetConfig(settings.saveConfig);

    Experiments::Apply(settings.experimentMapping, [&](const std::string& key) {
        const auto found = published.find(key);
        return found != published.end() ? found->second : std::string();
    });
}
