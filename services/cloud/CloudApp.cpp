/*
 * Answers questions about the cloud's settings and state, and leaves the connection itself to
 * `CloudClient`. Its two requests go through `Reply`, which takes the callback and a function that
 * produces the result.
 */
#include "services/cloud/CloudApp.h"

#include "services/backend/tree/Paths.h"
#include "services/cloud/CloudClient.h"
#include "services/device/Device.h"
#include "services/realtime/protocol/ServerAddress.h"

namespace services {

CloudApp& CloudApp::Instance() {
    static CloudApp app;
    return app;
}

std::string CloudApp::ServerName() {
    if (IsLocalOnly()) return "local";
    const realtime::ServerAddress address(ServerAddress());
    // The first character makes sure that no host name can be mistaken for a fingerprint.
    return address.fingerprint.empty() ? '@' + backend::LowerCase(address.host) : '#' + address.fingerprint;
}

bool CloudApp::IsConnected() { return CloudClient::Instance().IsConnected(); }
bool CloudApp::HasReachedServer() { return CloudClient::Instance().HasReachedServer(); }

void CloudApp::CheckDependencies(Callback<Nothing> done) {
    Reply<Nothing>(
        [this, done = std::move(done)](const Answer<Nothing>& answer) {
            // Both flags change before the caller's callback runs, so it already sees the new
            // state. Until the first check has finished, both are false.
            initialized = static_cast<bool>(answer);
            unavailable = !answer;
            done(answer);
        },
        [] { return Nothing(); });
}

void CloudApp::GetInstallationId(Callback<std::string> done) {
    Reply<std::string>(std::move(done), [] { return Device::InstallationId(); });
}

} // namespace services
