// Cards whose text is about the boards, hammers or time.

#include "game/battle/board/effects/LeylineController.h"
#include "game/battle/perks/RscManager.h"
#include "tests/battle/cards/CardTrial.h"

#include <set>

using namespace TDCore;
using T = CardTrial;

namespace {

// Nodes run from 0 to 14. The trials below place a tower at nodeCount - 1 or nodeCount - 3 to keep
// it clear of the towers that they add from node 0 upwards.
constexpr int nodeCount = 15;

/// Calls `expect` with the first special value for towers next to the card's, and with 0 for a diagonal one. Once the
/// card's tower is gone, the first neighbour is expected to get 0, too.
Promise Supports(std::function<void(T&, T::Tower&, float share)> expect) {
    // Captures by value, because the returned promise runs after Supports has ended and its
    // parameter `expect` is gone.
    return [=](T& t) {
        // One neighbour is built before the card's tower and the others after it, so the support
        // has to reach towers in either order of building.
        T::Tower& earlier = t.Plain(T::left);
        t.Own();
        T::Tower &later = t.Plain(T::above), &diagonal = t.Plain(T::above + 1);
        // Gives the support a moment to be applied; the same short wait after the removal lets it
        // be withdrawn.
        t.Play(0.02);
        expect(t, earlier, t.Share(1));
        expect(t, later, t.Share(1));
        expect(t, diagonal, 0);
        t.Remove(T::centre);
        t.Play(0.02);
        expect(t, earlier, 0);
    };
}
void HitsHarder(T& t, T::Tower& tower, float share) { t.ExpectHits(tower, 1 + share); }

/// Expects hits of `factor` times the usual damage with one to nine towers of the card on the board, and again after
/// one of them was removed.
Promise ByCount(std::function<float(T&, int count)> factor) {
    return [=](T& t) {
        // Node 12 stays out of the way of the towers added below, which take nodes 0 (for a count
        // of 2) to 7 (for a count of 9).
        T::Tower& tower = t.Own(nodeCount - 3);
        for (int count = 1; count <= 9; ++count) {
            SCOPED_TRACE(fmt::format("{} on the board", count));
            if (count > 1) t.Own(count - 2);
            T::Creep& target = t.Dummy(); // a new creep each time, so that no series of hits builds up
            t.ExpectHits(tower, factor(t, count));
            target.Destroyed(false);
        }
        // Node 0 holds the second tower that was built, so the measured one survives and the count
        // falls from nine to eight. This shows that the factor follows the count down as well as
        // up.
        t.Remove(0);
        t.ExpectHits(tower, factor(t, 8));
    };
}

void Harvests(T& t) {
    // The creep is bait: its empty damage list at the end proves that the tower earns hammers
    // instead of shooting.
    const T::Creep& creep = t.Dummy();
    t.Own();
    // Two rounds show that the income repeats at the same interval. `before` is read anew in each,
    // so the second round compares with the amount after the first payment.
    for (int i = 0; i < 2; ++i) {
        const int before = t.Hammers();
        EXPECT_NEAR(t.Until([&] { return t.Hammers() != before; }), t.Interval(), 0.07);
        EXPECT_EQ(t.Hammers() - before, t.Shown(1));
    }
    EXPECT_TRUE(t.DamageTaken(creep).empty());
}

/// Builds the card's tower and returns the level of the tower that replaces it after these seconds, or -1 if none does.
int GrowsInto(T& t, float seconds) {
    // A Ref, since the tower vanishes during the wait: the Ref then tests as empty, where a plain
    // reference would dangle.
    const engine::Ref<T::Tower> sprout = &t.Own();
    EXPECT_NEAR(t.Until([&] { return !sprout; }, 2 * seconds), seconds, 0.1);
    const T::Tower* grown = t.On(T::centre);
    if (grown == nullptr) return -1;
    // The replacement has to be a card from the player's own deck.
    EXPECT_TRUE(TowerManager::DeckHas(true, grown->PlayerInfoStaticId));
    // Read before the removal, which ends the tower. Clearing the centre lets callers run this
    // repeatedly, with an empty node for the next sprout.
    const int level = grown->level;
    t.Remove(T::centre);
    return level;
}

} // namespace

