#pragma once

/// Who sent a remote call, according to the room. Methods that need it take it as their first parameter.
struct Sender {
    bool isLocal = true; ///< This device sent the call: it ran immediately, or came back through the server.
    bool isMaster = true;

    /// Converts a side flag from the sender's view to this device's. Each device calls its own board the player's.
    /// Positions and nodes are never flipped.
    bool Side(bool sendersFlag) const { return isLocal ? sendersFlag : !sendersFlag; }
    /// Returns the side that the sender plays.
    bool OwnSide() const { return Side(true); }
    /// Returns whether the sender may act for a side. `isPlayer` is this device's flag for the side, not the sender's.
    /// A guest may only act for its own side, the master for both.
    bool MayActFor(bool isPlayer) const { return isMaster || isPlayer == OwnSide(); }
};
