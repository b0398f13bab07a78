// Tells the cloud's client where its server is, and who is playing.
#include "game/core/settings/Deployment.h"
#include "game/persistence/record/UserData.h"
#include "services/cloud/CloudApp.h"

#include <cstdlib>

namespace {

/// Returns one address for all regions: friends and leaderboards don't depend on where players have their matches.
std::string CloudAddress() {
    const char* chosen = std::getenv("KORVANE_SERVER");
    return chosen != nullptr ? chosen : Deployment::Text("realtime/server");
}

std::string_view SecretOfLoadedPlayer() {
    if (!UserData::FinishedLoading()) return {};
    return UserData::Instance()->RealtimeSecret();
}

const bool cloudIsSetUp = [] {
    services::CloudApp::serverAddress = CloudAddress;
    services::CloudApp::playerSecret = SecretOfLoadedPlayer;
    return true;
}();

} // namespace
