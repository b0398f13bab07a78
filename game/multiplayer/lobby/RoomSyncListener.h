#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/multiplayer/Sender.h"

#include <memory>

class RoomLink;

/// The handshake in the menu before a match of two players: each sends his card perks and hears that they have
/// arrived, then each says that he is ready.
class RoomSyncListener : public SceneSingleton<RoomSyncListener> {
public:
    float RoomSyncTimeout = 15; ///< Seconds for each of the two phases.
    /// The same with a stranger, for whom nobody has to wait as for a friend. He may put his window away for a moment.
    static constexpr float strangersTimeout = 6;

    RoomSyncListener();
    ~RoomSyncListener() override;

    /// The room is full: from now on the other's calls are heard, even before this side's handshake has begun.
    void Listen();
    /// Ends by calling one of the two, unless `Cleanup` comes first.
    void SyncRoomInformation(std::function<void()> success, std::function<void()> fail);
    void Cleanup();

    // The other's calls.
    void SendPerkInfo(const std::vector<int>& perks);
    void PerkInfoReady() { otherPlayerPerksReady = true; }
    void NotifyMasterReady(bool ready) { masterReady = ready; }
    void NotifyGuestReady(const Sender& sender, bool ready);

    void Describe(engine::Fields& f) override;
    void OnDestroy() override { Cleanup(); }

private:
    engine::Routine Handshake(std::function<void()> success, std::function<void()> fail);
    engine::Routine WaitForBoth(const bool* one, const bool* other) const;

    std::unique_ptr<RoomLink> link;
    bool masterReady = false, guestReady = false;
    bool ourPerksReady = false, otherPlayerPerksReady = false;
};
