#include "services/cloud/CloudApp.h"

#include "services/backend/tree/Paths.h"
#include "services/cloud/CloudClient.h"
#include "services/device/Device.h"

namespace services {

CloudApp& CloudApp::Instance() {
    static CloudApp app;
    return app;
}

std::string CloudApp::ServerName() {
    const std::string address = backend::LowerCase(ServerAddress());
    if (address.empty()) return "local";
    // Marked, so that no host can pass for a fingerprint.
    const std::size_t mark = address.find('#');
    if (mark != address.npos && mark + 1 < address.size()) return address.substr(mark);
    return '@' + address.substr(0, address.substr(0, mark).rfind(':'));
}

bool CloudApp::IsConnected() { return CloudClient::Instance().IsConnected(); }

void CloudApp::CheckDependencies(Callback<Nothing> done) {
    Reply<Nothing>(
        [this, done = std::move(done)](const Answer<Nothing>& answer) {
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
