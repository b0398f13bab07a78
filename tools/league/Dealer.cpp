#include "tools/league/Dealer.h"

#include "engine/core/Random.h"
#include "game/opponents/matchups/Matchups.h"
#include "game/progression/arenas/ArenaCatalog.h"

Dealer::Dealer(const League& league)
    : league(league), catalogs(CardCatalogs::Read()),
      botDecks(TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(league.type)) {}

MatchDescription Dealer::Describe(std::uint32_t seed) const {
    engine::Random chance(~std::uint64_t{seed}); // not the draws of the match itself
    const ArenaCatalog& arenas = ArenaCatalog::Current();
    const int arena = league.trophies ? arenas.GetCurrentArenaLevel(*league.trophies)
                                      : league.arena.value_or(static_cast<int>(seed % arenas.arena.size()));
    MatchDescription match{.type = league.type,
                           .player = DescribeSide(league.lower, arena, chance),
                           .opponent = DescribeSide(league.upper, arena, chance),
                           .seed = seed};
    if (league.trophies)
        match.player.deck = match.opponent.deck =
            Matchups::GenerateMatchupLevelUsingTrophies(botDecks, *league.trophies, chance).deck;
    return match;
}

MatchSide Dealer::DescribeSide(const League::Entrant& entrant, int arena, engine::Random& chance) const {
    const TrophyMatchmakingLoadout& bot = *botDecks.For(ArenaCatalog::Current().arena.at(arena).trophyMin).at(0);
    const int level = league.level.value_or(catalogs.upgrades.GetDisplayLevel("Common", bot.LevelsOf("Common").max));

    MatchSide side{.critMultiplier = bot.critMultiplier, .driver = entrant.driver, .arena = arena};
    for (const int id : Deal(entrant.deck, arena, level, chance)) {
        const PlayerInfoStatic& card = catalogs.cards.at(id);
        const int top = catalogs.upgrades.Of(card.rarity).TopLevel();
        side.deck.push_back({.id = id,
                             .level = std::clamp(level + entrant.levelsAhead - FirstLevelOf(card), 0, top),
                             .aiLogic = bot.aiGoal.at(side.deck.size())});
    }
    return side;
}

std::vector<int> Dealer::Deal(const std::vector<int>& given, int arena, int level, engine::Random& chance) const {
    std::vector<int> pool;
    for (const PlayerInfoStatic& card : catalogs.cards)
        if (card.arena <= arena && FirstLevelOf(card) <= level && std::ranges::count(given, card.id) == 0)
            pool.push_back(card.id);

    const auto fights = [&](int id) {
        const CardRole role = catalogs.cards.at(id).category1;
        return role == CardRole::Attack || role == CardRole::AOE;
    };
    const int missing = MatchSide::deckSize - static_cast<int>(given.size());
    while (true) {
        std::vector<int> deck = given;
        for (int i = 0; i < missing; ++i) {
            std::swap(pool.at(i), pool.at(chance.Range(i, static_cast<int>(pool.size()))));
            deck.push_back(pool[i]);
        }
        if (std::ranges::count_if(deck, fights) < std::min(leastFighters, missing)) continue;
        std::ranges::stable_partition(deck, fights); // bots want most towers of their first cards
        return deck;
    }
}
