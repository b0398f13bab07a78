// Cards whose text is about what happens when they are merged.

#include "game/battle/board/merging/Merge.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/SpawnManager.h"
#include "tests/battle/cards/CardTrial.h"

#include <set>

using namespace TDCore;
using T = CardTrial;

namespace {

/// Merges the card's tower from the corner with a plain tower in the centre.
void DropOnPlain(T& t) {
    // Both towers get the trial's level, because several of the cards that use this refuse a
    // partner of another level.
    t.Own(T::corner);
    t.Plain(T::centre);
    t.Merge(T::corner, T::centre);
}

void OnlyTakesItsOwnLevel(T& t) {
    // Asks the merge rule directly, without merging, with a target one level above the card's
    // tower.
    EXPECT_FALSE(Merge::CanMergeTower(t.Own(T::corner), t.Put(T::plainCard, T::centre, t.level + 1)));
}

/// Fills the opponent's board, merges two towers of the card, and returns the opponent's towers that pass `test`.
std::vector<T::Tower*> RivalsAfterMerge(T& t, const std::function<bool(const T::Tower&)>& test) {
    // Level 2 on every node is a known start: callers recognise a demoted tower by level 1 and a
    // transformed one by another card at level 2.
    for (int node = 0; node < 15; ++node) t.Put(T::plainCard, node, 2, false);
    t.MergePair();
    // Lets the effect reach the other board. Up to 0.4 seconds of its duration have passed when
    // callers start to measure, hence their tolerance of 0.4.
    t.Play(0.4);
    std::vector<T::Tower*> found;
    // The pointers still belong to the game, so they are valid just as long as the towers stand.
    std::ranges::copy_if(TowerManager::GetActiveTowerList(false), std::back_inserter(found),
                         [&](const T::Tower* tower) { return test(*tower); });
    return found;
}

bool HasEffect(const T::Tower& tower) { return !tower.effects.allEffectList.empty(); }

/// Expects a merge to reduce a stat of several opposing towers, by the share and for the seconds that the card shows.
Promise Weakens(std::function<float(const T::Tower&)> shareLeft) {
    return [=](T& t) {
        const auto hit = RivalsAfterMerge(t, HasEffect);
        // An ASSERT, because it leaves the promise before hit[0] would read from an empty vector.
        // More than one tower must be hit.
        ASSERT_GT(hit.size(), 1u);
        EXPECT_NEAR(shareLeft(*hit[0]), 1 - t.Share(1), 0.01);
        EXPECT_NEAR(t.Until([&] { return !HasEffect(*hit[0]); }), t.Shown(2), 0.4);
    };
}

} // namespace

