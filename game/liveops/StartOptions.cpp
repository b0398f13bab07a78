/*
 * Registers testers' inputs and buttons for event tokens, a test post and two steps of the start.
 * The buttons read the strings below when they are pressed, so they use the current values.
 */
#include "game/analytics/EventNames.h"
#include "game/core/diagnostics/NbNetworkUtils.h"
#include "game/core/testers/Option.h"
#include "game/liveops/ConsentFlow.h"
#include "game/liveops/InstallSource.h"
#include "game/liveops/StartupTracking.h"

namespace {

// The options keep pointers to these strings, so they need static storage.
std::string tokenEvent = "ltv", eventToken = "abc123";
std::string postedJson = R"({"data": {"message": "a test"}})";

const testers::Option reportOptions[] = {{"Analytics", "TokenEvent", &tokenEvent, {.sort = 2}},
                                         {"Analytics", "EventToken", &eventToken, {.sort = 2}},
                                         {"Analytics", "PostedJson", &postedJson, {.sort = 4}}};
// `CompleteConsent` needs the tracker, because `OnUMPCompleted` calls its instance.
const testers::Action reportActions[] = {
    {"Analytics", "AddEventToken", [] { EventNames::AddEventToken(tokenEvent, eventToken); }, {.sort = 3}},
    {"Analytics", "SendPost", [] { NbNetworkUtils::SendPost("/api/alert", postedJson); }, {.sort = 5}},
    {"Test Start", "FindInstallSourceEarly", &InstallSource::FindEarly, {.sort = 2}},
    {"Test Start", "CompleteConsent", &ConsentFlow::OnUMPCompleted, {.sort = 2, .needs = &StartupTracking::Available}}};

} // namespace
