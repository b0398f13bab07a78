#include "game/core/diagnostics/NbNetworkUtils.h"

#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "services/functions/CloudFunctions.h"

#include <nlohmann/json.hpp>

namespace {

using Completion = std::function<void(bool succeeded)>;

void Post(const std::string& path, const char* member, const std::string& text, Completion completed) {
    const nlohmann::ordered_json document = {{"data",
                                              {{"game", "Korvane"},
                                               {"os", "Linux"},
                                               {member, text},
                                               {"version", NbGameManager::AppVersion},
                                               {"language", NbGameManager::AppLanguage()}}}};
    const std::string json = document.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    services::CloudFunctions::Instance().Post(
        path, json, [path, completed](const services::Answer<std::string>& answer) {
            if (!answer) engine::Log::Warning("Failed to POST to {}: {}", path, answer.error);
            completed(static_cast<bool>(answer));
        });
}

} // namespace

void NbNetworkUtils::YeetMessageToAlertsChannel(const std::string& message) {
    Post("/api/alert", "message", message,
         [](bool succeeded) { engine::Log::Info("alert succeeded? {}", succeeded ? "True" : "False"); });
}

void NbNetworkUtils::YeetEventToMonitoringDb(const std::string& eventName) {
    Post("/api/trackEvent", "event", eventName, [eventName](bool succeeded) {
        if (!succeeded) engine::Log::Warning("Could not log event {} to monitoring db.", eventName);
    });
}
