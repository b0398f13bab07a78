/*
 * Sends JSON to the backend through `CloudFunctions`. Alerts, crashes and events each consist of
 * one text, which `Post` wraps together with facts about the game before it hands the document to
 * `SendPost`. `SendPost` logs a failure and then passes the outcome to the caller's callback.
 */
#include "game/core/diagnostics/NbNetworkUtils.h"

#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "services/crashes/CrashMark.h"
#include "services/functions/CloudFunctions.h"

#include <nlohmann/json.hpp>

namespace {

void Post(const std::string& path, const char* member, const std::string& text,
          std::function<void(bool succeeded)> completed) {
    // The text goes in under the name `member`: an event becomes {"data": {..., "event": "<name>",
    // ...}}.
    const nlohmann::ordered_json document = {{"data",
                                              {{"game", "Korvane"},
                                               {"os", "Linux"},
                                               {member, text},
                                               {"version", NbGameManager::AppVersion},
                                               {"language", NbGameManager::AppLanguage()}}}};
    // Invalid UTF-8 in the text is replaced, because `dump` would otherwise throw and nothing
    // would be sent.
    NbNetworkUtils::SendPost(path, document.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace),
                             std::move(completed));
}

} // namespace

void NbNetworkUtils::SendPost(const std::string& path, const std::string& json,
                              std::function<void(bool succeeded)> completed) {
    // The callback owns copies of the path and of `completed`, so it doesn't depend on the
    // caller's variables when the answer arrives.
    services::CloudFunctions::Instance().Post(
        path, json, [path, completed = std::move(completed)](const services::Answer<std::string>& answer) {
            if (!answer) engine::Log::Warning("Failed to POST to {}: {}", path, answer.error);
            if (completed) completed(static_cast<bool>(answer));
        });
}

void NbNetworkUtils::YeetMessageToAlertsChannel(const std::string& message) {
    Post("/api/alert", "message", message,
         [](bool succeeded) { engine::Log::Info("alert succeeded? {}", succeeded ? "True" : "False"); });
}

void NbNetworkUtils::PostLastCrash() {
    const std::string crash = services::CrashMark::UnreportedCrash();
    if (crash.empty()) return;
    Post("/api/alert", "message", crash, [](bool succeeded) {
        // Marked only after a success, so that a crash whose post failed still counts as
        // unreported.
        if (succeeded) services::CrashMark::MarkReported();
    });
}

void NbNetworkUtils::YeetEventToMonitoringDb(const std::string& eventName) {
    Post("/api/trackEvent", "event", eventName, [eventName](bool succeeded) {
        if (!succeeded) engine::Log::Warning("Could not log event {} to monitoring db.", eventName);
    });
}
