/*
 * Builds the bots that stand in for players. `DrawBot` first asks the event for an opponent, and
 * otherwise draws one for the player's trophies, either a ready-made deck from the loadout catalog
 * or single cards by the rules of a bracket. Both ways end in `OpponentProfile`, which gets the
 * finished bot. Random numbers come from one `engine::Random` that is passed along, so adding or
 * moving a draw changes the results of those after it.
 */
#include "game/opponents/matchups/Matchups.h"

#include "game/battle/match/GameController.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/utilities/NbRandom.h"
#include "game/opponents/matchups/EventOpponents.h"
#include "game/opponents/matchups/OpponentProfile.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "game/persistence/record/UserData.h"

namespace {

// A card's id is also its index in this list. `IsPlayable` checks the range, and `TakeLoadout`
// relies on it.
const std::vector<const PlayerInfoStatic*>& Cards() { return Inventory::Instance()->playerInfoStatic; }

/// Returns whether this version can play the deck. A published catalog may contain cards that it doesn't have.
bool IsPlayable(const TrophyMatchmakingLoadout& loadout) {
    // The set drops duplicates, so comparing sizes finds repeated cards. It is also sorted, so its
    // ends are the lowest and highest id. The sizes are tested first, because an empty set has no
    // ends to read.
    const std::set<int> ids(loadout.cardID.begin(), loadout.cardID.end());
    return ids.size() == MatchSide::deckSize && loadout.cardID.size() == ids.size() &&
           loadout.aiGoal.size() == ids.size() && *ids.begin() >= 0 && *ids.rbegin() < std::ssize(Cards());
}

// Draws by weight. The probabilities needn't add up to 1, since `total` is taken after unplayable
// decks are gone. With weights 1 and 3, a drawn 2.0 is above the first sum, 1, but not the second,
// 4, so the second deck is taken. Returns nullptr if no playable deck is left.
const TrophyMatchmakingLoadout* Draw(std::vector<const TrophyMatchmakingLoadout*> candidates, engine::Random& chance) {
    std::erase_if(candidates, [](const TrophyMatchmakingLoadout* loadout) { return !IsPlayable(*loadout); });
    float total = 0, sum = 0;
    for (const TrophyMatchmakingLoadout* loadout : candidates) total += loadout->probability;
    const float drawn = static_cast<float>(chance.NextDouble()) * total;
    // Adds in the same order as `total`, so the last sum equals it. `<=` still finds a deck if
    // rounding lifts `drawn` to the total.
    for (const TrophyMatchmakingLoadout* loadout : candidates)
        if (drawn <= (sum += loadout->probability)) return loadout;
    return nullptr;
}

int DrawLevel(const TrophyBracket& bracket, const PlayerInfoStatic& card, engine::Random& chance) {
    const auto [min, max] = bracket.LevelsOf(card.rarity);
    // Keeps the range within the card's own levels and never empty. For levels 5 to 9 and a top
    // level of 7, it draws from 5 to 7. For 8 to 9, only 7 is left.
    const int lowest = std::clamp(min, 0, card.TopLevel()), highest = std::clamp(max, lowest, card.TopLevel());
    return chance.Range(lowest, highest + 1);
}

// Compares positions in `TrophyBracket::rarities`. An unknown `maxRarity` allows no card, and an
// unknown `rarity` counts as above every limit.
bool IsRareAtMost(const std::string& rarity, const std::string& maxRarity) {
    const auto highest = std::ranges::find(TrophyBracket::rarities, maxRarity);
    return highest != TrophyBracket::rarities.end() && std::ranges::find(TrophyBracket::rarities, rarity) <= highest;
}

void TakeLoadout(MatchSide& bot, const TrophyMatchmakingLoadout& loadout, engine::Random& chance) {
    for (int slot = 0; slot < MatchSide::deckSize; ++slot) {
        const PlayerInfoStatic& card = *Cards()[loadout.cardID[slot]];
        bot.deck.push_back({.id = card.id, .level = DrawLevel(loadout, card, chance), .aiLogic = loadout.aiGoal[slot]});
    }
    bot.damageFactor = loadout.statSuppressor;
    bot.trophyDeviation = loadout.enemyTrophyDeviation;
    // A multiplier up to 1.05 can only be raised, while higher ones move by up to 0.05 either way.
    // The change is rounded to hundredths, so 1.2 with a jitter of 0.034 becomes 1.23.
    const float jitter = chance.Range(loadout.critMultiplier <= 1.05f ? 0.0f : -0.05f, 0.05f);
    bot.critMultiplier = loadout.critMultiplier + Rounding::HalfToEven(jitter * 100) / 100;
}

} // namespace

MatchSide Matchups::GenerateMatchupLevelUsingTrophies(const TrophyMatchmakingLoadoutCatalog& catalog, int trophies,
                                                      engine::Random& chance) {
    MatchSide bot{.driver = "GoapManager"};
    if (const TrophyMatchmakingLoadout* loadout = Draw(catalog.For(trophies), chance)) {
        TakeLoadout(bot, *loadout, chance);
    } else {
        engine::Log::Error("BROKEN MATCH");
        for (const PlayerInfoStatic* card : Cards())
            if (card->starter && bot.deck.size() < MatchSide::deckSize) bot.deck.push_back({.id = card->id});
    }
    const auto size = static_cast<int>(bot.deck.size());
    // Shuffles the deck: each slot swaps with itself or a later one. Whole cards move, so each
    // keeps its level and `aiLogic`.
    for (int i = 0; i < size; ++i) std::swap(bot.deck[i], bot.deck[chance.Range(i, size)]);
    return bot;
}

