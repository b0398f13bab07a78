#include "game/core/settings/RemoteConfig.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/CallService.h"
#include "game/core/settings/Experiments.h"
#include "game/core/diagnostics/NbNetworkUtils.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "services/settings/RemoteValues.h"

#include <nlohmann/json.hpp>

using engine::Routine;
using services::RemoteValues;
namespace Log = engine::Log;

static constexpr int longestAnswer = 8; // seconds

Routine RemoteConfig::Fetch() {
    NbGameManager::remoteConfigStatus = RemoteConfigStatus::Pending;
    const auto fetched = co_await CallService(longestAnswer, &RemoteValues::Fetch);
    if (!fetched) Log::Warning("Fetching the settings failed: {}", fetched.error);
    if (!fetched && !RemoteValues::Instance().HasFetched()) {
        NbGameManager::remoteConfigStatus = RemoteConfigStatus::Failed;
        co_return;
    }
    const auto activated = co_await CallService(longestAnswer, &RemoteValues::Activate);
    if (activated) Apply();
    else Log::Warning("Activating the settings failed: {}", activated.error);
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
