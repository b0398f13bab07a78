#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Fields;
}
class PlayerInfoStatic;

/// A card in a pool, and how likely it is compared to the others.
struct CardPoolItem {
    int infoStaticId = 0;
    float weight = 1;
    void Describe(engine::Fields& f);
};

/// Weights for drawing random cards. Cards that aren't listed can also be drawn.
struct CardPool {
    std::string name;
    bool ignoreArena = false; ///< If true, players can also get cards of arenas that they haven't reached.
    /// If set, the build fails when the pool lists no card of some rarity. Only checked for the pool "BasicCardPool".
    bool enforceExplicitCards = true;
    float defaultWeight = 1;
    std::vector<CardPoolItem> cards;
    void Describe(engine::Fields& f);

    struct Weighted {
        const PlayerInfoStatic* card;
        float weight;
    };
    /// Returns the cards of a rarity that the player can draw now, listed ones first.
    std::vector<Weighted> Candidates(std::string_view rarity, bool unownedOnly) const;

private:
    bool CanUseInfoStatic(const PlayerInfoStatic& card) const;
};
