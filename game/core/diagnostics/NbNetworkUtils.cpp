#include "game/core/diagnostics/NbNetworkUtils.h"

#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "services/functions/CloudFunctions.h"

#include <nlohmann/json.hpp>

namespace {

void Post(const std::string& path, const char* member, const std::string& text) {
    const nlohmann::ordered_json document = {{"data",
                                              {{"game", "Korvane"},
                                               {"os", "Linux"},
                                               {member, text},
                                               {"version", NbGameManager::AppVersion},
                                               {"language", NbGameManager::AppLanguage()}}}};
    const std::string json = document.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    services::CloudFunctions::Instance().Post(path, json, [path](const services::Answer<std::string>& answer) {
        if (!answer) engine::Log::Warning("Failed to POST to {}: {}", path, answer.error);
    });
}

} // namespace

void NbNetworkUtils::YeetMessageToAlertsChannel(const std::string& message) { Post("/api/alert", "message", message); }
void NbNetworkUtils::YeetEventToMonitoringDb(const std::string& eventName) {
    Post("/api/trackEvent", "event", eventName);
}