std::vector<CardPromises> PromisesOfMerges() {
    using enum TowerIDs::TowerID;
    return {
        {Bonus11,
         {Shoots,
          [](T& t) {
              const int before = t.Hammers();
              t.MergePair();
              // Twice the shown amount for one merge of two towers.
              EXPECT_EQ(t.Hammers() - before, 2 * t.Shown(1));
          }}},
        {Swap13,
         {Shoots, OnlyTakesItsOwnLevel,
          [](T& t) {
              DropOnPlain(t);
              // The two towers trade places, and both keep their card and level.
              EXPECT_EQ(t.NameOn(T::centre), t.Name(t.card, t.level));
              EXPECT_EQ(t.NameOn(T::corner), t.Name(T::plainCard, t.level));
          }}},
        {Clone15,
         {Shoots, OnlyTakesItsOwnLevel,
          [](T& t) {
              DropOnPlain(t);
              // The card's tower turns into a copy of its target, so two plain towers remain and
              // neither gains a level.
              for (const int node : {T::centre, T::corner}) EXPECT_EQ(t.NameOn(node), t.Name(T::plainCard, t.level));
          }}},
        {Helper18,
         {Shoots, OnlyTakesItsOwnLevel,
          [](T& t) {
              DropOnPlain(t);
              // Acts like a usual merge of two plain towers: one is left, a level higher, and the
              // helper is used up.
              EXPECT_EQ(t.NameOn(T::centre), t.Name(T::plainCard, t.level + 1));
              EXPECT_EQ(t.CountTowers(), 1);
          }}},
        {Wildcard33,
         {Shoots, OnlyTakesItsOwnLevel,
          [](T& t) {
              DropOnPlain(t);
              // Just the level and the number of towers are checked, not which card results.
              EXPECT_EQ(t.On(T::centre)->level, t.level + 1);
              EXPECT_EQ(t.CountTowers(), 1);
          }}},
        {Present34,
         {Shoots,
          [](T& t) {
              const int before = t.Hammers();
              t.MergePair();
              // A usual merge would leave one tower; here a second one has to appear, and no
              // hammers are paid.
              EXPECT_EQ(t.CountTowers(), 2);
              EXPECT_EQ(t.Hammers(), before);
          }}},
        {Stacker37, {[](T& t) {
             T::Tower& tower = t.Own(T::above);
             // The damage bonus grows by one more step with each merge: 1, 1 + 2 = 3, 3 + 3 = 6, 6
             // + 4 = 10. The tower above takes no part in the merges and must still gain from
             // them.
             for (const float stack : {1.0f, 3.0f, 6.0f, 10.0f}) {
                 t.ExpectHits(tower, 1, stack * t.Shown(1));
                 t.MergePair();
                 // Frees the centre, where the merged tower stands, for the next pair.
                 t.Remove(T::centre);
             }
             // Started at 1 and raised by four merges.
             EXPECT_EQ(tower.scripts.sign.count, 5);
         }}},
        {Nuke54,
         {Shoots,
          [](T& t) {
              // Ordinary creeps die, but a boss loses a share of its full health: with a share of
              // 0.3 it keeps 0.7 of it.
              const T::Creep &first = t.Dummy(0), &near = t.Dummy(4), &boss = t.Dummy(2, T::tough, T::Boss);
              t.MergePair();
              t.Until([&] { return first.IsDestroyed(); });
              EXPECT_TRUE(near.IsDestroyed());
              EXPECT_NEAR(1 - boss.hp / T::tough, t.Share(1), 0.001);
          },
          [](T& t) {
              t.Own();
              // No merge here: standing next to the card is enough to change the claymore, while
              // the plain neighbour must stay without effect.
              T::Tower &claymore = t.Put(Claymore46, T::above, 0), &plain = t.Plain(T::left);
              claymore.altVersionPercent = 0;
              t.Play(0.1);
              EXPECT_EQ(claymore.scripts.sign.badge, TowerSign::Badge::Nuclear);
              EXPECT_FALSE(HasEffect(plain));
          }}},
        {Wolf55,
         {Shoots,
          [](T& t) {
              // Of the fifteen rivals at level 2, exactly one must have dropped to level 1.
              EXPECT_EQ(RivalsAfterMerge(t, [](const T::Tower& tower) { return tower.level == 1; }).size(), 1u);
          }}},
        {Conjurer58,
         {Shoots,
          [](T& t) {
              SpawnManager::Instance()->SetEnabled(true);
              SpawnManager::Instance()->StartGame(false);
              // The merge has to wait for the first wave, as the index is negative until then.
              t.Until([] { return SpawnManager::GetCurrentWaveIndex() >= 0; });
              t.MergePair();
              const auto isConjured = [](const Unit* creep) { return creep->prefabID == 4 && !creep->IsPlayer; };
              t.Until([&] { return std::ranges::any_of(ActiveUnits::GetActiveUnitList(), isConjured); }, 3);
          }}},
        {Catapult59,
         {Shoots,
          [](T& t) {
              const auto stunned = RivalsAfterMerge(t, &T::Tower::IsStunned);
              // One tower is stunned per star, so a card at level 2 stuns three. The ASSERT also
              // guards the access to stunned[0].
              ASSERT_EQ(stunned.size(), t.level + 1);
              EXPECT_NEAR(t.Until([&] { return !stunned[0]->IsStunned(); }), t.Shown(1), 0.4);
          }}},
        {Transform60,
         {Shoots,
          [](T& t) {
              const auto changed =
                  RivalsAfterMerge(t, [](const T::Tower& tower) { return tower.PlayerInfoStaticId != T::plainCard; });
              ASSERT_FALSE(changed.empty());
              // A changed tower keeps its level, and the board still has fifteen towers, so it is
              // replaced in place.
              EXPECT_EQ(changed[0]->level, 2);
              EXPECT_EQ(t.CountTowers(false), 15);
          }}},
        {Forge65,
         {Shoots,
          [](T& t) {
              const int before = t.Hammers();
              t.Own(T::corner);
              // Level 2 means three stars whatever the card's own level is: with a shown value of
              // 10 the merge pays 30.
              t.Put(T::plainCard, T::centre, 2);
              t.Merge(T::corner, T::centre);
              EXPECT_EQ(t.Hammers() - before, 3 * t.Shown(1)) << "for each of its stars";
              // The target is consumed and its node left empty, while the card's tower stays in
              // its corner at its old level.
              EXPECT_EQ(t.NameOn(T::centre), "-");
              EXPECT_EQ(t.NameOn(T::corner), t.Name(t.card, t.level));
          }}},
        {Math79,
         {Shoots, OnlyTakesItsOwnLevel,
          [](T& t) {
              std::set<int> changes;
              for (int i = 0; i < 40; ++i, t.Remove(T::centre)) {
                  // Starting two levels higher leaves room for the drop of two. The sets must be
                  // equal, so all four changes have to turn up within 40 rounds and an unchanged
                  // level fails.
                  t.Put(t.card, T::corner, t.level + 2);
                  t.Put(T::plainCard, T::centre, t.level + 2);
                  t.Merge(T::corner, T::centre);
                  changes.insert(t.On(T::centre)->level - (t.level + 2));
              }
              EXPECT_EQ(changes, (std::set{-2, -1, 1, 2}));
          }}},
        {Exhaust86,
         {Shoots, Weakens([](const T::Tower& tower) { return tower.Level().cooldown / tower.Get(&Stats::cooldown); })}},
        {Bubble89,
         {Shoots,
          [](T& t) {
              T::Tower& tower = t.Plain(T::above);
              t.Plain(T::corner, false);
              t.MergePair();
              t.Play(0.1);
              t.ExpectPace(tower, 1 - t.Share(1));
              // Part of the effect's time has already run during the wait and the pace
              // measurement, which the 1.5 and the wide tolerance allow for.
              EXPECT_NEAR(t.Until([&] { return !HasEffect(tower); }), t.Shown(2) - 1.5, 0.6);
          }}},
        {Witch90,
         {Shoots, Weakens([](const T::Tower& tower) { return tower.GetDamageMin() / tower.Level().damageMin; })}},
        {Jolt92,
         {Shoots,
          [](T& t) {
              DropOnPlain(t);
              // A long wait, to show that the bonus doesn't wear off.
              t.Play(60);
              t.ExpectHits(*t.On(T::centre), 1 + t.Share(1));
              EXPECT_EQ(t.CountTowers(), 1);
          }}},
        {Copycat95,
         {Shoots,
          [](T& t) {
              t.Put(Beam42, 13, 0);
              t.Put(Missile47, 14, 3);
              t.Remove(13); // not the tower that was built last, so removing it changes nothing
              // A later tower on the opponent's board must not count as the last one built.
              t.Plain(0, false);
              t.MergePair();
              // The copied card comes at the level of the merge, one above the pair, and not at
              // the level 3 of its model.
              EXPECT_EQ(t.NameOn(T::centre), t.Name(Missile47, t.level + 1));
              t.Remove(T::centre);
              t.MergePair();
              EXPECT_NE(t.NameOn(T::centre), t.Name(Missile47, t.level + 1)) << "the last one built is gone";
          }}},
        {Inspire99,
         {Shoots,
          [](T& t) {
              int pluses = 0;
              std::set<int> changes;
              for (int i = 0; i < 50; ++i) {
                  // The badges are read before the merge, which uses up both towers. The sum below
                  // counts true as 1.
                  const bool first = t.Own(T::corner).scripts.sign.badge == TowerSign::Badge::Plus;
                  const bool second = t.Own(T::centre).scripts.sign.badge == TowerSign::Badge::Plus;
                  pluses += first + second;
                  for (const int node : {T::above, T::above + 1}) t.Put(T::plainCard, node, 2);
                  t.Merge(T::corner, T::centre);
                  t.Play(0.1);
                  changes.insert(t.On(T::above)->level - 2);
                  // No plus gives 0 - 1 = -1, one plus gives 0, and two give +1. The tower above
                  // is adjacent to the merge and changes; the diagonal one must stay at level 2.
                  EXPECT_EQ(t.On(T::above)->level - 2, first + second - 1);
                  EXPECT_EQ(t.On(T::above + 1)->level, 2);
                  TowerManager::DestroyAllTowers(true);
              }
              // All three outcomes must occur in the 50 rounds. These build two towers each, hence
              // 100 draws for the chance of a plus.
              EXPECT_EQ(changes.size(), 3u);
              t.ExpectChance(pluses, 100, t.Share(1));
          }}},
    };
}
