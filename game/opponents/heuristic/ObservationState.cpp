/*
 * Gathers what the heuristic bot bases its decisions on. The constructor ranks the deck once, and
 * UpdateObservation then takes a snapshot of hammers, creeps and panic for each decision. Towers
 * and the counts built on it read the live board instead, so they can change between updates. The
 * damage estimates in TowerHelpers read this object and are also used to fill it.
 */
#include "game/opponents/heuristic/ObservationState.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/opponents/heuristic/TowerHelpers.h"

namespace TDCore {
namespace {

using namespace TowerIDs;

constexpr std::array nonUpgradeList{Sprout17,       Clone15, Helper18, Wildcard33, Snap35, Present34,
                                    RandomSprout62, Swap13,  Bonus11,  Forge65,    Freeze1};
constexpr float e = 0.001f; // avoids division by 0

// If a price of 10 rose by 10 each time, 25 hammers would give 2 builds: 25 - 10 = 15, then 15 -
// 20 = -5, which ends the loop.
int GetNumOfBuilds(int hammers, int price) {
    int builds = 0;
    if (hammers < price) return 0;
    while (hammers > 0) hammers -= price + TowerManager::pricePerPurchase * builds++;
    return builds;
}

} // namespace

ObservationState::ObservationState(bool isPlayer) : isPlayer(isPlayer) {
    constexpr int topLevel = 6;
    // The whole deck must be listed before the first estimate, because an estimate may look for
    // another card, as that of Molotovs does for Flame.
    for (const UnitTower* tower : TowerManager::GetDeck(isPlayer)) AiDecks.push_back({tower, MIN_THRESH});
    float best = e;
    for (Card& card : AiDecks)
        if (std::ranges::count(nonUpgradeList, KindOf(*card.tower)) == 0)
            best = std::max(best, card.ranking = EstimateSingleTowerDps(*this, *card.tower, {.level = topLevel}));
    // Estimates of 200 and 50 become 1 and 0.25. Cards without a damage role keep `MIN_THRESH`.
    for (Card& card : AiDecks)
        if (card.DealsDamage()) card.ranking /= best;
}

std::span<UnitTower* const> ObservationState::Towers(bool side) const { return TowerManager::GetActiveTowerList(side); }

int ObservationState::Count(TowerID kind, bool side) const {
    return static_cast<int>(std::ranges::count(Towers(side), kind, &UnitTower::PlayerInfoStaticId));
}

int ObservationState::Count(const UnitTower& like) const { return Count(KindOf(like), isPlayer); }

int ObservationState::GetBoardVariety() const {
    std::set<int> kinds;
    for (const UnitTower* tower : Towers(!isPlayer)) kinds.insert(tower->PlayerInfoStaticId);
    return static_cast<int>(kinds.size());
}

int ObservationState::RankOf(const Card& card) const {
    // Ties are broken by address, so `card` must be an element of `AiDecks` and not a copy.
    // Rankings of 1, 0.5 and 0.5 give ranks 0, 1 and 2.
    return static_cast<int>(std::ranges::count_if(AiDecks, [&](const Card& other) {
        return other.ranking > card.ranking || (other.ranking == card.ranking && &other < &card);
    }));
}

const UnitTower* ObservationState::FindCard(TowerID kind) const {
    const auto found = std::ranges::find(AiDecks, kind, [](const Card& card) { return KindOf(*card.tower); });
    return found != AiDecks.end() ? found->tower : nullptr;
}

void ObservationState::UpdateObservation() {
    NofBuildsAvailable = GetNumOfBuilds(RscManager::GetRscAmount(isPlayer), TowerManager::GetTowerPrice(isPlayer));

    AiCreeps.clear();
    float ownHitPoints = 0, own = 0;
    for (Unit* creep : ActiveUnits::GetActiveUnitList()) {
        // In co-op, the creeps of both sides are a threat, but the average below counts only those
        // of the own side.
        if (creep->IsPlayer == isPlayer || GameControl::IsCoopMode()) AiCreeps.push_back(creep->GetCreep());
        if (creep->IsPlayer != isPlayer) continue;
        ownHitPoints += creep->GetFullHP();
        ++own;
    }
    // Must be known before the panic score, which reads it.
    IsBossPhase = std::ranges::any_of(AiCreeps, &Unit::isBoss);
    PanicScore = EvaluatePanicScore();
    // Without own creeps, the last average stays in use.
    if (own > 0) AverageCreepHp = ownHitPoints / own;
}

/// Combines these scores: how far the first creep has come, too few towers, too many creeps, and a stronger
/// opponent or, in co-op, creeps beyond the first corner.
float ObservationState::EvaluatePanicScore() const {
    const bool isCoop = GameControl::IsCoopMode();
    const Path& path = *Path::OfSide(isPlayer);
    float wayLeft = path.GetDistanceToEnd();
    for (const UnitCreep* creep : AiCreeps) wayLeft = std::min(wayLeft, creep->GetDistToEnd());

    // Against an opponent of equal strength, a creep that has come 60% of the way gives (0.6 + 1)
    // / 4 = 0.4, just enough for slight panic.
    float sum = (path.GetDistanceToEnd() - wayLeft) / (path.GetDistanceToEnd() + e) + (TowerCount() < 3 ? 1 : 0);
    if (!IsBossPhase && std::ssize(AiCreeps) >= CreepCountCap) sum += isCoop ? 1 : 1.5f;
    if (!isCoop) return (sum + DpsRatioScore()) / 4;

    const auto pastCorner = std::ranges::count_if(AiCreeps, [&](const UnitCreep* creep) {
        return (creep->isBoss || !IsBossPhase) && creep->GetDistToEnd() < path.GetRemainingDistance(1);
    });
    if (IsBossPhase) return pastCorner > 0 ? (sum + 1) / 4 : sum / 3;
    // Each creep past the corner adds 0.5, up to 4 for eight of them.
    return (sum + std::min(pastCorner * 4.0f / CreepCountCap, 4.0f)) / 4;
}

float ObservationState::DpsRatioScore() const {
    // Equal boards score about 1. An empty own board scores 1.5 against any real damage, as `e`
    // keeps the divisor above 0.
    return std::clamp(EstimateBoardDps(*this, !isPlayer) / (EstimateBoardDps(*this, isPlayer) + e), 0.5f, 1.5f);
}

} // namespace TDCore
