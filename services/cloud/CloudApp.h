#pragma once

#include "engine/core/Event.h"
#include "services/Service.h"

namespace services {

/// The settings and state of the cloud.
class CloudApp : public Service {
public:
    static CloudApp& Instance();

    // The game sets these two. Tests may replace them.
    /// Returns "host:port#fingerprint", or an empty string for the backend inside the game.
    inline static std::function<std::string()> serverAddress;
    /// Returns the secret in the loaded player's record, or an empty string before a record is loaded. When the secret
    /// changes, the connection identifies the new player.
    inline static std::function<std::string_view()> playerSecret;

    static std::string ServerAddress() { return serverAddress ? serverAddress() : ""; }
    /// Returns whether no server is set, so that accounts, names and leaderboards stay on this machine.
    static bool IsLocalOnly() { return ServerAddress().empty(); }
    /// Returns a name for storing what belongs to this server: its fingerprint or, if unknown, its host name. Returns
    /// "local" if no server is set.
    static std::string ServerName();

    static bool IsConnected();
    /// Returns whether a server has accepted a connection since the game started, even if it broke before it opened.
    static bool HasReachedServer();
    /// Raised whenever a connection opens.
    engine::Event<> onConnected;

    /// Checks whether this device has what the cloud needs. Every desktop does, even without a connection, so this only
    /// fails with simulated faults.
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
