#pragma once

/// The opponent of a match without a second player.
class AiManager {
public:
    enum class ShutdownCode {
        WolfEffect = 12,
        NoBossTitlesToRoll = 15,
        WrongBossForArena = 17,
        BossTargetingWrongTower = 27
    };
    /// The bot stops repeating its recording and thinks for itself.
    static void RemoveCassetteFromPlayer(bool /*isPlayer*/, ShutdownCode) {}
};
