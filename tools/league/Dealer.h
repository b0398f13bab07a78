#pragma once

#include "game/cards/catalog/CardCatalogs.h"
#include "game/opponents/matchups/TrophyMatchmaking.h"
#include "tools/league/League.h"

namespace engine {
class Random;
}

/// Creates a league's matches from their seeds: the arena, the level, and decks of the cards that are available there.
class Dealer {
public:
    static constexpr int minFighters = 2; ///< In each random deck, because nobody would play with five support cards.

    /// The content's bundles must be loaded.
    explicit Dealer(const League& league);
    MatchDescription Describe(std::uint32_t seed) const;

private:
    MatchDescription DescribeEvent(std::uint32_t seed, engine::Random& chance) const;
    int ChooseArena(const League::Entrant& lower, std::uint32_t seed) const;
    int LevelIn(int arena) const;
    const TrophyMatchmakingLoadout& BotOf(int arena) const;
    MatchSide DescribeSide(const League::Entrant& entrant, int arena, engine::Random& chance) const;
    std::vector<int> Deal(const std::vector<int>& given, int arena, int level, engine::Random& chance) const;
    bool CanBeHad(const PlayerInfoStatic& card, int arena, int level) const;
    /// Converts a level of a card of this rarity to the level that players see.
    int LevelOf(const std::string& rarity, int level) const {
        return level + catalogs.upgrades.MaxLevel() - catalogs.upgrades.Of(rarity).TopLevel();
    }
    int FirstLevelOf(const PlayerInfoStatic& card) const { return LevelOf(card.rarity, 0); }

    const League& league;
    const CardCatalogs catalogs;
    const TrophyMatchmakingLoadoutCatalog botDecks;
};
