#pragma once

/// Counts what a player does in matches, for quests. Until there are quests nobody listens.
class MergeGameStatTracker {
public:
    static void DamageDealt(bool /*isPlayer*/, float /*damage*/) {}
    static void BossDefeated(bool /*isPlayer*/) {}
};
