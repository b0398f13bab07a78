#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"

namespace services {

/// The cloud application that most other services belong to.
class CloudApp : public Service {
public:
    static CloudApp& Instance();

    // The game says where its cloud is and who plays. A test may say something else.
    /// "host:port#fingerprint", or empty for the backend inside the game.
    inline static std::function<std::string()> serverAddress;
    /// The secret in the loaded record, empty before there is one. The connection follows when it changes.
    inline static std::function<std::string_view()> playerSecret;

    static std::string ServerAddress() { return serverAddress ? serverAddress() : ""; }
    /// No server is set: accounts, names and leaderboards stay on this machine.
    static bool IsLocalOnly() { return ServerAddress().empty(); }
    /// For keeping apart on this device what belongs to each server: its fingerprint, else its host, or "local".
    static std::string ServerName();

    static bool IsConnected();
    /// Also after each break. By then requests go under the player's name and account again.
    engine::Event<> onConnected;

    /// Finds out whether this device has what the cloud needs. Fails with the name of what is missing; a server that
    /// is away isn't missed here.
    void CheckDependencies(Callback<Nothing> done);
    /// The check has passed.
    bool IsInitialized() const { return initialized; }
    /// The check has ended, and not well.
    bool IsUnavailable() const { return unavailable; }

    /// An id of this installation.
    void GetInstallationId(Callback<std::string> done);

private:
    bool initialized = false;
    bool unavailable = false;
};

} // namespace services
