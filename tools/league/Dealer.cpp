/*
 * Turns a seed into the full description of a match. `Describe` seeds one random generator and
 * passes it through all steps, so the same league, content and seed give the same match, and a
 * change in the order of the draws changes the decks. An ordinary match gets an arena first, which
 * decides the level and the cards that `Deal` may choose from. Events take their cards from the
 * event's roster instead, and a league with set trophies takes them from the bots' decks.
 */
#include "tools/league/Dealer.h"

#include "engine/core/Random.h"
#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/EventRoster.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/opponents/matchups/Matchups.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

// Only a reference to the league is kept, so the league must outlive the dealer.
Dealer::Dealer(const League& league)
    : league(league), catalogs(CardCatalogs::Read()),
      botDecks(TrophyMatchmakingLoadoutCatalog::LoadLoadoutCatalog(league.type)) {}

MatchDescription Dealer::Describe(std::uint32_t seed) const {
    engine::Random chance(~std::uint64_t{seed}); // must differ from the random numbers of the match itself
    if (league.event != EventID::NoEvent) return DescribeEvent(seed, chance);
    League::Entrant lower = league.lower;
    // Gives each deck an equal run of seeds: with 10 matches and 2 decks, the first 5 seeds get
    // deck 0 and the others deck 1. A seed beyond the league's matches makes `at` throw.
    if (const auto& decks = league.lowerDecks; !decks.empty())
        lower.deck = decks.at((seed - league.firstSeed) * decks.size() / league.matches);
    const int arena = ChooseArena(lower, seed);
    MatchDescription match{.type = league.type,
                           .player = DescribeSide(lower, arena, chance),
                           .opponent = DescribeSide(league.upper, arena, chance),
                           .seed = seed};
    // One draw serves both sides, so they fight with equal decks. It replaces only the cards:
    // drivers, arena and crit multipliers stay as dealt above.
    if (league.trophies)
        match.player.deck = match.opponent.deck =
            Matchups::GenerateMatchupLevelUsingTrophies(botDecks, *league.trophies, chance).deck;
    // Now only the opponent's deck is replaced, with one from the current brackets.
    if (league.trophies && league.dealsFromBrackets)
        match.opponent.deck =
            Matchups::GenerateMatchupLevelUsingTrophies(TrophyMatchmakingCatalog::Current(), *league.trophies, chance)
                .deck;
    return match;
}

MatchDescription Dealer::DescribeEvent(std::uint32_t seed, engine::Random& chance) const {
    std::vector<SpecialEventInfo> events = SpecialEventsDataHandler::AllEvents();
    std::erase_if(events, [&](const SpecialEventInfo& each) { return each.eventTypeID != league.event; });
    if (events.empty()) throw std::invalid_argument("There is no event of this type");
    // Events of the same type take turns: with 3 of them, seed 7 gets number 1, counted from 0.
    const SpecialEventInfo& event = events[seed % events.size()];

    UserSpecialEventsData run{.eventID = static_cast<int>(league.event),
                              .totalWin = league.eventWins,
                              .uniqueEventID = event.eventGraphicIndex};
    // At least 1, so that the range to draw from isn't empty for an event without rosters.
    const int presets = std::max(static_cast<int>(event.eventRosters.size()), 1);
    // `roster` refers to the list inside `run`, so the drafted cards that are added below also
    // count when the opponent is drawn from `run`.
    std::vector<RosterCard>& roster = run.playerRosterAndLevel =
        EventRoster::Deal(event, chance.Range(0, presets)).cards;
    if (league.event == EventID::Draft)
        for (const auto& pair : DraftPickGenerator::GenerateDraftQueue(chance))
            roster.push_back(DraftPickGenerator::AsDrafted(*pair[chance.Range(0, 2)]));

    MatchDescription match{.type = MatchType::SpecialEvent,
                           .eventId = league.event,
                           .eventWins = league.eventWins,
                           .player = {.driver = league.lower.driver},
                           .opponent = DraftPickGenerator::DrawOpponent(run, chance).value().side,
                           .seed = seed,
                           .startingHammers = event.startingResources};
    match.player.critMultiplier = match.opponent.critMultiplier = event.critOverride;
    // Puts the fighting cards first and keeps their order otherwise. The opponent has already been
    // drawn from the roster in its old order.
    std::ranges::stable_partition(roster,
                                  [&](const RosterCard& each) { return catalogs.cards.at(each.card).Fights(); });
    // Each card takes the `aiLogic` of the opponent's card in the same place, so the opponent's
    // deck must be at least as long as the roster.
    for (const RosterCard& card : roster)
        match.player.deck.push_back({.id = card.card,
                                     .level = card.level,
                                     .aiLogic = match.opponent.deck.at(match.player.deck.size()).aiLogic});
    return match;
}

