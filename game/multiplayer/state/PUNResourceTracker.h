#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/multiplayer/state/ObservedState.h"

#include <deque>

/// Both sides' hammers, purchases, combo counts and upgrades.
///
/// What a guest has asked to buy counts as bought until the master has dealt with it: he sees his hammers go and the
/// price rise at once, and a double tap can't ask for what he can't pay.
class PUNResourceTracker : public SceneSingleton<PUNResourceTracker, ObservedState> {
public:
    /// On a guest, right after he has sent a request that costs this, and has paid for it here.
    static void NoteRequest(int hammers, bool isPurchase);
    /// On the master: the requests up to this one have arrived.
    static void OnRequestNoted(int serial);

    void Observe() override;
    void TakeOver() override;
    /// The guest has been away: his open requests are lost.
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
    int lastHammerVal = 0; ///< The guest's own, at the last message.
};
