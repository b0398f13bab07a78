#pragma once

#include "engine/scene/Component.h"

/// Reports every few seconds how good both sides' connections are. Two players publish their pings in the room. A bot's
/// ping is made up, and gets worse with many creeps or while the next boss is being chosen.
class PingManager : public engine::Component {
public:
    /// Round-trip times in milliseconds.
    struct Pings {
        int PlayerPing = 0, AIPing = 0;
    };
    // These stand for a missing ping, and are higher than any measured one.
    static constexpr int disconnected = 999'999, stale = 88'888, offline = 9'999'999;

    inline static engine::Event<Pings> onPings;

    void OnStart() override;
    void OnUpdate() override;

private:
    Pings GetRealPhotonPings();
    Pings GetFakeAiPings() const;
    int GenerateAiPing() const;

    bool bossWindowOpen = false;
    double nextUpdate = 0;
    /// The other player's last ping, which is still shown while this device reconnects.
    int opponentsLast = 0;
};
