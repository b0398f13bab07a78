/*
 * Gets the published settings in two steps, fetching and activating, and then applies them to
 * `NbGameManager::settings`. `Fetch` shows its progress in `NbGameManager::remoteConfigStatus` and
 * calls `Apply` once the activation has succeeded. `Apply` reads one key at a time, then fills in
 * values that depend on others, and then passes the experiments on. It raises `onApplied` last, so
 * that subscribers find both the settings and the variants up to date.
 */
#include "game/core/settings/RemoteConfig.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/platform/Prefs.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/NbNetworkUtils.h"
#include "game/core/settings/Experiments.h"
#include "game/core/utilities/CallService.h"
#include "services/settings/RemoteValues.h"

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>

using engine::Routine;
using services::RemoteValues;
namespace Log = engine::Log;

namespace {

constexpr float forEver = std::numeric_limits<float>::infinity();
constexpr float patienceWithOlderSettings = 5; // seconds

/// Converts a published text to the format that `RemoteSettings` reads. Three settings are published in another format.
std::string InTheTablesForm(const std::string& key, const std::string& text) {
    // Numbers beyond the range of an int would make the cast undefined, so they are limited first.
    // The cast drops the fraction, so "1.9" becomes "1".
    if (key == "DragDamageMode")
        return std::to_string(static_cast<int>(std::clamp(engine::text::ParseDouble(text), -1e9, 1e9)));
    if (key == "AITakeOverRecording" && text != "true" && text != "false")
        return engine::text::ParseInt(text) == 1 ? "true" : "false";
    // Turns ['A', 'B'] into ["A", "B"], which is valid JSON. A text that already has double quotes
    // is left alone, so apostrophes within its names survive.
    if (key == "leaderboardBotNames" && text.find('"') == std::string::npos)
        return engine::text::Replace(text, "'", "\"");
    return text;
}

/// Returns a setting's default as text, or an empty string if the table has no such setting. Experiments use the
/// default if their key isn't published.
std::string DefaultOfSetting(const std::string& key) {
    // Writes a fresh object through the same `Describe` that reads the published values, so the
    // tree has the published names as its keys.
    RemoteSettings defaults;
    engine::JsonWriter writer;
    writer.Root().Visit(defaults);
    const auto found = writer.Tree().find(key);
    if (found == writer.Tree().end()) return {};
    // Written as digits, because `Experiments` parses the variant as an integer.
    if (found->is_boolean()) return found->get<bool>() ? "1" : "0";
    return found->is_string() ? found->get<std::string>() : found->dump();
}

} // namespace

Routine RemoteConfig::Fetch() {
    NbGameManager::remoteConfigStatus = RemoteConfigStatus::Pending;
    const float patience = RemoteValues::Instance().HasFetched() ? patienceWithOlderSettings : forEver;
    const auto fetched = co_await CallService(patience, &RemoteValues::Fetch);
    if (!fetched) Log::Warning("Fetching the settings failed: {}", fetched.error);
    // A failed fetch ends here only if nothing was fetched before. Otherwise the older values are
    // still activated, and the status can become `Success`.
    if (!fetched && !RemoteValues::Instance().HasFetched()) {
        NbGameManager::remoteConfigStatus = RemoteConfigStatus::Failed;
        co_return;
    }
    const auto activated = co_await CallService(forEver, &RemoteValues::Activate);
    if (activated) Apply();
    else Log::Warning("Activating the settings failed: {}", activated.error);
    NbGameManager::remoteConfigStatus = activated ? RemoteConfigStatus::Success : RemoteConfigStatus::Failed;
}

void RemoteConfig::Apply() {
    const auto& published = RemoteValues::Instance().All();
    RemoteSettings& settings = NbGameManager::settings;
    for (const auto& [key, text] : published) {
        RemoteSettings changed = settings; // so that a value that fails half-way changes nothing
        try {
            // The object holds just this key, so a text that can't be read costs only its own
            // setting.
            engine::JsonReader(nlohmann::ordered_json{{key, InTheTablesForm(key, text)}}).Root().Visit(changed);
            settings = std::move(changed);
        } catch (const std::exception& error) {
            const std::string problem = fmt::format("The published setting {} can't be read: {}", key, error.what());
            Log::Warning("{}", problem);
            NbNetworkUtils::YeetMessageToAlertsChannel(problem);
        }
    }
    // With -1, the banners follow `showAdsLevel`. This has to wait until the loop has read both
    // settings.
    if (settings.showAdsLevelBanners == -1) settings.showAdsLevelBanners = settings.showAdsLevel;
    if (settings.sanityCheck != RemoteSettings().sanityCheck)
        Log::Error("RemoteConfig initialized but the values are INCORRECT.");
    engine::Prefs::SetText(consentTestDevicesKey, engine::ToJson(settings.umpDebugModeDeviceIdentifiers));

    Experiments::Apply(settings.experimentMapping, [&](const std::string& key) {
        const auto found = published.find(key);
        return found != published.end() ? found->second : DefaultOfSetting(key);
    });
    onApplied();
}
