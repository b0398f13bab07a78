/*
 * Builds the history's record of a match and names its fields for storage. `OfEndedMatch` fills
 * each side from the match's description, the player's record and, while `GameControl` is
 * available, the statistics. `Describe` then flattens both sides into a single level of fields.
 */
#include "game/battle/match/history/MatchData.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/cards/inventory/Inventory.h"
#include "game/persistence/record/UserData.h"

#include <cmath>

using namespace TDCore;

// The result holds two groups of parallel lists: the deck's ids, levels and perks, and the
// performances' ids, damages and percentages. An index is valid only within its group, because the
// second one leaves out cards without damage and follows the order of their first hits.
static MatchData::Side SideOfEndedMatch(bool isPlayer) {
    const MatchSide& played = GameController::match.Side(isPlayer);
    MatchData::Side side{.name = played.name,
                         .trophies = isPlayer ? UserData::Instance()->TotalTrophies() : played.trophies,
                         .life = GameControl::GetLife(isPlayer),
                         .exp = UnitLevel::towerLevel,
                         .loadout = UnitLevel::towerLevel,
                         .crit = played.critMultiplier,
                         .isVip = played.isVip};
    for (const MatchCard& card : played.deck) {
        const PlayerInfoStatic* info = Inventory::Instance()->GetPlayerInfoStatic(card.id);
        // Skips the card in all three lists at once, which keeps their indices aligned.
        if (info == nullptr) continue;
        side.towerIDs.push_back(card.id);
        side.towerLevels.push_back(info->DisplayLevelAt(card.level));
        side.towerPerks.push_back(card.skill);
    }
    if (!GameControl::Available()) return side;
    for (const TowerPerformance& performance : GameControl::Instance()->statistics.GetTowerPerformances(isPlayer)) {
        side.performanceID.push_back(performance.cardId);
        side.towerDamage.push_back(performance.damage);
        // Rounds up, so that a card with a tiny share doesn't show 0. The sum can therefore exceed
        // 100: shares of 0.335 and 0.665 become 34 and 67.
        side.towerPercent.push_back(static_cast<int>(std::ceil(performance.share * 100)));
    }
    return side;
}

// `waveIndex` counts from 0 and the stored `waveCount` from 1, so a match that ends at index 4 is
// stored with 5 waves.
MatchData MatchData::OfEndedMatch(const MatchOutcome& outcome, int waveIndex) {
    return {.assigned = true,
            .type = GameController::match.type,
            .result = outcome.result,
            .waveCount = waveIndex + 1,
            .trophyDiff = outcome.trophyChange,
            .opponentAvatar = GameController::match.opponent.avatar,
            .player = SideOfEndedMatch(true),
            .opponent = SideOfEndedMatch(false)};
}

// These names are the keys in stored records. If one is renamed, records written earlier no longer
// supply that field.
void MatchData::Describe(engine::Fields& f) {
    f("assigned", assigned)("type", type)("result", result);
    f("playerName", player.name)("opponentName", opponent.name)("waveCount", waveCount);
    f("playerTrophies", player.trophies)("opponentTrophies", opponent.trophies)("trophyDiff", trophyDiff);
    f("playerLife", player.life)("opponentLife", opponent.life);
    f("playerExp", player.exp)("playerLoadout", player.loadout)("playerCrit", player.crit);
    f("opponentExp", opponent.exp)("opponentLoadout", opponent.loadout)("opponentCrit", opponent.crit);
    f("playerTowerIDs", player.towerIDs)("playerTowerLevels", player.towerLevels);
    f("playerTowerPerks", player.towerPerks)("playerPerformanceID", player.performanceID);
    f("playerTowerDamage", player.towerDamage)("playerTowerPercent", player.towerPercent);
    f("opponentTowerIDs", opponent.towerIDs)("opponentTowerLevels", opponent.towerLevels);
    f("opponentTowerPerks", opponent.towerPerks)("opponentPerformanceID", opponent.performanceID);
    f("opponentTowerDamage", opponent.towerDamage)("opponentTowerPercent", opponent.towerPercent);
    // The VIP flags break the naming pattern: P1 is the player, and P2 the other side.
    f("isP1Vip", player.isVip)("isP2Vip", opponent.isVip)("opponentAvatar", opponentAvatar);
}
