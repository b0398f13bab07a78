#include "game/opponents/planner/Bargains.h"

#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/TowerUpgrades.h"

namespace TDCore {
namespace {

constexpr float secondsRemembered = 15;
/// Weight of a card's goal in an upgrade's value. The rest is the weight of its damage.
constexpr float goalWeight = 0.4f;
constexpr float noTimeToSave = 4; ///< If a creep is this near the end, the bot buys what it can pay.
/// With a Starscale in its deck, the bot hurries until its towers have this many levels in total.
constexpr int starsForComets = 33;
constexpr float hurryForStars = 2.5f; ///< Multiplies the value of a tower while the bot hurries.

/// Returns the value of another tower, relative to an upgrade for the whole board. Such an upgrade adds about a third
/// to the damage, while a tower adds one level to the sum of all towers' levels.
float WorthOfTower(const BotView& bot) {
    int stars = 0;
    for (const UnitTower* tower : bot.Towers()) stars += tower->level + 1;
    const bool hurries =
        stars < starsForComets && std::ranges::count(bot.Deck(), TowerType::Starscale, &UnitTower::towerType) > 0;
    return (hurries ? hurryForStars : 1) * 3 / static_cast<float>(stars);
}

} // namespace

void Bargains::Watch(const BotView& bot, double now) {
    const float kept = std::exp(static_cast<float>(std::exchange(lastWatch, now) - now) / secondsRemembered);
    const auto& dealtByCard = GameControl::Instance()->statistics.Of(bot.isPlayer).cards;
    for (int slot = 0; slot < std::ssize(bot.Deck()); ++slot) {
        const auto found =
            std::ranges::find(dealtByCard, bot.Deck()[slot]->PlayerInfoStaticId, &MatchStatistics::CardDamage::cardId);
        if (found == dealtByCard.end()) continue;
        Card& card = cards.at(slot);
        card = {found->damage, card.recent * kept + found->damage - card.dealt};
    }
}

std::optional<AiActionUpgrade> Bargains::Best(const BotView& bot) const {
    float total = 0;
    for (const Card& card : cards) total += card.recent;
    if (total <= 0 || bot.Towers().empty() || bot.TowerPrice() < minTowerPrice) return std::nullopt;

    float best = WorthOfTower(bot) / static_cast<float>(bot.TowerPrice());
    std::optional<AiActionUpgrade> bargain;
    for (int slot = 0; slot < std::ssize(bot.Deck()); ++slot) {
        const UnitTower& tower = *bot.Deck()[slot];
        if (!TowerUpgrades::PriceOf(bot.isPlayer, slot) || bot.Count(tower) == 0) continue;
        AiActionUpgrade upgrade(bot, slot);
        if (upgrade.strategy == UpgradeStrategy::NeverUpgrade) continue;
        if (upgrade.cost > bot.Hammers() && bot.DistanceLeft() < noTimeToSave) continue;
        const float share = std::lerp(cards.at(slot).recent / total,
                                      static_cast<float>(bot.Goal(tower)) / BotView::fullBoard, goalWeight);
        if (share / upgrade.cost <= best) continue;
        best = share / upgrade.cost;
        bargain = upgrade;
        bargain->potentialDmg = share * total;
    }
    return bargain;
}

} // namespace TDCore
