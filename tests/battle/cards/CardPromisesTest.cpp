#include "engine/drawing/Audience.h"
#include "game/battle/board/TowerIDs.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "tests/battle/cards/CardTrial.h"

#include <set>

using namespace TDCore;

namespace {

std::vector<CardPromises> AllPromises() {
    std::vector<CardPromises> all;
    for (const auto& some : {PromisesOfAttacks(), PromisesOfBoards(), PromisesOfMerges()})
        all.insert(all.end(), some.begin(), some.end());
    return all;
}

class Card : public testing::TestWithParam<CardPromises> {};

TEST_P(Card, DoesWhatItsTextSays) {
    MatchDriver match;
    engine::Audience::Set(false);
    const int card = GetParam().card;
    for (const CardTrial::Strength strength :
         {CardTrial::Strength{0}, {1}, {.level = 2, .cardLevel = 3, .upgrades = 2}}) {
        for (std::size_t i = 0; i < GetParam().promises.size(); ++i) {
            SCOPED_TRACE(fmt::format("promise {} with {} stars", i + 1, strength.level + 1));
            CardTrial trial(match, card, strength);
            EXPECT_NO_THROW(GetParam().promises[i](trial));
        }
    }

    // Merging two towers of the card leaves a tower with one more star, whatever else the merge does. The card Math is
    // the exception: its result is random.
    CardTrial trial(match, card, {});
    trial.Plain(0, false);
    trial.Dummy();
    trial.MergePair();
    trial.Play(2);
    if (GetParam().card == TowerIDs::Math79) return;
    ASSERT_NE(trial.On(trial.centre), nullptr);
    EXPECT_EQ(trial.On(trial.centre)->level, 1);
}

INSTANTIATE_TEST_SUITE_P(, Card, testing::ValuesIn(AllPromises()),
                         [](const auto& each) { return std::to_string(each.param.card); });

TEST(Cards, AreAllTested) {
    GameDriver game;
    std::multiset<int> tried, shipped;
    for (const CardPromises& row : AllPromises()) tried.insert(row.card);
    // Cards that `TowerIDs` doesn't name reuse the rules of other cards, so they may lack a row.
    for (const UnitTower* tower : Tower_DB::GetList())
        if (const int card = tower->PlayerInfoStaticId; card <= TowerIDs::Inspire99 || tried.contains(card))
            shipped.insert(card);
    EXPECT_EQ(tried, shipped);
}

} // namespace
