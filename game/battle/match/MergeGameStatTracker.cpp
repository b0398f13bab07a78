/*
 * Translates what happens in a match into quest actions. During the fight, reports pass through
 * CountsForQuests, which lets through only the player's own side in the player's own match. Damage
 * is gathered and passed on at intervals, while the other actions go out at once. When the
 * settlement announces a result, GameCompleted sends the remaining damage, then the best tower if
 * this device runs the match, and then the actions that depend on the result.
 */
#include "game/battle/match/MergeGameStatTracker.h"

#include "game/battle/fight/FightClock.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/core/utilities/Saturating.h"
#include "game/stats/GameStatTracker.h"
#include "game/stats/QuestActions.h"

static bool CountsForQuests(bool isPlayer = true) { return isPlayer && GameController::CountsForPlayer(); }

int MergeGameStatTracker::GameModeCode() {
    // Rematches and the first two tutorials match none of these tests and get 0, while the co-op
    // tutorial counts as co-op and gets 2.
    if (GameController::IsPVPGame()) return 1;
    if (GameController::IsCoopGame()) return 2;
    return GameController::IsSpecialEventGame() ? 3 : 0;
}

void MergeGameStatTracker::TowerBuilt(bool isPlayer, int level, int cardId, int liveTowers) {
    constexpr int highestLevel = 6;
    if (!CountsForQuests(isPlayer)) return;
    // Only a tower of level 0 counts as built. One that appears at level 3 reports nothing but the
    // number of live towers.
    if (level == 0) QuestActions::Plain(QuestType::BuildTower);
    if (level >= highestLevel) QuestActions::Specific(QuestType::BuildSpecificMaxTower, cardId);
    QuestActions::Specific(QuestType::SimultaneousTowers, liveTowers);
}

void MergeGameStatTracker::TowerPoweredUp(int level, int maxLevel) {
    if (!CountsForQuests()) return;
    QuestActions::Plain(QuestType::PowerUpTower);
    // Below the maximum only the power-up itself counts. Reaching it adds two more actions, one
    // for any mode and one tied to the mode's code.
    if (level < maxLevel) return;
    QuestActions::Plain(QuestType::MaxPowerUp);
    QuestActions::Specific(QuestType::MaxPowerUp, GameModeCode());
}

void MergeGameStatTracker::RscSpent(std::span<const float> cost, bool isPlayer) {
    if (!CountsForQuests(isPlayer)) return;
    for (const float amount : cost) QuestActions::Plain(QuestType::SpendRsc, Rounding::ToInt(amount));
}

static int unreportedDamage = 0;

void MergeGameStatTracker::DamageDealt(bool isPlayer, float damage) {
    static std::int64_t toldIn = 0;
    if (!CountsForQuests(isPlayer) || !QuestActions::IsWanted(QuestType::DealDamage)) return;
    // Each hit is rounded before it is added, and the sum saturates instead of overflowing.
    unreportedDamage = SaturatingSum(unreportedDamage, Rounding::ToInt(damage));
    // Passes the sum on with the first hit in a new whole second. After a report in second 12, a
    // hit of 5 at 12.6 waits, and another 5 at 13.0 sends 10. Comparing for inequality also works
    // when the clock has gone back to a lower value.
    if (const auto second = static_cast<std::int64_t>(TDCore::FightClock::Now());
        std::exchange(toldIn, second) != second)
        ReportDamage();
}

void MergeGameStatTracker::ReportDamage() {
    // The sum is already back to 0 when the action goes out, so no damage is reported twice.
    if (unreportedDamage != 0) QuestActions::Plain(QuestType::DealDamage, std::exchange(unreportedDamage, 0));
}

void MergeGameStatTracker::CreepDefeated(int prefabID, bool isPlayer) {
    if (CountsForQuests(isPlayer)) QuestActions::Specific(QuestType::DefeatSpecificCreep, prefabID);
}

static bool isMVPUnreported = false;

void MergeGameStatTracker::ReportMVP() {
    // The exchange comes first and clears the flag even if GameControl is gone, so each completed
    // match gets one attempt at most.
    if (!std::exchange(isMVPUnreported, false) || !TDCore::GameControl::Available()) return;
    const TDCore::TowerPerformance best = TDCore::GameControl::Instance()->statistics.GetTowerMVP();
    // A negative id means that there is no best tower. If it belongs to the other side, it doesn't
    // count either.
    if (best.cardId < 0 || !CountsForQuests(best.isPlayer)) return;
    QuestActions::Specific(QuestType::EarnSpecificMVP, best.cardId);
    QuestActions::onMatchCounted(); // a guest reports the best tower later than its other actions
}

static void CountOnce(bool isPlayer, QuestType type) {
    if (CountsForQuests(isPlayer)) QuestActions::Plain(type);
}
void MergeGameStatTracker::BossDefeated(bool isPlayer) { CountOnce(isPlayer, QuestType::DefeatBoss); }
void MergeGameStatTracker::CoopWaveCleared() { CountOnce(true, QuestType::ClearCoopWave); }
void MergeGameStatTracker::ForgeTower(bool isPlayer) { CountOnce(isPlayer, QuestType::ForgeTowerQuest); }
void MergeGameStatTracker::SpawnNuke(bool isPlayer) { CountOnce(isPlayer, QuestType::NukeTowerQuest); }
void MergeGameStatTracker::RandomSproutTransform(bool isPlayer) {
    CountOnce(isPlayer, QuestType::RandomSproutTowerQuest);
}

