#pragma once

#include "engine/core/DateTime.h"
#include "game/core/Singleton.h"

/// Whether the internet can be used, and what time it is there.
class NetworkInfo : public Singleton<NetworkInfo> {
public:
    /// The game's time in UTC. Ask `NbGameManager::GetUtcNow`, which testers can move.
    static engine::DateTime GetUtcTime();
};
