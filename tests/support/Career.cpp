/*
 * Puts a player through a series of matches whose results are drawn rather than played, and
 * records what each match brings. For every match, `Play` moves the clock, settles the result,
 * collects from all sources and then upgrades cards, filling in one `Step` on the way. The
 * player's state lives in the game's own singletons, so each match starts from what the last one
 * left. The order matters: income is measured before upgrades spend it, and the deck chosen after
 * one match is the one that enters the next.
 */
#include "tests/support/Career.h"

#include "engine/scene/Scene.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/NbRandom.h"
#include "game/pass/BattlePass.h"
#include "game/pass/SeasonCheck.h"
#include "game/persistence/AuditUtils.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/checkin/DailyCheckInRewardsHandler.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/FreeChests.h"
#include "game/progression/road/ArenaRoadData.h"
#include "game/quests/QuestManager.h"
#include "game/shop/deals/DailyDeals.h"

#include <algorithm>

namespace {

using Cards = std::vector<const PlayerInfoStatic*>;

UserData& Player() { return *UserData::Instance(); }

/// Sorts the cards so that the first five are the deck: the highest `minFighters` fighters, and then the other cards by
/// level.
template <class Level> void PutDeckFirst(Cards& cards, Level level) {
    // Sorts from the highest level down. Cards of equal level keep their order, so the choice is
    // repeatable.
    std::ranges::stable_sort(cards, std::greater(), level);
    // Pulls the next fighter forward to each of the first three places and shifts the cards in
    // between back by one. With fighters F and others N, the levels F9 N8 N7 F6 N5 F4 become F9 F6
    // F4 N8 N7 N5, so the deck is F9 F6 F4 N8 N7. If the fighters run out, the order stays as it
    // is. The list needs at least three cards.
    for (auto place = cards.begin(); place != cards.begin() + Career::minFighters; ++place)
        if (const auto fighter = std::find_if(place, cards.end(), std::mem_fn(&PlayerInfoStatic::Fights));
            fighter != cards.end())
            std::rotate(place, fighter, fighter + 1);
}

void PlayMatch(Career::Step& step) {
    MatchSetup::SetArena(Player().Arena());
    MatchSetup::CreateOpponent(MatchType::New);
    MatchEntry::StartGame();
    const MatchDescription& match = GameController::match;
    step.deckLevel = Career::MeanLevel(match.player);
    step.botLevel = Career::MeanLevel(match.opponent);
    step.crit = match.player.critMultiplier;
    step.botCrit = match.opponent.critMultiplier;
    Settlement::GameOverEconomyGrant(step.won ? MatchResult::Win : MatchResult::Lose, 0);
    Player().CheckCurrentArena();
}

void WaitUntilHour(int hour) {
    const engine::DateTime now = NbGameManager::GetUtcNow(), today = now.Midnight().AddHours(hour);
    // Goes to the next time the clock strikes this hour, which is tomorrow if it is that hour
    // already. At 19:00, a wait for 8 takes 13 hours; at 08:00 sharp, it takes 24.
    engine::Clock::AdvanceForTest((today > now ? today : today.AddDays(1)).SecondsSince(now));
}

} // namespace

void Career::UpgradeAndChooseDeck(Career::Step& step) {
    Inventory& inventory = *Inventory::Instance();
    AuditUtils::expectingMultiCardChange = true; // upgrades come faster than a player could tap
    Cards cards = inventory.playerInfoStatic;
    std::erase_if(cards, [](const PlayerInfoStatic* card) { return card->IsLocked(); });
    // Ranks the cards by the level they could reach with their pending upgrades, so that a card
    // about to overtake another is already served as part of the deck.
    PutDeckFirst(cards, [](auto* card) { return card->DisplayLevel() + card->GetPendingUpgrades(); });
    // While saving for a card in the deck, the player still buys upgrades that cost up to a tenth of their coins.
    bool isSaving = false;
    for (std::size_t rank = 0; rank < cards.size(); ++rank) {
        const PlayerInfoStatic* card = cards[rank];
        const auto isWorthIt = [&] {
            // Coins are read afresh for each purchase, so the allowance shrinks as they are spent.
            // With 1000 coins, an upgrade for 100 is bought and one for 101 isn't; after the
            // purchase the limit is 90.
            return !isSaving || 10 * card->GetUpgradeCurrencyCost() <= Player().FreemiumCurrency();
        };
        while (card->IsUpgradeable() && isWorthIt() && inventory.UpgradePlayer(*card))
            step.upgrades.push_back(fmt::format("{} {}", card->Name(), card->DisplayLevel()));
        // A deck card that is still upgradeable after the loop above starts the saving if it costs
        // at most twice the coins left: with 600 coins, up to 1200. Saving then lasts for all
        // cards further down, while a dearer card doesn't hold them back.
        const bool isWithinReach = card->GetUpgradeCurrencyCost() <= 2 * Player().FreemiumCurrency();
        if (rank < MatchSide::deckSize && card->IsUpgradeable() && isWithinReach) isSaving = true;
    }
    // The purchases have changed the levels, so the deck is chosen again, this time by the levels
    // actually reached.
    PutDeckFirst(cards, &PlayerInfoStatic::DisplayLevel);
    for (int slot = 0; slot < static_cast<int>(MatchSide::deckSize); ++slot)
        inventory.PlaceInRoster(*cards[slot], slot);

    for (const PlayerInfoStatic* card : cards) {
        if (card->IsMaxLevel()) continue;
        // With 8 of 10 copies and 300 of 1000 coins, the nearness is 0.3, because coins are the
        // bottleneck. It exceeds 1 if the player has more than enough of both.
        const float nearness =
            std::min(static_cast<float>(card->CardCount()) / card->GetUpgradeCardCost(),
                     static_cast<float>(Player().FreemiumCurrency()) / card->GetUpgradeCurrencyCost());
        // On a tie the earlier card wins, which favours the deck. A card with a share of zero
        // never gets named.
        if (nearness <= step.nearness) continue;
        step.nearness = nearness;
        step.nextUpgrade = card->Name();
    }
    for (const PlayerInfoStatic* card : cards) step.cardsOwned.push_back(card->id);
}