void MergeGameStatTracker::HarvestGainRsc(bool isPlayer, std::span<const float> gain) {
    // The check for an empty span protects front() below. Only the first resource is counted, once
    // for any mode and once under the mode's code.
    if (!CountsForQuests(isPlayer) || gain.empty()) return;
    const int hammers = Rounding::HalfToEvenInt(gain.front());
    QuestActions::Plain(QuestType::HarvestTowerQuest, hammers);
    QuestActions::Specific(QuestType::HarvestTowerQuest, GameModeCode(), hammers);
}

// These counts aren't added up: one of them must reach the quest's target.
static void CountAtOnce(bool isPlayer, QuestType type, int count) {
    if (CountsForQuests(isPlayer)) QuestActions::Threshold(type, count);
}
void MergeGameStatTracker::ChainMachine(bool isPlayer, int count) {
    CountAtOnce(isPlayer, QuestType::MachineTowerQuest, count);
}
void MergeGameStatTracker::ActivateEvens(bool isPlayer, int count) {
    CountAtOnce(isPlayer, QuestType::EvensTowerQuest, count);
}
void MergeGameStatTracker::ActivateMotor(bool isPlayer, int count) {
    CountAtOnce(isPlayer, QuestType::MotorTowerQuest, count);
}
void MergeGameStatTracker::ActivateNova(bool isPlayer, int count) {
    CountAtOnce(isPlayer, QuestType::NovaTowerQuest, count);
}
void MergeGameStatTracker::CometStars(bool isPlayer, int count) {
    CountAtOnce(isPlayer, QuestType::CometTowerQuest, count);
}
void MergeGameStatTracker::StackerCount(bool isPlayer, int count) {
    CountAtOnce(isPlayer, QuestType::StackerTowerQuest, count);
}

// This and PerkEquipped don't ask CountsForQuests, so they count whether or not the player's own
// match is running.
void MergeGameStatTracker::DraftTower(int cardId) { QuestActions::Specific(QuestType::DraftSpecificTower, cardId); }
void MergeGameStatTracker::PerkEquipped(int /*cardId*/, int /*skill*/) { QuestActions::Plain(QuestType::EquipPerk); }

// ---------------------------------------------------------------- the end of a match

void MergeGameStatTracker::GameCompleted(const MatchOutcome& outcome) {
    const bool hasWon = outcome.result == MatchResult::Win;
    ReportDamage();
    // Must be set before ReportMVP, which otherwise returns at once. On a device that isn't the
    // master it stays set until ReportMVP is called later.
    isMVPUnreported = true;
    if (GameController::IsMasterClient()) ReportMVP();
    if (GameController::IsInCustomMatch() && GameController::IsMultiplayerGame())
        QuestActions::Exclusive(QuestType::PlayWFriends, GameController::match.opponent.name);
    if (hasWon && GameController::IsSpecialEventGame()) QuestActions::Plain(QuestType::EventWins);
    CheckUsedTowers(outcome.result);
    QuestActions::onMatchOver();
    if (hasWon) GameStatTracker::TrophiesGained(outcome.trophyChange);
    // Without a result the match doesn't count as played, although its towers have already been
    // counted as used.
    if (outcome.result != MatchResult::None) GamePlayed(outcome.result);
    QuestActions::onMatchCounted();
}
static const engine::PermanentSubscription questsHearResults(Settlement::onSettled,
                                                             &MergeGameStatTracker::GameCompleted);

// Each card counts as used whatever the result, and a win adds two further actions per card.
// Tutorials count for neither.
void MergeGameStatTracker::CheckUsedTowers(MatchResult result) {
    if (GameController::IsTutorialGame()) return;
    for (const MatchCard& card : GameController::match.player.deck) {
        QuestActions::Specific(QuestType::UseSpecificTower, card.id);
        QuestActions::Exclusive(QuestType::UseUniqueTower, card.id);
        if (result != MatchResult::Win) continue;
        QuestActions::Specific(QuestType::SpecificTowerWin, card.id);
        QuestActions::Exclusive(QuestType::UniqueTowerWin, card.id);
    }
}

void MergeGameStatTracker::GamePlayed(MatchResult result) {
    const bool hasWon = result == MatchResult::Win;
    if (hasWon) QuestActions::Plain(QuestType::WinAnyGame);
    if (result == MatchResult::Lose) QuestActions::onMatchLost();

    // Co-op is tested first, so the co-op tutorial counts as a co-op game. The other tutorials
    // reach none of the branches and count only as any game, whereas a rematch counts as PvP here.
    if (GameController::IsCoopGame()) {
        QuestActions::Plain(QuestType::PlayCoopGame);
    } else if (GameController::IsSpecialEventGame()) {
        const int event = static_cast<int>(GameController::match.eventId);
        QuestActions::Specific(QuestType::PlaySpecialEvent, event);
        if (hasWon) QuestActions::Specific(QuestType::WinSpecialEvent, event);
    } else if (!GameController::IsTutorialGame()) {
        QuestActions::Plain(QuestType::PlayPVPGame);
        if (hasWon) QuestActions::Plain(QuestType::WinPVPGame);
    }
    QuestActions::Plain(QuestType::PlayAnyGame);
}
