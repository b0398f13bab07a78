#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"

namespace services {

/// The settings and state of the cloud, which most other services use.
class CloudApp : public Service {
public:
    static CloudApp& Instance();

    // The game sets these two. Tests may replace them.
    /// Returns "host:port#fingerprint", or an empty string for the backend inside the game.
    inline static std::function<std::string()> serverAddress;
    /// Returns the secret in the loaded record, or an empty string before a record is loaded. When the secret changes,
    /// the connection identifies the new player.
    inline static std::function<std::string_view()> playerSecret;

    static std::string ServerAddress() { return serverAddress ? serverAddress() : ""; }
    /// Returns whether no server is set, so that accounts, names and leaderboards stay on this machine.
    static bool IsLocalOnly() { return ServerAddress().empty(); }
    /// Returns a name for storing what belongs to this server: its fingerprint, or else its host, or "local".
    static std::string ServerName();

    static bool IsConnected();
    /// Raised whenever a connection opens. Requests are made with the player's identity and account again from then on.
    engine::Event<> onConnected;

    /// Checks whether this device has what the cloud needs. Fails with the name of what is missing. An unreachable
    /// server doesn't count as missing.
    void CheckDependencies(Callback<Nothing> done);
    /// Returns whether the check has succeeded.
    bool IsInitialized() const { return initialized; }
    /// Returns whether the check has failed.
    bool IsUnavailable() const { return unavailable; }

    /// Gets an id of this installation.
    void GetInstallationId(Callback<std::string> done);

private:
    bool initialized = false;
    bool unavailable = false;
};

} // namespace services
