#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Fields;
}
class PlayerInfoStatic;

/// A card that a pool lists, with its chance against the others.
struct CardPoolItem {
    int infoStaticId = 0;
    float weight = 1;
    void Describe(engine::Fields& f);
};

/// A named list of cards to draw from. Cards that it doesn't list can be drawn too, with the default weight.
struct CardPool {
    std::string name;
    bool ignoreArena = false; ///< Also cards that the player can't meet yet.
    /// The build fails when a rarity that players can draw isn't listed.
    bool enforceExplicitCards = true;
    float defaultWeight = 1;
    std::vector<CardPoolItem> cards;
    void Describe(engine::Fields& f);

    struct Weighted {
        const PlayerInfoStatic* card;
        float weight;
    };
    /// What the player can draw of a rarity now, listed cards first.
    std::vector<Weighted> Candidates(std::string_view rarity, bool unownedOnly) const;

private:
    bool CanUseInfoStatic(const PlayerInfoStatic& card) const;
};
