#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/multiplayer/state/ObservedState.h"

#include <deque>

/// Shares both sides' hammers, purchases, combo counts and upgrades.
///
/// Until the master has handled a guest's request to buy something, the guest subtracts the cost itself. So its player
/// sees the hammers go immediately, and a double tap can't request something that they can't pay for.
class PUNResourceTracker : public SceneSingleton<PUNResourceTracker, ObservedState> {
public:
    /// Call this after sending a request with this cost and deducting the cost. Does nothing on the master.
    static void NoteRequest(int hammers, bool isPurchase);
    /// Called on the master when all requests up to this number have arrived.
    static void OnRequestNoted(int serial);

    void Observe() override;
    void TakeOver() override;
    /// Called when the guest has been away. Its open requests are lost.
    void ForgetRequests() { open.clear(); }

private:
    struct Request {
        int serial, hammers;
        bool isPurchase;
    };
    void ObserveUpgrades(bool isPlayer);
    void ObserveCounts(bool isPlayer);

    std::deque<Request> open;
    int lastSent = 0, lastHandled = 0;
    int lastHammerVal = 0; ///< The guest's own hammers when the last message arrived.
};