std::vector<CardPromises> PromisesOfBoards() {
    using enum TowerIDs::TowerID;
    return {
        {Morning8, {Harvests}},
        {Critical9, {Supports([](T& t, T::Tower& tower, float share) {
             // The support is added to the chance of the tower's level, not multiplied with it.
             // With a share of 0 the tower must be back at exactly its own chance, and the next
             // check expects plain hits.
             EXPECT_NEAR(tower.Get(&Stats::critChance) - tower.Level().critChance, share, 1e-5);
             t.ExpectHits(tower, share > 0 ? 1 + t.Share(2) : 1);
         })}},
        {Speed10, {Supports([](T& t, T::Tower& tower, float share) { t.ExpectPace(tower, 1 - share); })}},
        {Machine12,
         {Shoots,
          [](T& t) {
              // The towers at left, centre, below and below + 1 form one connected group, so
              // `first` gains the share three times, once for each other member. The one at the
              // last node touches none of them and gains nothing.
              T::Tower &first = t.Own(T::left), &apart = t.Own(nodeCount - 1);
              for (const int node : {T::centre, T::below, T::below + 1}) t.Own(node);
              t.ExpectHits(first, 1 + 3 * t.Share(1));
              t.ExpectHits(apart, 1);
              t.ExpectHits(t.Plain(T::above), 1);
              // Breaks the chain in the middle: below + 1 still stands but is cut off, so just the
              // centre tower counts for `first`.
              t.Remove(T::below);
              t.ExpectHits(first, 1 + t.Share(1));
          }}},
        {Yang14,
         {Shoots,
          [](T& t) {
              // The column through the centre is complete after the next line, while the row still
              // lacks node 9. So the tower in the column is already faster and the one in the row
              // has no bonus yet.
              T::Tower &crossing = t.Own(T::centre), &inColumn = t.Own(T::above), &inRow = t.Own(T::left);
              for (const int node : {T::below, 5, T::right}) t.Own(node);
              t.ExpectHits(inRow, 1);
              t.ExpectPace(inColumn, 0.7f);
              t.Own(9);
              t.ExpectHits(inRow, 1.4f);
              t.ExpectHits(inColumn, 1);
              // The tower where the full row and the full column cross gets the row's 1.4 and a
              // further factor of 7 per star: at level 2 that is 1.4 * 7 * 3 = 29.4.
              t.ExpectHits(crossing, 1.4f * 7 * static_cast<float>(t.level + 1));
          }}},
        {Sprout17, {[](T& t) { EXPECT_EQ(GrowsInto(t, t.Interval()), t.level + 1); }}},
        {Nova23,
         {ByCount([](T& t, int count) { return count % 3 == 1 ? 1 + t.Share(1) : 1; }),
          [](T& t) {
              T::Tower& tower = t.Own();
              // A lone tower also meets the count condition, so the series multiplies the bonus.
              // With a share of 0.5 the four steps are 1.5, 3, 3 and 4.5.
              for (const float series : {1.0f, 2.0f, 2.0f, 3.0f}) t.ExpectHits(tower, series * (1 + t.Share(1)));
          }}},
        {Hive24, {ByCount([](T& t, int count) { return 1 + static_cast<float>(count) * t.Share(1); })}},
        {Evens25, {ByCount([](T& t, int count) { return count % 2 == 0 ? 1 + t.Share(1) : 1; })}},
        {Odds26, {ByCount([](T& t, int count) { return count % 2 == 1 ? 1 + t.Share(1) : 1; })}},
        {Spy27,
         {Shoots,
          [](T& t) {
              T::Tower& tower = t.Own();
              // The `false` puts these towers on the opponent's board. The bonus counts towers
              // standing there now, so it drops from four shares to three after the removal.
              for (const int node : {0, 1, 2, 3}) t.Plain(node, false);
              t.ExpectHits(tower, 1 + 4 * t.Share(1));
              t.Remove(0, false);
              t.ExpectHits(tower, 1 + 3 * t.Share(1));
          }}},
        {Grim30,
         {Supports(
              [](T&, T::Tower& tower, float share) { EXPECT_NEAR(tower.Get(&Stats::instantKillChance), share, 1e-5); }),
          [](T& t) {
              t.Own();
              ExpectKills(t, t.Plain(T::above), t.Share(1));
          }}},
        {Saver36, {[](T& t) {
             T::Tower& tower = t.Own();
             // The hammers raise damage by a flat amount, passed as the third argument, and not by
             // a factor. With a share of 0.05, 1000 hammers add 50, and 0 hammers add nothing.
             for (const int hammers : {0, 1000}) {
                 RscManager::SetRsc({hammers, 0}, true, false);
                 t.ExpectHits(tower, 1, t.Share(1) * static_cast<float>(hammers));
             }
         }}},
        {Delayed38,
         {Shoots,
          [](T& t) {
              T::Tower& tower = t.Own();
              EXPECT_NEAR(t.Until([&] { return tower.showUniqueShootObject; }), t.Shown(2), 0.1);
              t.Plain(T::corner); // building another tower doesn't reset the delay
              t.ExpectHits(tower, 1 + t.Share(1));
          }}},
        {Moonlight61, {[](T& t) {
             T::Tower& neighbour = t.Plain(T::above);
             t.Own();
             for (int count = 1; count <= 8; ++count) {
                 if (count > 1) t.Own(count - 2);
                 // With 3, 5 or 7 towers of the card the neighbour gets the full share and the
                 // faster pace; with other counts it gets a fixed 35% and its usual pace. Going
                 // from 3 to 4 therefore has to take the pace bonus away again.
                 const bool isFull = count == 3 || count == 5 || count == 7;
                 t.ExpectHits(neighbour, 1 + (isFull ? t.Share(1) : 0.35f));
                 t.ExpectPace(neighbour, isFull ? 0.85f : 1);
             }
         }}},
        {RandomSprout62,
         {Shoots,
          [](T& t) {
              std::set<int> levels;
              // The set drops duplicates, so eight growths must yield at least three different
              // levels. The outcome is random, which is why no particular level is expected.
              for (int i = 0; i < 8; ++i) levels.insert(GrowsInto(t, t.Shown(1)));
              EXPECT_GT(levels.size(), 2u);
          }}},
        {Cultist63, {[](T& t) {
             T::Tower &leader = t.Own(), &follower = t.Own(T::above);
             // Makes four towers of the card, one short of what the effect needs. The fifth,
             // below, switches it on: the first tower then shoots faster, while the other gets
             // harder hits.
             for (const int node : {T::left, T::right}) t.Own(node);
             t.ExpectPace(leader, 1);
             t.ExpectHits(follower, 1);
             t.Own(T::below);
             t.ExpectPace(leader, 1 - t.Share(1));
             t.ExpectHits(follower, 1.15f);
         }}},
        {Focus64,
         {Supports(HitsHarder),
          [](T& t) {
              // The comma operator creates the creep with double health first and discards it,
              // then binds the reference to the second creep. The strongest and the foremost creep
              // are thus different ones, and all six attacks must go to the latter.
              const T::Creep& foremost = (t.Dummy(2, 2 * T::tough), t.Dummy(-2));
              t.Own();
              t.Attack(t.Put(Yin7, T::above, t.level), 6); // without Focus it would aim at the strongest
              EXPECT_EQ(t.DamageTaken(foremost).size(), 6u);
          }}},
        {Loner67, {[](T& t) {
             T::Tower& tower = t.Own();
             // Alone, the tower has a factor of 1.5. A tower in the corner isn't adjacent, so its
             // share multiplies with that; one above is adjacent and ends the 1.5, leaving two
             // shares. With a share of 0.1 the steps are 1.5, 1.65 and 1.2.
             t.ExpectHits(tower, 1.5f);
             t.Own(T::corner);
             t.ExpectHits(tower, 1.5f * (1 + t.Share(1)));
             t.Own(T::above);
             t.ExpectHits(tower, 1 + 2 * t.Share(1));
         }}},
        {Starscale68, {[](T& t) {
             const T::Creep& creep = t.Dummy();
             T::Tower& tower = t.Wake(t.Own(nodeCount - 1));
             int node = 0;
             // A tower has level + 1 stars. This fills the board to one star below the threshold,
             // counting the card's own stars, in towers of up to seven stars: 10 missing stars
             // become towers of level 6 and level 2.
             for (int missing = static_cast<int>(t.Shown(2)) - 1 - (t.level + 1); missing > 0; missing -= 7)
                 t.Put(T::plainCard, node++, std::min(missing, 7) - 1);
             t.Play(5);
             EXPECT_TRUE(t.DamageTaken(creep).empty()) << "one star is missing";
             // Three towers of one star bring the total to the threshold, then 1 and 2 above it.
             // The extra damage grows by one more step each time: 1, 1 + 2 = 3, 3 + 3 = 6.
             for (const float surplus : {1.0f, 3.0f, 6.0f}) {
                 t.Put(T::plainCard, node++, 0);
                 // Waits for more than two intervals, so that the last recorded hit was made with
                 // the new star on the board.
                 t.Play(2 * t.Interval() + 1);
                 EXPECT_NEAR(t.DamageTaken(creep).back(), t.Damage() + surplus * t.Shown(1), 0.6);
             }
             EXPECT_EQ(tower.scripts.sign.count, t.Shown(2) + 2);
         }}},
        {Mirror72,
         {Shoots,
          [](T& t) {
              t.Own();
              t.Put(Air3, T::corner, 0);
              t.Put(t.card, T::corner, 0, false); // mirrors don't copy other mirrors
              EXPECT_EQ(t.NameOn(T::centre), t.Name(t.card, t.level));
              t.Remove(T::corner, false);
              t.Put(Beam42, T::corner, 4, false);
              // The mirror takes over the opponent's card but keeps its own level, not the 4 of
              // the tower it copies. The count of 2 shows that it was replaced, with nothing
              // added.
              EXPECT_EQ(t.NameOn(T::centre), t.Name(Beam42, t.level));
              EXPECT_EQ(t.CountTowers(), 2);
          }}},
        {Swamp73,
         {Shoots,
          [](T& t) {
              t.Dummy();
              t.Own();
              const T::Tower& rival = t.Plain(T::centre, false);
              // Taken before the slowdown begins. A share of 0.2 should turn a cooldown of 1 into
              // 1.25, as the ratio compares rates, 1 / 1.25 = 0.8.
              const float usual = rival.GetCooldown();
              EXPECT_NEAR(t.Until([&] { return rival.GetCooldown() > usual; }), t.Shown(2), 0.1);
              EXPECT_NEAR(usual / rival.GetCooldown(), 1 - t.Share(1), 0.01);
          }}},
        {PeerPressure74,
         {Shoots,
          [](T& t) {
              const engine::Ref<T::Tower> tower = &t.Own();
              // Towers are counted, not stars: one Air3 with four stars loses against two Beam42
              // with one star each.
              t.Put(Air3, 0, 3);
              for (const int node : {1, 2}) t.Put(Beam42, node, 0);
              EXPECT_NEAR(t.Until([&] { return !tower; }), t.Shown(1), 0.1);
              EXPECT_EQ(t.NameOn(T::centre), t.Name(Beam42, t.level));
              // Now three Air3 stand against the two other Beam42. The change comes within 0.1
              // seconds, without the delay of the first one.
              for (const int node : {3, 4}) t.Put(Air3, node, 0);
              t.Play(0.1);
              EXPECT_EQ(t.NameOn(T::centre), t.Name(Air3, t.level)) << "it should keep following the majority";
          }}},
        {Banker75,
         {Harvests,
          [](T& t) {
              const int before = t.Hammers();
              t.MergePair();
              EXPECT_EQ(t.Hammers() - before, 2 * t.Shown(1));
          }}},
        {Dojo77, {Supports(HitsHarder)}},
        {Sapling81,
         {Shoots,
          [](T& t) {
              int grown = 0;
              for (int i = 0; i < 25; ++i) {
                  const int level = GrowsInto(t, t.Shown(2));
                  // A growth goes one level up or one level down, never stays equal. The
                  // comparison in the next line adds 1 for each way up, and the total is then held
                  // against the shown chance.
                  EXPECT_EQ(std::abs(level - t.level), 1);
                  grown += level > t.level;
              }
              t.ExpectChance(grown, 25, t.Share(1));
          }}},
        {Flower82,
         {Shoots,
          [](T& t) {
              t.Dummy();
              // Leaves the node below as the single free neighbour, so the place of the new tower
              // is known. Four towers stand before it appears.
              for (const int node : {T::left, T::right, T::above}) t.Plain(node);
              const T::Tower& tower = t.Hurry(t.Own());
              t.Until([&] { return t.CountTowers() > 4; });
              EXPECT_EQ(tower.attackCount, t.Shown(1));
              EXPECT_EQ(t.NameOn(T::below), t.Name(t.card, 0));
          }}},
        {Leyline85, {[](T& t) {
             const T::Creep& creep = t.Dummy();
             const auto marks = [] { return LeylineController::Instance()->GetLocations(true); };
             // Skips nodes that are occupied, so the later loop over all marks can include the one
             // already taken.
             const auto takeMark = [&](int node) { return t.On(node) == nullptr ? &t.Own(node) : nullptr; };
             const auto nextGeyser = [&] {
                 // Old hits are dropped first, so the front entry is the next one.
                 t.DamageTaken(creep).clear();
                 t.Until([&] { return !t.DamageTaken(creep).empty(); });
                 return t.DamageTaken(creep).front();
             };
             t.Own();
             t.Until([&] { return !marks().empty(); });
             const std::vector nodes(marks().begin(), marks().end());
             takeMark(nodes.front());
             EXPECT_NEAR(nextGeyser(), t.Shown(1), 0.6);
             // With every mark taken, the damage doubles, and so does the tolerance.
             for (const int node : nodes) takeMark(node);
             EXPECT_NEAR(nextGeyser(), 2 * t.Shown(1), 1.2) << "an eruption";
         }}},
        {Tesla91,
         {Shoots,
          [](T& t) {
              const T::Tower& tesla = t.Own();
              for (const int node : {T::left, T::above, T::above + 1, T::right}) { // the third isn't adjacent
                  // Each merge moves the corner tower onto the node and so frees the corner for
                  // the next round.
                  t.Plain(T::corner);
                  t.Plain(node);
                  t.Merge(T::corner, node);
              }
              EXPECT_NE(tesla.scripts.sign.links, 0u) << "the sign should show where the charge came from";
              // The charge must outlast the tower: a newly built one has to deal it as flat extra
              // damage, about 7.46 * 3 = 22.4 times the first shown value.
              t.Remove(T::centre);
              t.ExpectHits(t.Own(), 1, std::pow(4.0f, 1.45f) * 3 * t.Shown(1));
          }}},
        {Time93,
         {Shoots,
          [](T& t) {
              const T::Tower &equal = t.Plain(0, false), &higher = t.Put(T::plainCard, 1, t.level + 1, false);
              // The rate of fire relative to the tower's level: 1 is unaffected, less is slower.
              // The higher tower must stay at exactly 1.
              const auto pace = [](const T::Tower& tower) {
                  return tower.Level().cooldown / tower.Get(&Stats::cooldown);
              };
              t.Own();
              t.Play(3);
              EXPECT_NEAR(pace(equal), 1 - t.Share(1), 0.01);
              EXPECT_EQ(pace(higher), 1);
              t.Remove(T::centre);
              t.Play(1);
              EXPECT_EQ(pace(equal), 1);
          }}},
        {Star97,
         {Shoots,
          [](T& t) {
              T::Tower& tower = t.Own();
              const auto stars = static_cast<float>(t.level + 1);
              for (const int node : {T::left, T::right, T::above, T::above + 1}) t.Plain(node);
              // Three of the four towers are adjacent; the diagonal one adds nothing. With two
              // stars and a share of 0.01 this is 1 + 0.01 * 3 * 4 = 1.12. With all four sides
              // taken, the bonus is also multiplied by 1.5, giving 1.24.
              t.ExpectHits(tower, 1 + t.Share(1) * 3 * stars * stars);
              t.Plain(T::below);
              t.ExpectHits(tower, 1 + 1.5f * t.Share(1) * 4 * stars * stars);
          }}},
        {SixSeven98, {ByCount([](T& t, int count) { return count == 6 || count == 7 ? 1 + t.Share(1) : 1; })}},
    };
}
