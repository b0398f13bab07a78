#pragma once

#include <vector>

namespace TDCore {

/// What the towers of one card did in a match.
struct TowerPerformance {
    int cardId = -1;
    float damage = 0;
    float share = 0; ///< Of its side's damage, 0 to 1.
    bool isPlayer = false;
};

/// What both sides did in a match.
class MatchStatistics {
public:
    struct CardDamage {
        int cardId = -1;
        float damage = 0;
        int hits = 0;
    };
    struct Side {
        float totalDamage = 0;          ///< To creeps, from whatever source.
        std::vector<CardDamage> cards;  ///< In the order in which they first hit.
        std::vector<int> lifeLostWaves; ///< The wave of each loss of lives.
    };
    Side& Of(bool isPlayer) { return isPlayer ? player : opponent; }
    const Side& Of(bool isPlayer) const { return isPlayer ? player : opponent; }

    void AddDamage(int cardId, float damage, bool isPlayer);

    std::vector<TowerPerformance> GetTowerPerformances(bool isPlayer) const;
    /// The best tower of the match, by its damage or by its share. A tie goes to the opponent; without any damage its
    /// card is -1.
    TowerPerformance GetTowerMVP(bool rawDamageBased = true) const;

    // A side's table as it travels from the master to the guest, so that both show the same.
    std::vector<int> CardsOf(bool isPlayer) const;
    std::vector<float> DamagesOf(bool isPlayer) const;
    /// Lists that don't fit together change nothing.
    void Replace(const std::vector<int>& cards, const std::vector<float>& damages, bool isPlayer);

private:
    TowerPerformance BestOf(bool isPlayer) const;

    Side player, opponent;
};

} // namespace TDCore