MatchSide Matchups::GenerateMatchupLevelUsingTrophies(const TrophyMatchmakingCatalog& catalog, int trophies,
                                                      engine::Random& chance) {
    const TrophyMatchmakingInfo* found = catalog.Find(trophies);
    // If no bracket fits, the defaults of `TrophyMatchmakingInfo` are the rules.
    const TrophyMatchmakingInfo bracket = found != nullptr ? *found : TrophyMatchmakingInfo();
    MatchSide bot{.damageFactor = bracket.statSuppressor,
                  .driver = "GoapManager",
                  .trophyDeviation = bracket.enemyTrophyDeviation};
    // The second pass ignores `maxRarity` and fills the slots that the first left open. The
    // starter and arena rules hold in both, so the deck can still end up short if too few cards
    // pass them.
    for (const bool mindsRarity : {true, false}) {
        std::vector<const PlayerInfoStatic*> candidates = Cards();
        std::erase_if(candidates, [&](const PlayerInfoStatic* card) {
            // `startersOnly` admits starter cards even if `startersAllowed` is false.
            const bool passesStarterRule =
                card->starter ? bracket.startersAllowed || bracket.startersOnly : !bracket.startersOnly;
            return !passesStarterRule || card->Arena() < bracket.cardArenaMin || card->Arena() > bracket.cardArenaMax ||
                   (mindsRarity && !IsRareAtMost(card->rarity, bracket.maxRarity)) || bot.FindCard(card->id) != nullptr;
        });
        while (bot.deck.size() < MatchSide::deckSize && !candidates.empty()) {
            const auto drawn = candidates.begin() + chance.Range(0, static_cast<int>(candidates.size()));
            bot.deck.push_back({.id = (*drawn)->id, .level = DrawLevel(bracket, **drawn, chance)});
            // Without this, the same card could be dealt twice in one pass. Between passes,
            // `FindCard` prevents it.
            candidates.erase(drawn);
        }
    }
    return bot;
}

int Matchups::GenerateOpponentTrophies(const TrophyMatchmakingLoadoutCatalog& catalog, const MatchSide& bot,
                                       int playerTrophies, bool isCoop, engine::Random& chance) {
    // Both ends are possible: 300 with a deviation of 20 gives 280 to 320. The result is never
    // below 0.
    const auto around = [&](int middle, int deviation) {
        return std::max(middle + chance.Range(-deviation, deviation + 1), 0);
    };
    const auto candidates = catalog.For(playerTrophies);
    // Finds the deck the bot was made from. The order is ignored, because the bot's deck was
    // shuffled.
    const auto own = std::ranges::find_if(candidates, [&](const TrophyMatchmakingLoadout* loadout) {
        return std::ranges::is_permutation(loadout->cardID, bot.deck, {}, {}, &MatchCard::id);
    });
    if (isCoop) {
        // Prefers the catalog's multiplier, which has no jitter.
        const float crit = own != candidates.end() ? (*own)->critMultiplier : bot.critMultiplier;
        // The worth of the multiplier rises in steps: 2 counts for 2 * 500 = 1000 trophies, and 5
        // for 5 * 600 = 3000.
        const float worth = crit > 4 ? 600 : crit > 1.5f ? 500 : 200;
        return std::max(static_cast<int>(chance.NextDouble() - 50) + static_cast<int>(crit * worth), 0);
    }
    if (own != candidates.end() && (*own)->enemyDisplayTrophy > 0)
        return around((*own)->enemyDisplayTrophy, (*own)->enemyTrophyDeviation);
    const TrophyBracket* bracket = TrophyMatchmakingCatalog::Current().Find(playerTrophies);
    // The deviation of the first deck for these trophies goes before that of the general bracket.
    // With neither, the bot shows 0.
    if (!candidates.empty()) bracket = candidates.front();
    return bracket != nullptr ? around(playerTrophies, bracket->enemyTrophyDeviation) : 0;
}

MatchSide Matchups::DrawBot(MatchType type, EventID event) {
    const bool isEvent = type == MatchType::SpecialEvent;
    // If the event returns nothing, the code goes on as for a duel.
    if (auto bot = isEvent && EventOpponents::draw != nullptr ? EventOpponents::draw(event) : std::nullopt) {
        OpponentProfile::Instance().SetProfile(*bot, {.specialEvent = true});
        return *bot;
    }
    // Needed even if `dealsFromBrackets` is true, because `GenerateOpponentTrophies` looks up the
    // bot's deck here. Events without an opponent of their own use the decks of `MatchType::New`.
    const auto decks = TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(isEvent ? MatchType::New : type);
    const int trophies = UserData::Instance()->TotalTrophies();
    engine::Random& chance = NbRandom::GetCurrentRandomInstance();
    MatchSide bot = dealsFromBrackets
                        ? GenerateMatchupLevelUsingTrophies(TrophyMatchmakingCatalog::Current(), trophies, chance)
                        : GenerateMatchupLevelUsingTrophies(decks, trophies, chance);
    OpponentProfile::Origin origin{.specialEvent = isEvent};
    if (useJsonToSetTrophies)
        origin.trophies = GenerateOpponentTrophies(decks, bot, trophies, GameController::MatchIsCoop(type), chance);
    OpponentProfile::Instance().SetProfile(bot, origin);
    return bot;
}
