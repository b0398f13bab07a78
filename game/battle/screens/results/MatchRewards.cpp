#include "game/battle/screens/results/MatchRewards.h"

#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/battle/screens/results/RewardTile.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/cards/chests/ChestType.h"
#include "game/core/texts/LocText.h"
#include "game/progression/chests/ChestSaveContainer.h"

namespace TDCore {

static const engine::Registered<MatchRewards> registeredMatchRewards;

static constexpr float firstDelay = 0.6f, betweenRewards = 0.3f;

void MatchRewards::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("trophies", trophies)("streak", streak)("coins", coins)("gems", gems)("chest", chest)("tickets", tickets);
    f("flyingTrophies", flyingTrophies);
}

void MatchRewards::Show() {
    if (GameController::IsSpecialEventGame()) return; // events pay rewards on their own page
    counting.Stop();
    counting = StartRoutine(CountOut());
}

engine::Routine MatchRewards::CountOut() {
    const MatchOutcome outcome = Settlement::Last();
    co_await engine::RealSeconds(firstDelay);
    if (GameController::IsCoopGame()) {
        const SpawnManager& waves = *SpawnManager::Instance();
        tickets->ShowAmount(
            std::max(waves.coop.GetCoopWaveTickets(waves.currentWaveIdx), waves.tutorial.ticketOverride));
        AudioBridge::OnGainTickets();
        co_return;
    }

    if (outcome.trophyChange != 0) {
        trophies->ShowAmount(outcome.trophyChange - outcome.streakBonus, outcome.isBoosted);
        flyingTrophies->SetActive(outcome.trophyChange > 0);
        outcome.trophyChange > 0 ? AudioBridge::OnGainTrophies() : AudioBridge::OnLoseTrophies();
        co_await engine::RealSeconds(betweenRewards);
    }
    if (outcome.streakBonus > 0) {
        streak->ShowAmount(outcome.streakBonus);
        AudioBridge::OnGainStreak();
        co_await engine::RealSeconds(betweenRewards);
    }
    if (outcome.currencyGrant > 0) {
        coins->ShowAmount(outcome.currencyGrant, outcome.isBoosted);
        AudioBridge::OnGainCurrency();
        co_await engine::RealSeconds(betweenRewards);
    } else if (outcome.betCoins > 0 && outcome.result != MatchResult::Win) { // bet lost, or returned after a tie
        coins->ShowAmount(outcome.result == MatchResult::Lose ? -outcome.betCoins : outcome.betCoins);
    }
    if (outcome.gemGrant > 0) {
        gems->ShowAmount(outcome.gemGrant, outcome.isBoosted);
        AudioBridge::OnGainGems();
        co_await engine::RealSeconds(betweenRewards);
    }
    if (outcome.chest.slotsFull) {
        const char* reason = ChestSaveContainer::Instance()->CanClaimMoreChests() ? "txtSlotsFull" : "txtDailyLimit";
        chest->ShowThing(Chests::GetChestSprite(ChestCycle::Upcoming()), reason, true);
    }
    if (const auto type = outcome.chest.chestType) {
        chest->ShowThing(Chests::GetChestSprite(*type), LocText::Final(Chests::GetChestNameFromType(*type)), false);
        AudioBridge::OnGainChest();
    }
}

} // namespace TDCore