int Dealer::ChooseArena(const League::Entrant& lower, std::uint32_t seed) const {
    const ArenaCatalog& arenas = ArenaCatalog::Current();
    if (league.trophies) return arenas.GetCurrentArenaLevel(*league.trophies);
    if (league.arena) return *league.arena;
    // Without fixed trophies or a fixed arena, matches spread evenly over the arenas where all
    // given cards can be had. With 10 arenas and a card that is first available in arena 6, seeds
    // rotate through 6 to 9.
    const int last = static_cast<int>(arenas.arena.size()) - 1;
    int first = 0;
    for (const League::Entrant* entrant : {&lower, &league.upper})
        for (const int id : entrant->deck)
            while (first < last && !CanBeHad(catalogs.cards.at(id), first, LevelIn(first))) ++first;
    return first + static_cast<int>(seed % (last - first + 1));
}

const TrophyMatchmakingLoadout& Dealer::BotOf(int arena) const {
    return *botDecks.For(ArenaCatalog::Current().arena.at(arena).trophyMin).at(0);
}

int Dealer::LevelIn(int arena) const {
    // Without a fixed level, it's the highest that the arena's bot has for common cards, on the
    // scale that players see.
    return league.level.value_or(LevelOf("Common", BotOf(arena).LevelsOf("Common").max));
}

bool Dealer::CanBeHad(const PlayerInfoStatic& card, int arena, int level) const {
    // Rarities start at different visible levels. If the highest level is 14 and a rarity has 10
    // as its top, its cards start at 4 and can't be had at level 3.
    return card.arena <= arena && FirstLevelOf(card) <= level;
}

MatchSide Dealer::DescribeSide(const League::Entrant& entrant, int arena, engine::Random& chance) const {
    const TrophyMatchmakingLoadout& bot = BotOf(arena);
    const int level = LevelIn(arena);

    MatchSide side{.critMultiplier = bot.critMultiplier, .driver = entrant.driver, .arena = arena};
    for (const int id : Deal(entrant.deck, arena, level, chance)) {
        const PlayerInfoStatic& card = catalogs.cards.at(id);
        const int top = catalogs.upgrades.Of(card.rarity).TopLevel();
        // Converts the visible level back to the card's own, which starts at 0. At level 9, one
        // level ahead, a card that starts at 4 gets 9 + 1 - 4 = 6. The clamp keeps large leads or
        // lags within the card's levels.
        side.deck.push_back({.id = id,
                             .level = std::clamp(level + entrant.levelsAhead - FirstLevelOf(card), 0, top),
                             .aiLogic = bot.aiGoal.at(side.deck.size())});
    }
    return side;
}

std::vector<int> Dealer::Deal(const std::vector<int>& given, int arena, int level, engine::Random& chance) const {
    std::vector<int> pool;
    for (const PlayerInfoStatic& card : catalogs.cards)
        if (CanBeHad(card, arena, level) && std::ranges::count(given, card.id) == 0) pool.push_back(card.id);

    const auto fights = [&](int id) { return catalogs.cards.at(id).Fights(); };
    const int missing = MatchSide::deckSize - static_cast<int>(given.size());
    while (true) {
        std::vector<int> deck = given;
        for (int i = 0; i < missing; ++i) {
            // Swaps a random card from the rest of the pool into place i, so no card is drawn
            // twice. The pool stays complete, so another try can go on with it.
            std::swap(pool.at(i), pool.at(chance.Range(i, static_cast<int>(pool.size()))));
            deck.push_back(pool[i]);
        }
        // Draws again if there are too few fighters. Given cards count too, and no more are
        // demanded than there were free places, so a complete given deck passes at once.
        if (std::ranges::count_if(deck, fights) < std::min(minFighters, missing)) continue;
        std::ranges::stable_partition(deck, fights); // bots want the most towers of their deck's first cards
        return deck;
    }
}
