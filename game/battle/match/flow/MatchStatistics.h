#pragma once

#include <vector>

namespace TDCore {

/// What the towers of one card did in a match.
struct TowerPerformance {
    int cardId = -1;
    float damage = 0;
    float share = 0; ///< The share of its side's damage, from 0 to 1.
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
        float totalDamage = 0;          ///< Damage to creeps, sometimes without damage over time.
        std::vector<CardDamage> cards;  ///< In the order in which the cards first dealt damage.
        std::vector<int> lifeLostWaves; ///< For each loss of lives, the index of the wave at that time.
    };
    Side& Of(bool isPlayer) { return isPlayer ? player : opponent; }
    const Side& Of(bool isPlayer) const { return isPlayer ? player : opponent; }

    void AddDamage(int cardId, float damage, bool isPlayer);

    std::vector<TowerPerformance> GetTowerPerformances(bool isPlayer) const;
    /// Returns the best tower of the match, by its damage or by its share of its side's damage. The other side wins a
    /// tie. If no tower dealt damage, `cardId` is -1.
    TowerPerformance GetTowerMVP(bool rawDamageBased = true) const;

    // A side's figures in the form in which the master sends them to the guest, so that both show the same.
    std::vector<int> CardsOf(bool isPlayer) const;
    std::vector<float> DamagesOf(bool isPlayer) const;
    /// Does nothing if the lists differ in length.
    void Replace(const std::vector<int>& cards, const std::vector<float>& damages, bool isPlayer);

private:
    TowerPerformance BestOf(bool isPlayer) const;

    Side player, opponent;
};

} // namespace TDCore
