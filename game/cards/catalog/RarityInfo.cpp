#include "game/cards/catalog/RarityInfo.h"

#include <algorithm>

const std::array<RarityInfo, 4> RarityInfo::all = {{
    {"Common", CardType::Common, "txtCommon", "<sprite=10>"},
    {"Rare", CardType::Rare, "txtRare", "<sprite=11>"},
    {"Epic", CardType::Epic, "txtEpic", "<sprite=8>"},
    {"Legendary", CardType::Legendary, "txtLegendary", "<sprite=9>"},
}};

const RarityInfo& RarityInfo::Of(std::string_view word) {
    const auto found = std::find_if(all.begin(), all.end(), [&](const RarityInfo& each) { return word == each.word; });
    return found == all.end() ? all.front() : *found;
}

bool RarityInfo::IsRarity(std::string_view word) { return Of(word).word == word; }
