#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/multiplayer/Sender.h"

#include <memory>

class RoomLink;

/// The handshake in the menu before a match between two players. Each device sends its player's card perks and waits
/// until they have arrived. Then each reports that it is ready.
class RoomSyncListener : public SceneSingleton<RoomSyncListener> {
public:
    float RoomSyncTimeout = 15; ///< Seconds for each of the two phases.
    /// Replaces `RoomSyncTimeout` between strangers, because players shouldn't have to wait as long for a stranger as
    /// for a friend. It is still long enough for the stranger to switch away from the game for a moment.
    static constexpr float strangersTimeout = 6;

    RoomSyncListener();
    ~RoomSyncListener() override;

    /// Call this when the room is full. From then on, the other device's calls are received, even before this device
    /// starts its own handshake.
    void Listen();
    /// Starts the handshake. It ends by calling `success` or `fail`, unless `Cleanup` is called first.
    void SyncRoomInformation(std::function<void()> success, std::function<void()> fail);
    void Cleanup();

    // Remote calls between the two devices.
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
