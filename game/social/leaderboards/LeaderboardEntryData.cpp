#include "game/social/leaderboards/LeaderboardEntryData.h"

#include <fmt/core.h>
#include <set>

void LeaderboardDeck::DescribeWithPrefix(engine::Fields& f, const std::string& prefix) {
    static std::set<std::string> names;
    for (const auto& [letter, values] : {std::pair('c', &cards), std::pair('l', &levels), std::pair('p', &perks)})
        for (std::size_t slot = 0; slot < size; ++slot)
            f(names.insert(fmt::format("{}{}{}", prefix, letter, slot)).first->c_str(), (*values)[slot]);
}

void LeaderboardEntryData::Describe(engine::Fields& f) {
    f("nickname", nickname)("trophies", trophies);
    deck.DescribeWithPrefix(f, "");
    f("time", time)("isVip", isVip);
}

void CoopLeaderboardEntryData::Describe(engine::Fields& f) {
    f("wave", wave)("p1", p1.name)("p1trophies", p1.trophies)("p1crit", p1.crit);
    p1.deck.DescribeWithPrefix(f, "p1");
    f("p2", p2.name)("p2trophies", p2.trophies)("p2crit", p2.crit);
    p2.deck.DescribeWithPrefix(f, "p2");
    f("isP1Vip", p1.isVip)("isP2Vip", p2.isVip)("time", time);
}