float Career::MeanLevel(const MatchSide& side) {
    int sum = 0;
    for (const MatchCard& played : side.deck) {
        const PlayerInfoStatic& card = *Inventory::Instance()->GetPlayerInfoStatic(played.id);
        // The difference between the displayed and the internal level comes from the player's own
        // card and is applied to the level in the match. If a card of level 1 is displayed as 4,
        // one played at level 3 counts as 4 - 1 + 3 = 6.
        sum += card.DisplayLevel() - card.Level() + played.level;
    }
    return static_cast<float>(sum) / static_cast<float>(side.deck.size());
}

std::vector<std::pair<std::string, std::function<void()>>> Career::Sources() {
    const auto openChests = [] {
        ChestSaveContainer::Instance()->OpenWaitingChests();
        const FreeChests free;
        free.Accrue();
        free.Open();
    };
    const auto checkIn = [] {
        if (!DailyCheckInRewardsHandler::IsDailyRewardAvailable()) return;
        DailyCheckInRewardsHandler::RequestReward(
            DailyCheckInRewardsHandler::Gifts().at(DailyCheckInRewardsHandler::NextDay().value()).uniqueID);
    };
    const auto redeemQuests = [] {
        QuestManager& quests = *QuestManager::Instance();
        quests.CheckQuests();
        // Loops over a copy, so that redeeming a quest may change the active list without
        // upsetting the loop.
        for (const ActiveQuest& quest : std::vector(quests.Tracker().activeQuests)) quests.RedeemQuest(quest.questID);
    };
    const auto takeGift = [] {
        DailyDeals::Init();
        DailyDeals::RenewIfDue();
        DailyDeals::ClaimGift(DailyDeals::TicketOf(0), false);
    };
    return {{"chests", openChests},   {"shop", takeGift},
            {"check-in", checkIn},    {"road", [] { ArenaRoadData::Current().ClaimAll(); }},
            {"quests", redeemQuests}, {"pass", &BattlePass::ClaimAll}};
}

void Career::WinAMatch(GameDriver& game) {
    MatchSetup::SetArena(Player().Arena());
    MatchSetup::CreateOpponent(MatchType::New);
    MatchEntry::StartGame();
    // Unlike the simulated matches, this one lets the battle scene load before the result is
    // settled, since the menu is loaded again afterwards.
    game.WaitUntil([] { return engine::SceneManager::ActiveName() == "Main"; });
    Settlement::GameOverEconomyGrant(MatchResult::Win, 0);
    game.LoadScene("StandardMenu");
}

std::vector<Career::Step> Career::Play(int matches, int matchesPerDay) {
    std::vector<Step> steps;
    engine::Subscriber listener;
    // Chests can open at several points after a match. They all belong to the latest step, which
    // therefore has to be added before anything is settled or collected.
    Chests::OnOpened.Subscribe(&listener, [&](const OpenedChest& opened) {
        steps.back().chests.push_back(opened.chest.ChestName());
        for (const int id : opened.content.newCards)
            steps.back().newCards.push_back(Inventory::Instance()->GetPlayerInfoStatic(id)->Name());
    });
    const Chests::SkipChestOpening unseen;

    constexpr int run = 6; // matches, of which the player wins exactly half
    for (int match = 0, winsLeft = 0; match < matches; ++match) {
        // With 10 matches a day, the first is at 8:00 and the sixth at 19:00. With one a day, each
        // is at 8:00 and the evening is never used.
        if (match % matchesPerDay == 0) WaitUntilHour(8);
        else if (match % matchesPerDay == matchesPerDay / 2) WaitUntilHour(19);
        if (match % run == 0) winsLeft = run / 2;
        // Wins with the chance `winsLeft` / matches left in the run, which makes the total exact.
        // The first match has 3 chances in 6; after three wins the rest are lost, and if 2 wins
        // remain for 2 matches, both are won. A final run that is cut short needn't be even.
        Step& step = steps.emplace_back(
            Step{.day = match / matchesPerDay + 1, .won = NbRandom::Range(0, run - match % run) < winsLeft});
        winsLeft -= step.won;

        const int coinsBefore = Player().FreemiumCurrency();
        PlayMatch(step);
        SeasonCheck::CheckSeasonEnd();
        for (const auto& [source, take] : Sources()) take();
        // Keeps this maximum if no card is on offer for coins.
        step.cheapestCardDeal = std::numeric_limits<int>::max();
        for (const DailyPlayerDynamic& deal : DailyDeals::Slots())
            if (deal.IsCard() && !deal.isGems)
                step.cheapestCardDeal = std::min(step.cheapestCardDeal, deal.NextPrice().amount);
        step.coinsEarned = Player().FreemiumCurrency() - coinsBefore;
        step.gems = Player().PremiumCurrency();
        UpgradeAndChooseDeck(step);
        step.trophies = Player().TotalTrophies();
        step.arena = Player().Arena() + 1;
        step.coins = Player().FreemiumCurrency();
    }
    return steps;
}
