#pragma once

#include <cstdint>

/// The remote calls that have a number instead of a name. 5 to 7 and 15 to 18 are reserved.
enum class NetworkGameEvent : std::uint8_t {
    BuildTower = 0,
    RemoveTower = 1,
    UpgradeTower = 2,
    ShowNextBoss = 3,
    LostLife = 4,
    GuestPaused = 8, ///< Sent by either player.
    SurrenderedGame = 9,
    EndGameStats = 10,
    OpponentReconnected = 11,
    SyncClient = 12,
    StartGameAfterDisconnection = 13,
    ConditionalBuildTower = 14, ///< Requests a merge.
    Emote = 100,
};
