/*
 * Sums up damage by card for each side, and works out shares and the best tower only when asked.
 * `CardsOf` and `DamagesOf` return parallel lists, from which `Replace` can rebuild a side in the
 * same order.
 */
#include "game/battle/match/flow/MatchStatistics.h"

#include <algorithm>

namespace TDCore {

void MatchStatistics::AddDamage(int cardId, float damage, bool isPlayer) {
    std::vector<CardDamage>& cards = Of(isPlayer).cards;
    const auto found = std::ranges::find(cards, cardId, &CardDamage::cardId);
    CardDamage& card = found != cards.end() ? *found : cards.emplace_back(CardDamage{cardId});
    card.damage += damage;
    ++card.hits;
}

std::vector<TowerPerformance> MatchStatistics::GetTowerPerformances(bool isPlayer) const {
    float sum = 0;
    for (const CardDamage& card : Of(isPlayer).cards) sum += card.damage;
    std::vector<TowerPerformance> performances;
    // Damages of 300 and 100 give shares of 0.75 and 0.25. The check avoids dividing by zero when
    // all damages are 0.
    for (const CardDamage& card : Of(isPlayer).cards)
        performances.push_back({card.cardId, card.damage, sum > 0 ? card.damage / sum : 0, isPlayer});
    return performances;
}

TowerPerformance MatchStatistics::BestOf(bool isPlayer) const {
    const std::vector<TowerPerformance> all = GetTowerPerformances(isPlayer);
    // Within a side, the highest damage is also the highest share, so one search serves both
    // rankings. In a tie, the card that dealt damage first wins.
    return all.empty() ? TowerPerformance{.isPlayer = isPlayer} : std::ranges::max(all, {}, &TowerPerformance::damage);
}

TowerPerformance MatchStatistics::GetTowerMVP(bool rawDamageBased) const {
    const TowerPerformance own = BestOf(true), other = BestOf(false);
    return (rawDamageBased ? own.damage > other.damage : own.share > other.share) ? own : other;
}

std::vector<int> MatchStatistics::CardsOf(bool isPlayer) const {
    std::vector<int> cards;
    for (const CardDamage& card : Of(isPlayer).cards) cards.push_back(card.cardId);
    return cards;
}

std::vector<float> MatchStatistics::DamagesOf(bool isPlayer) const {
    std::vector<float> damages;
    for (const CardDamage& card : Of(isPlayer).cards) damages.push_back(card.damage);
    return damages;
}

void MatchStatistics::Replace(const std::vector<int>& cards, const std::vector<float>& damages, bool isPlayer) {
    if (cards.size() != damages.size()) return;
    Of(isPlayer).cards.clear();
    // Hits aren't part of the lists, so each card restarts with one hit. Negative damage counts as
    // 0, and `totalDamage` keeps its value.
    for (std::size_t i = 0; i < cards.size(); ++i) AddDamage(cards[i], std::max(damages[i], 0.0f), isPlayer);
}

} // namespace TDCore
