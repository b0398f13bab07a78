#pragma once

/// Who made a remote call. The room says it, never the message: a method that decides something takes it first.
struct Sender {
    bool isLocal = true; ///< This device: a call that ran at once or came back through the server.
    bool isMaster = true;

    /// A side flag of the sender's, as this device calls that side. Each device calls its own board the player's.
    /// Positions and nodes are never turned.
    bool Side(bool sendersFlag) const { return isLocal ? sendersFlag : !sendersFlag; }
    /// The side that the sender plays.
    bool OwnSide() const { return Side(true); }
    /// Whether he may act for this side (as this device calls it): a guest only for his own, the master for both.
    bool MayActFor(bool isPlayer) const { return isMaster || isPlayer == OwnSide(); }
};
