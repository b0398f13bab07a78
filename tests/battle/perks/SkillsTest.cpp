/*
 * Checks that the skills of cards do what they promise, driven by a table that pairs a card with a
 * function. The parameterised test starts a trial in which the player's card has its skill, runs
 * the function, and then requires that the skill reported acting for the player and not for the
 * opponent. Many functions build the same card on both boards, so that the opponent's tower serves
 * as the measure. The remaining tests keep the table complete, try skills on the opponent's side,
 * and compare repeated bot matches.
 */
#include "game/battle/board/scripts/kinds/SaiyanScript.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/bundles/AssetManager.h"
#include "tests/battle/cards/CardTrial.h"

using namespace TDCore;
using namespace TowerIDs;

namespace {

using T = CardTrial;
using State = TowerSign::State;
constexpr int left = T::left, centre = T::centre, right = T::right;

// Loads the databases itself because callers need the ID while they still describe the match,
// before it starts. It takes the first skill listed for the card.
int SkillOf(int card) {
    AssetManager::LoadAssetBundle("databases");
    return LevelPerk_DB::GetListForTower(card, true).at(0)->StaticPerkId;
}

void ClearBoards() {
    for (const bool isPlayer : {true, false}) TowerManager::DestroyAllTowers(isPlayer);
}

/// Builds the same tower on both boards and returns both: the player's has the skill, the opponent's doesn't.
std::pair<UnitTower&, UnitTower&> WithAndWithout(T& t) {
    const std::pair<UnitTower&, UnitTower&> towers{t.Own(), t.Put(t.card, centre, t.level, false)};
    t.Play(0.1);
    return towers;
}

void AttacksFaster(T& t) {
    const auto [with, without] = WithAndWithout(t);
    t.Play(60);
    EXPECT_NEAR(with.GetCooldown(), 0.9f * without.GetCooldown(), 1e-4);
}

// The skill adds 0.08 to the chance itself; it doesn't scale the chance by 8 percent.
void HitsCriticallyMoreOften(T& t) {
    const auto [with, without] = WithAndWithout(t);
    EXPECT_NEAR(with.Get(&Stats::critChance) - without.Get(&Stats::critChance), 0.08, 1e-4);
}

/// Merges a tower of the card with one of `otherCard` many times, and expects `hasHappened` to hold with this chance.
void ExpectChanceOfMerge(T& t, int otherCard, float chance, const std::function<bool()>& hasHappened) {
    // The boards are cleared for each try, so a tower left by one merge can't influence the next.
    // hasHappened runs exactly once per try, straight after the merge, and the lambda for
    // Stacker37 depends on that to keep its running count.
    constexpr int tries = 200;
    int happened = 0;
    for (int i = 0; i < tries; ++i) {
        ClearBoards();
        t.Own(left);
        t.Put(otherCard, centre, 0);
        t.Merge(left, centre);
        happened += hasHappened();
    }
    T::ExpectChance(happened, tries, chance);
}

/// Builds `count` towers of the card and returns the state that the first one shows.
State StateAmong(T& t, int count) {
    // Towers from an earlier call are removed first, so `count` is the number on the player's
    // board. The new ones stay there, and some rows go on to test them.
    ClearBoards();
    for (int node = 0; node < count; ++node) t.Own(node);
    t.Play(0.1);
    return T::On(0)->scripts.sign.state;
}

void Ember(T& t) {
    const UnitCreep& creep = t.Dummy();
    UnitTower& tower = t.Own();
    t.Attack(tower);
    const float afterHit = creep.hp;
    t.Play(3);
    EXPECT_LT(creep.hp, afterHit) << "the creep should burn";
    EXPECT_TRUE(creep.effects.allEffectList.empty()) << "the burning should end";

    T::Remove(centre);
    // A second tower is built after the first has used its skill. Had the skill written its effect
    // into the shared template, the opponent's tower would carry it too, and the difference would
    // no longer be 1.
    EXPECT_EQ(t.Own().GetEffectOnHit().size(), t.Put(t.card, centre, 0, false).GetEffectOnHit().size() + 1)
        << "the skill must not change the card's template";
}

void ShapeMemory(T& t) {
    t.Put(Clone15, left, 2);
    t.Put(T::plainCard, centre, 2);
    // Merging turns the clone on the left into a copy of the plain card, and it changes back after
    // 20 seconds.
    t.Merge(left, centre);
    EXPECT_EQ(T::NameOn(left), T::Name(T::plainCard, 2));
    EXPECT_NEAR(t.Until([] { return T::NameOn(left) == T::Name(Clone15, 2); }), 20, 0.1);
    EXPECT_EQ(T::NameOn(centre), T::Name(T::plainCard, 2)) << "the original should stay";

    // The recovery ends between 4.8 and 5.1 seconds after the change back. Until then a merge is
    // refused in both directions, whichever tower is dragged.
    t.Play(4.8);
    EXPECT_TRUE(T::On(left)->scripts.sign.progress);
    EXPECT_FALSE(TowerManager::MergeTower(*T::On(left), *T::On(centre))) << "the clone should still be recovering";
    EXPECT_FALSE(TowerManager::MergeTower(*T::On(centre), *T::On(left)));
    t.Play(0.3);
    t.Merge(left, centre);
    // The first merge makes a new copy on the left, and the second merges the original into it.
    // The Ref turns false if that tower is destroyed, and 21 seconds reach past the 20 after which
    // a mere copy would change back.
    t.Merge(centre, left);
    const engine::Ref<UnitTower> result = T::On(left);
    t.Play(21);
    EXPECT_TRUE(result) << "the result of merging a copy should last";
}

void SlideRails(T& t) {
    // int{Swap13} gives both entries the type int, as a braced list in a range-for needs a single
    // type. Swap13 is tried as well as a plain card.
    for (const int other : {T::plainCard, int{Swap13}}) {
        t.Own(left);
        t.Put(other, right, 0);
        t.Merge(left, right);
        // The two towers trade places instead of merging: the other card ends on the left and the
        // machine on the right. Joining the names compares both nodes at once.
        EXPECT_EQ(T::NameOn(left) + T::NameOn(right), T::Name(other, 0) + T::Name(Machine12, 0));
        ClearBoards();
    }
    t.MergePair();
    EXPECT_EQ(T::CountTowers(), 1) << "two machines should merge as usual";
    EXPECT_EQ(T::On(centre)->level, 1);
}

void LongTyphoon(T& t) {
    const auto [with, without] = WithAndWithout(t);
    t.Until([&] { return with.isSuperSaiyan2; });
    const double usual = t.Until([&] { return !without.isSuperSaiyan2; });
    // The second wait starts when the usual form ends, so the two are added. If the usual time
    // were 4 seconds, the skilled tower would have to stay changed for 8 more, 12 in all.
    EXPECT_NEAR(usual + t.Until([&] { return !with.isSuperSaiyan2; }), 3 * usual, 0.1);
}

void BigRedButton(T& t) {
    constexpr int tries = 60;
    int reached = 0;
    for (int i = 0; i < tries; ++i) {
        ClearBoards();
        t.Dummy();
        UnitCreep& far = t.Dummy(80);
        t.MergePair();
        t.Play(3);
        reached += far.IsDestroyed();
        // ClearBoards removes towers only, so a creep that survived has to be taken away before
        // the next try.
        if (!far.IsDestroyed()) far.Destroyed(false);
    }
    T::ExpectChance(reached, tries, 0.3f);
}

// The partner's board gets one tower of level 0 among fourteen of level 6, and the merge should
// raise that weak one to level 1. The row asks for a Coop match, where the other side is a
// partner.
void GoodWolf(T& t) {
    for (int node = 1; node < 15; ++node) t.Put(T::plainCard, node, 6, false);
    t.Put(T::plainCard, 0, 0, false);
    t.MergePair();
    t.Until([] { return T::On(0, false)->level == 1; }, 5);
}

// One card with the function that tests its skill. The match type matters only to skills that need
// another kind of match.
struct Row {
    TowerID card;
    Promise promise;
    MatchType type = MatchType::New;
    // GoogleTest finds this by argument type and uses it for the test's name. Such names must be
    // unique and free of punctuation, which a bare card number is as long as no card has two rows.
    friend void PrintTo(const Row& row, std::ostream* out) { *out << static_cast<int>(row.card); }
};

// A new skill needs a row here, since AllHaveClassAndTest expects exactly one for each skill in
// the database.
const std::vector<Row> rows{
    {Flame0, Ember},
    {Freeze1,
     [](T& t) {
         const auto [with, without] = WithAndWithout(t);
         const UnitCreep& creep = t.Dummy();
         t.Attack(with);
         EXPECT_LT(T::SpeedShare(creep), 1);
         EXPECT_EQ(with.GetEffectOnHit().at(0)->name, t.Put(RareIce21, left, 0).GetEffectOnHit().at(0)->name);
         EXPECT_NE(with.GetEffectOnHit().at(0)->name, without.GetEffectOnHit().at(0)->name);
     }},
    {Air3, AttacksFaster},
    {Spark5, HitsCriticallyMoreOften},
    {Machine12, SlideRails},
    {Clone15, ShapeMemory},
    {Reaper16,
     [](T& t) {
         // The weaker creep comes first, so a tower that took the first in line would fail.
         t.Dummy(0, T::tough / 2);
         const UnitCreep& strongest = t.Dummy(1);
         UnitTower& reaper = t.Own();
         t.Play(0.1);
         reaper.ScanForTarget();
         EXPECT_EQ(reaper.attackTarget.Get(), &strongest);
     }},
    {Sprout17,
     [](T& t) {
         // At level 2 the card stays itself. At level 3 it becomes another card of the player's
         // deck and keeps its level.
         EXPECT_EQ(t.Put(Sprout17, left, 2).PlayerInfoStaticId, Sprout17);
         const UnitTower& other = t.Put(Sprout17, right, 3);
         EXPECT_NE(other.PlayerInfoStaticId, Sprout17);
         EXPECT_TRUE(TowerManager::DeckHas(true, other.PlayerInfoStaticId));
         EXPECT_EQ(other.level, 3);
     }},
    {Helper18, [](T& t) { ExpectChanceOfMerge(t, T::plainCard, 0.1f, [] { return T::On(centre)->level == 2; }); }},
    {Nova23,
     [](T& t) {
         EXPECT_EQ(StateAmong(t, 2), State::Lit);
         EXPECT_EQ(StateAmong(t, 7), State::Plain);
     }},
    {Evens25, AttacksFaster},
    {Odds26, HitsCriticallyMoreOften},
    {Present34, [](T& t) { ExpectChanceOfMerge(t, Present34, 0.2f, [] { return T::CountTowers() == 3; }); }},
    {Stacker37,
     [](T& t) {
         int count = TowerManager::GetComboTowerMergeCount(true);
         ExpectChanceOfMerge(t, Stacker37, 0.2f, [&] {
             // std::exchange stores the new count and returns the one from the previous try. An
             // ordinary merge adds 1, so a rise of 2 means that the skill counted it twice.
             const int before = std::exchange(count, TowerManager::GetComboTowerMergeCount(true));
             return count == before + 2;
         });
     }},
    {Delayed38,
     [](T& t) {
         UnitTower& tower = t.Own();
         t.ExpectHits(tower, 1.6f);
         EXPECT_FALSE(tower.scripts.AllowsTransform());
     }},
    {Hurricane45, LongTyphoon},
    {Claymore46,
     [](T& t) {
         StateAmong(t, 15);
         for (const UnitTower* tower : TowerManager::GetActiveTowerList(true)) EXPECT_TRUE(tower->isAltVersion);
     }},
    {Missile47,
     [](T& t) {
         const auto [with, without] = WithAndWithout(t);
         EXPECT_NEAR(with.Get(&Stats::attackRange), 1.25f * without.Get(&Stats::attackRange), 1e-3);
     }},
    {Nuke54, BigRedButton},
    {Wolf55, GoodWolf, MatchType::Coop},
    {Moonlight61,
     [](T& t) {
         EXPECT_EQ(StateAmong(t, 2), State::Lit);
         EXPECT_EQ(StateAmong(t, 3), State::Plain);
     }},
    {Starscale68,
     [](T& t) {
         // A tower counts one star more than its level, so levels 6, 6 and 0 give 7 + 7 + 1 = 15.
         for (const int node : {left, right}) t.Put(T::plainCard, node, 6);
         const UnitTower& tower = t.Own();
         t.Play(0.1);
         EXPECT_EQ(tower.scripts.sign.state, State::Lit) << "at 15 stars";
     }},
    {BossSlayer69,
     [](T& t) {
         // Three towers of the card hit 1.5 times as hard. With the one on node 2 gone, the bonus
         // must disappear again.
         StateAmong(t, 3);
         t.ExpectHits(*T::On(0), 1.5f);
         T::Remove(2);
         t.ExpectHits(*T::On(0), 1);
     }},
};

class Skill : public testing::TestWithParam<Row>, public engine::Subscriber {};

TEST_P(Skill, DoesWhatItsTextSays) {
    MatchDriver match;
    const Row& row = GetParam();
    // Indexed by the bool: 1 is the player, 0 the opponent. The subscription comes before the
    // trial, so actions during its setup count too.
    int signs[2]{};
    LevelPerk::onActedE.Subscribe(this, [&](const LevelPerk&, bool isPlayer, const glm::vec3&) { ++signs[isPlayer]; });
    T trial(match, row.card, {.skill = SkillOf(row.card)}, row.type);
    row.promise(trial);
    EXPECT_GT(signs[true], 0);
    EXPECT_EQ(signs[false], 0);
}

INSTANTIATE_TEST_SUITE_P(, Skill, testing::ValuesIn(rows), testing::PrintToStringParamName());

TEST(Skills, AllHaveClassAndTest) {
    MatchDriver match;
    AssetManager::LoadAssetBundle("databases");
    ASSERT_FALSE(LevelPerk_DB::GetList(true).empty());
    for (const LevelPerk* skill : LevelPerk_DB::GetList(true)) {
        // Dereferencing gives the type of the actual object. Plain LevelPerk would mean that the
        // skill has no class of its own.
        EXPECT_NE(typeid(*skill), typeid(LevelPerk)) << skill->perkName;
        EXPECT_EQ(std::ranges::count(rows, skill->towerStaticId, &Row::card), 1) << skill->perkName;
    }
}

TEST(Skills, OpponentsSkillsWorkOnTheirBoard) {
    MatchDriver match;
    MatchDescription duel = MatchDriver::Duel();
    duel.player.deck[0].skill = SkillOf(Flame0);
    duel.opponent.deck[3].skill = SkillOf(Air3);
    match.Start(duel, MatchDriver::Visible::Yes);
    match.PlayIntro();
    match.Build(Flame0, 5);
    // The player's deck has a skill for Flame0 but none for Air3, so the player's Air3 shows the
    // usual cooldown.
    const UnitTower &own = match.Build(Air3, centre), &other = match.Build(Air3, centre, 0, false);
    match.game.Wait(0.5);
    EXPECT_LT(other.GetCooldown(), own.GetCooldown());
    EXPECT_NE(engine::SceneManager::FindObject("SkillSign(Clone)"), nullptr);
    match.game.Wait(1);
    EXPECT_EQ(engine::SceneManager::FindObject("SkillSign(Clone)"), nullptr);
}

TEST(Skills, BotsPlayTheSameWithSameSeed) {
    MatchDriver match({.frameSeconds = 0.2});
    const auto play = [&](std::size_t first) {
        // Adding 1 keeps the seed above 0. The seed, the decks and the drivers all follow from
        // `first`, so two calls with the same value describe the same match.
        MatchDescription duel = MatchDriver::Duel(static_cast<std::uint32_t>(first) + 1);
        duel.startingHammers = 5000;
        duel.player.driver = "RandomDriver";
        duel.opponent.driver = "GoapManager";
        for (std::size_t slot = 0; slot < MatchSide::deckSize; ++slot) {
            // The modulo fills the last deck from the beginning of the table when the rows run
            // out.
            const int card = rows[(first + slot) % rows.size()].card;
            duel.player.deck[slot] = duel.opponent.deck[slot] = {.id = card, .skill = SkillOf(card)};
        }
        match.Start(duel);
        match.PlayToEnd(70);
        const MatchStatistics& statistics = GameControl::Instance()->statistics;
        return std::pair(statistics.Of(true).totalDamage, statistics.Of(false).totalDamage);
    };
    for (std::size_t first = 0; first < rows.size(); first += MatchSide::deckSize) {
        const auto damage = play(first);
        // Two matches without damage would also be equal, so the player must have dealt some.
        EXPECT_GT(damage.first, 0);
        EXPECT_EQ(play(first), damage) << "from card " << rows[first].card;
    }
}

} // namespace
