#pragma once

#include <cstdint>

/// The remote calls that travel by number. A number is never given to another event.
enum class NetworkGameEvent : std::uint8_t {
    BuildTower = 0,
    RemoveTower = 1,
    UpgradeTower = 2,
    ShowNextBoss = 3,
    LostLife = 4,
    GameOver = 5,
    InstantiateSpawnManager = 6, ///< Reserved, like 16 to 18: a scene's managers are known by their class.
    HostPaused = 7,
    GuestPaused = 8,
    SurrenderedGame = 9,
    EndGameStats = 10,
    OpponentReconnected = 11,
    SyncClient = 12,
    StartGameAfterDisconnection = 13,
    ConditionalBuildTower = 14,
    EnqueueBuildTowerRandomNumber = 15,
    InstantiateUpgradeTracker = 16,
    InstantiateResourceTracker = 17,
    InstantiateLeylineController = 18,
    Emote = 100,
};
