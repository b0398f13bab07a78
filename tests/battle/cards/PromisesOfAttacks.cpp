// Cards whose text is about their attacks.

#include "game/battle/match/GameControl.h"
#include "game/battle/units/traps/TrapObject.h"
#include "tests/battle/cards/CardTrial.h"

#include <numeric>

using namespace TDCore;
using T = CardTrial;

namespace {

// An empty list sums to 0, which `ExpectChain` needs for the creep that should stay unhurt.
float Sum(const std::vector<float>& damageTaken) { return std::reduce(damageTaken.begin(), damageTaken.end()); }
// Counts the frames with damage, so two hits in the same frame count once.
int Count(const std::vector<float>& damageTaken) { return static_cast<int>(damageTaken.size()); }

// ---------------------------------------------------------------- targets

enum Aim { Front, Strongest, Weakest };
Promise AimsAt(Aim aim) {
    return [=](T& t) {
        // The order must match `Aim`, whose values index this array. The leftmost creep is the
        // foremost but has neither the most nor the fewest hit points, so each aim picks out a
        // different creep.
        const T::Creep* creeps[] = {&t.Dummy(-6, 2e5f), &t.Dummy(0, 3e5f), &t.Dummy(6, 1e5f)};
        t.Attack(t.Own());
        for (const Aim each : {Front, Strongest, Weakest}) EXPECT_EQ(t.DamageTaken(*creeps[each]).empty(), each != aim);
    };
}

/// Expects the tower to hit each of three creeps at least once in this many attacks.
Promise ReachesThreeIn(int attacks) {
    return [=](T& t) {
        const T::Creep* creeps[] = {&t.Dummy(-6), &t.Dummy(0), &t.Dummy(6)};
        T::Tower& tower = t.Own();
        for (int i = 0; i < attacks; ++i) t.Attack(tower);
        for (const T::Creep* creep : creeps) EXPECT_FALSE(t.DamageTaken(*creep).empty());
    };
}
// With three attacks, a tower with one target must pick a new creep every time. A uniformly random
// choice would miss one of the three creeps in 25 attacks with a chance of about 0.01%.
const Promise Spreads = ReachesThreeIn(3), AimsAtRandom = ReachesThreeIn(25);

// ---------------------------------------------------------------- what a hit does

/// Expects nearby creeps to take `share` of the damage, by default the first special value.
Promise Splashes(std::optional<float> share = {}) {
    return [=](T& t) {
        // The first creep is both the foremost and the strongest, so towers with either aim hit it
        // directly. The near one stands half a node away from it, the far one three nodes.
        const T::Creep &first = t.Dummy(-4, 2 * T::tough), &near = t.Dummy(-2), &far = t.Dummy(8);
        t.Attack(t.Own());
        EXPECT_NEAR(t.DamageTaken(near).at(0) / t.DamageTaken(first).at(0), share.value_or(t.Share(1)), 0.02);
        EXPECT_TRUE(t.DamageTaken(far).empty());
    };
}

// The effect must still be active after the second that `Attack` waits for the shot. A special
// value of 30 gives a speed share of 0.7.
void Slows(T& t) {
    const T::Creep& creep = t.Dummy();
    t.Attack(t.Own());
    EXPECT_NEAR(t.SpeedShare(creep), 1 - t.Share(1), 1e-4);
}

/// Expects the effect to last for the seconds in the second special value.
void Lasts(T& t) {
    const T::Creep& creep = t.Dummy();
    T::Tower& tower = t.Wake(t.Own());
    // `Attack` would play on for a second and miss the start of the effect. The tower rests right
    // after its first attack, so that no second shot can renew the effect while it is being timed.
    t.Until([&] { return tower.attackCount > 0; });
    t.Rest(tower);
    t.Until([&] { return !creep.effects.allEffectList.empty(); });
    EXPECT_NEAR(t.Until([&] { return creep.effects.allEffectList.empty(); }), t.Shown(2), 0.05);
}

void Burns(T& t) {
    const T::Creep& creep = t.Dummy(0, 1e4f);
    t.Attack(t.Own());
    // The shot has landed by now, so the next second contains burning alone, and the first special
    // value is damage per second.
    const float before = creep.hp;
    t.Play(1);
    EXPECT_NEAR(before - creep.hp, t.Shown(1), 0.02 * t.Shown(1));
    const auto credited = TDCore::GameControl::Instance()->statistics.GetTowerPerformances(true);
    ASSERT_EQ(credited.size(), 1u);
    EXPECT_NEAR(credited.front().damage, 1e4f - creep.hp, 1) << "the results should include the hit and the burning";
}

/// Expects a row of creeps to take these shares of the damage that the first one takes.
void ExpectChain(T& t, std::vector<float> shares) {
    shares.push_back(0);
    std::vector<const T::Creep*> row;
    for (std::size_t i = 0; i < shares.size(); ++i) row.push_back(&t.Dummy(2.0f * static_cast<float>(i)));
    t.Attack(t.Own());
    for (std::size_t i = 0; i < shares.size(); ++i)
        EXPECT_NEAR(Sum(t.DamageTaken(*row[i])) / Sum(t.DamageTaken(*row[0])), shares[i], 0.02) << i;
}

/// Expects hits to vary by up to `spread` above and below the usual damage.
Promise Varies(float spread) {
    // For a spread of 0.9, the weakest of 300 hits should be near 0.1 times the usual damage and
    // the strongest near 1.9 times. `Own` rules out critical hits by chance, which would otherwise
    // raise the maximum.
    return [=](T& t) {
        const std::vector<float>& damageTaken = t.DamageTaken(t.Dummy());
        t.Attack(t.Hurry(t.Own()), 300);
        EXPECT_NEAR(Sum(damageTaken) / static_cast<float>(damageTaken.size()), t.Damage(), 0.1 * t.Damage());
        EXPECT_NEAR(std::ranges::min(damageTaken) / t.Damage(), 1 - spread, 0.1);
        EXPECT_NEAR(std::ranges::max(damageTaken) / t.Damage(), 1 + spread, 0.1);
    };
}

void EveryFourthIsCharged(T& t) {
    const std::vector<float>& damageTaken = t.DamageTaken(t.Dummy());
    t.Attack(t.Own(), 8);
    ASSERT_EQ(damageTaken.size(), 8u);
    // Indices 3 and 7 are the charged hits. The size check above makes sure that the eight attacks
    // left eight separate entries, or the indices would shift.
    for (std::size_t i = 0; i < damageTaken.size(); ++i)
        EXPECT_NEAR(damageTaken[i], i % 4 == 3 ? t.Shown(1) : t.Damage(), 0.6) << i;
}

// The card's tower must stand in the centre. It rests once the effect is there, so that the damage
// measured comes from the plain tower. `ExpectHits` looks at the oldest living creep, so `creep`
// has to be that one. A special value of 25 means 1.25 times the plain damage.
void MakesCreepsVulnerable(T& t, T::Creep& creep) {
    t.Until([&] { return !creep.effects.allEffectList.empty(); });
    t.Rest(*t.On(T::centre));
    t.ExpectHits(t.Plain(T::below), 1 + t.Share(1));
}

/// Expects the tower to alternate between `calm` seconds at its usual pace and a storm of faster attacks. The first
/// special value is the percentage by which the time between attacks shrinks, and the second is the storm's seconds.
Promise Storms(double calm, bool endsInTyphoon) {
    return [=](T& t) {
        const std::vector<float>& damageTaken = t.DamageTaken(t.Dummy());
        T::Tower& tower = t.Own();
        const float usual = t.Interval();
        // The tower stays at rest here: `GetCooldown` gives its current time between attacks, not
        // the time left until the next one. The 1% margin absorbs rounding.
        const auto rages = [&] { return tower.GetCooldown() < 0.99f * usual; };
        EXPECT_NEAR(t.Until(rages), calm, 0.1);
        EXPECT_NEAR(t.Until([&] { return !rages(); }), t.Shown(2), 0.1);
        // The first storm has just been timed to its end, so the pace is measured at the start of
        // the next one, before it can run out.
        t.Until(rages);
        t.ExpectPace(tower, 1 - t.Share(1));
        if (!endsInTyphoon) return;
        t.Until([&] { return tower.isSuperSaiyan2; });
        t.Attack(tower);
        // `Own` has turned critical hits by chance off, so this one must come from the typhoon.
        // The last entry belongs to the attack just made.
        EXPECT_GT(damageTaken.back(), 1.4f * t.Damage()) << "a critical hit";
    };
}

// ---------------------------------------------------------------- traps

/// Lets the tower lay one trap next to a creep, removes that creep and puts another one into the trap.
T::Creep& StepIntoTrap(T& t, T::Tower& tower) {
    // Dummies don't walk, so the bait is there to give the tower a target, and the second creep is
    // moved onto the trap by hand. The tower rests as soon as a trap exists, which keeps it from
    // laying another.
    T::Creep& bait = t.Dummy();
    const TrapObject* trap = nullptr;
    t.Wake(tower);
    t.Until([&] { return (trap = engine::SceneManager::FindFirst<TrapObject>()) != nullptr; });
    t.Rest(tower);
    t.Play(0.7);
    // With the bait gone, the new creep is the oldest living one, which `ExpectHits` relies on in
    // `MakesCreepsVulnerable`.
    bait.Destroyed(false);
    T::Creep& creep = t.Dummy();
    creep.Transform().SetPosition(trap->Transform().Position());
    return creep;
}

// Returns the first entry since the creep was placed, so a creep that was hurt before the call
// gives that older wound at once.
float FirstWound(T& t, const T::Creep& creep) {
    t.Until([&] { return !t.DamageTaken(creep).empty(); });
    return t.DamageTaken(creep).front();
}

} // namespace

std::vector<CardPromises> PromisesOfAttacks() {
    using enum TowerIDs::TowerID;
    // Each promise runs in a fresh trial, at three strengths. Expected values therefore come from
    // the window through `t`, and literals stand for what doesn't change with strength.
    return {
        {Flame0, {Shoots, Splashes()}},
        {Freeze1, {Shoots, Slows, Lasts, Spreads}},
        {Poison2, {Shoots, Burns, Lasts}},
        {Air3, {Shoots, AimsAt(Front)}},
        {Chance4, {Varies(0.9f)}},
        {Spark5,
         {Shoots,
          [](T& t) {
              // Each jump keeps 60% of the damage before it: 0.6 * 0.6 = 0.36. A fourth creep must
              // stay unhurt.
              ExpectChain(t, {1, 0.6f, 0.36f});
          }}},
        {Hold6,
         {Shoots,
          [](T& t) {
              T::Tower& tower = t.Own();
              int stunned = 0;
              // Every try gets a new creep, so a stun left from an earlier hit can't be counted
              // again. The first stunned creep also serves to time the stun.
              for (int i = 0; i < 200; ++i) {
                  T::Creep& creep = t.Dummy();
                  t.Wake(tower);
                  FirstWound(t, creep);
                  if (creep.IsStunned() && ++stunned == 1) {
                      EXPECT_NEAR(t.Until([&] { return !creep.IsStunned(); }), t.Shown(2), 0.05);
                  }
                  creep.Destroyed(false);
              }
              t.ExpectChance(stunned, 200, t.Share(1));
          }}},
        {Yin7,
         {Shoots, AimsAt(Strongest),
          [](T& t) {
              t.Dummy(0, T::tough, T::Boss);
              t.ExpectHits(t.Own(), 2);
          }}},
        {Reaper16,
         {[](T& t) { ExpectKills(t, t.Own(), t.Share(1)); },
          [](T& t) {
              const T::Creep &boss = t.Dummy(0, T::tough, T::Boss), &giant = t.Dummy(0, T::tough, T::Giant);
              T::Tower& tower = t.Own();
              // Even a certain instant kill must leave bosses and giants with an ordinary wound.
              // The bonus target lets one attack reach both, and the changes go to the stats entry
              // of the tower's current level.
              tower.statsList[t.level].instantKillChance = 1;
              tower.statsList[t.level].bonusTargets = 1;
              t.Attack(tower);
              for (const T::Creep* creep : {&boss, &giant}) EXPECT_NEAR(t.DamageTaken(*creep).at(0), t.Damage(), 0.6);
          }}},
        {Storm19, {Shoots, Slows, ReachesThreeIn(1)}},
        {RareFire20, {Shoots, Splashes()}},
        {RareIce21, {Shoots, Slows, Lasts}},
        {RareChance22,
         {Varies(0.8f),
          [](T& t) {
              t.Dummy();
              // Built directly instead of with `Own`, because `Put` sets the critical chance to -1
              // and there would be nothing to count.
              T::Tower& tower = t.Hurry(MatchDriver::Build(t.card, T::centre, t.level));
              int critical = 0;
              tower.OnShotFired.Subscribe(&tower, [&](AttackInfo& attack, Unit&) { critical += attack.critical; });
              t.Attack(tower, 500);
              t.ExpectChance(critical, 500, t.Share(1));
          }}},
        {Volcano28,
         {Shoots, Burns,
          [](T& t) {
              // The comma operator drops the first creep, which is the foremost and so the target,
              // and keeps the one a node to its right.
              const T::Creep& near = (t.Dummy(), t.Dummy(4));
              t.Attack(t.Own());
              // A single attack followed by a second of waiting can only leave so many entries if
              // the damage is repeated.
              EXPECT_GT(t.DamageTaken(near).size(), 10u) << "creeps nearby should keep burning, too";
          }}},
        {Tornado29, {Shoots, Storms(6, false)}},
        {Sparky31, {EveryFourthIsCharged}},
        {RareSparky32,
         {EveryFourthIsCharged,
          [](T& t) {
              const T::Creep& near = (t.Dummy(), t.Dummy(4));
              t.Attack(t.Own(), 8);
              // Of eight attacks, the fourth and the eighth are charged, and only these should
              // reach the neighbour.
              EXPECT_EQ(t.DamageTaken(near).size(), 2u);
          }}},
        {Snap35, {[](T& t) {
             const T::Creep* creeps[] = {&t.Dummy(0), &t.Dummy(1), &t.Dummy(2)};
             T::Tower& tower = t.Own();
             // Losing a tenth of a million hit points takes the snap; the plain hits are too small
             // to matter.
             const auto snapped = [&](const T::Creep* creep) { return creep->hp < 0.9f * T::tough; };
             t.Attack(tower);
             EXPECT_EQ(std::ranges::count_if(creeps, snapped), 2) << "half of three, rounded up";
             t.Attack(tower, 3);
             // With a share of 50%, one snap leaves 0.5 of the hit points and a second would leave
             // 0.25. The tolerance of 0.01 leaves room for 10,000 points of plain damage.
             EXPECT_NEAR(creeps[0]->hp / T::tough, 1 - t.Share(1), 0.01) << "it should work only once on each creep";
         }}},
        {Ak4739, {Shoots, ReachesThreeIn(1)}},
        {Sniper40,
         {AimsAt(Strongest),
          [](T& t) {
              T::Creep& creep = t.Dummy();
              T::Tower& tower = t.Own(T::corner);
              // Distances are set relative to the tower. Far away, the special value is the whole
              // factor, not an addition: 250 would mean 2.5 times the damage. Up close, the factor
              // is a fixed 0.8.
              creep.Transform().SetPosition(tower.GetPos() + glm::vec3(6.5f, 0, 0));
              t.ExpectHits(tower, t.Share(1));
              creep.Transform().SetPosition(tower.GetPos() + glm::vec3(1, 0, 0));
              t.ExpectHits(tower, 0.8f);
          }}},
        {Virus41,
         {Shoots,
          [](T& t) {
              // Long after infecting a creep, the tower still prefers others. If all are infected, it attacks any.
              const T::Creep &first = t.Dummy(-6), &second = t.Dummy(6);
              T::Tower& tower = t.Own();
              t.Attack(tower);
              // The foremost creep gets the first shot, the other one the second. With both
              // infected, the third goes to the foremost again. The exact counts also mean that
              // the infection itself causes no damage while its carrier lives.
              t.Play(20);
              t.Attack(tower);
              EXPECT_EQ(Count(t.DamageTaken(second)), 1);
              t.Attack(tower);
              EXPECT_EQ(Count(t.DamageTaken(first)), 2);
          },
          [](T& t) {
              T::Creep &infected = t.Dummy(), &near = t.Dummy(1);
              t.Attack(t.Own());
              // The infection spreads its damage when the carrier dies, so the neighbour's first
              // wound must be the special value and not part of the shot.
              infected.Destroyed(true);
              EXPECT_NEAR(FirstWound(t, near), t.Shown(1), 0.6);
          }}},
        {Beam42, {Shoots, AimsAt(Strongest)}},
        {Gravity43, {Shoots, Slows, Splashes(0.6f)}},
        {Conductor44,
         {Shoots,
          [](T& t) {
              // The parentheses matter: they give a count and a value, whereas braces would list
              // two elements. With 4 targets and 50%, the shares are 1, 0.5, 0.5, 0.5, and
              // `ExpectChain` adds a fifth creep that gets nothing. The count must be at least 1
              // for `front`.
              std::vector shares(static_cast<std::size_t>(t.Shown(2)), t.Share(1));
              shares.front() = 1;
              ExpectChain(t, shares);
          }}},
        {Hurricane45, {Shoots, Storms(6, true)}},
        {Claymore46,
         {[](T& t) {
              T::Tower& tower = t.Own();
              // Setting the percentage to 0 or 100 takes the chance out of these two promises; the
              // third one measures it.
              tower.altVersionPercent = 0;
              EXPECT_NEAR(FirstWound(t, StepIntoTrap(t, tower)), t.Damage(), 0.6);
          },
          [](T& t) {
              T::Tower& tower = t.Own();
              tower.altVersionPercent = 100;
              EXPECT_NEAR(FirstWound(t, StepIntoTrap(t, tower)), 2 * t.Damage(), 1.2);
          },
          [](T& t) {
              int nuclear = 0;
              // The tower is removed after every try so that the node is free for the next one.
              // The version is read after a short wait, since it isn't taken from the tower at the
              // moment of building.
              for (int i = 0; i < 200; ++i, t.Remove(T::centre)) {
                  const T::Tower& tower = t.Own();
                  t.Play(0.02);
                  nuclear += tower.isAltVersion;
              }
              t.ExpectChance(nuclear, 200, t.Share(1));
          }}},
        {Missile47, {Shoots, AimsAt(Strongest), Splashes()}},
        {Orbit48, {[](T& t) {
             const T::Creep& creep = t.Dummy();
             // The tower is never woken, so the wound comes from its circling objects and not from
             // a shot. They must disappear together with the tower, without another frame.
             t.Own(T::above);
             EXPECT_NEAR(FirstWound(t, creep), t.Shown(1), 0.6);
             EXPECT_EQ(engine::SceneManager::FindAll<TrapObject>().size(), t.Shown(2));
             t.Remove(T::above);
             EXPECT_EQ(engine::SceneManager::FindFirst<TrapObject>(), nullptr);
         }}},
        {Misfire49, {Shoots, AimsAtRandom}},
        {Molotov50, {[](T& t) {
             const std::vector<float>& damageTaken = t.DamageTaken(t.Dummy());
             T::Tower& tower = t.Hurry(t.Own());
             t.Play(10);
             // The tower runs out of ammunition within the 10 s, so the number of hits is exact.
             // The last one does 70% of the first one's damage. After the refill, the same number
             // must follow once more.
             ASSERT_EQ(damageTaken.size(), t.Shown(1));
             EXPECT_NEAR(damageTaken.front(), t.Damage(), 0.05 * t.Damage());
             EXPECT_NEAR(damageTaken.back(), 0.7 * damageTaken.front(), 0.05 * damageTaken.front());
             ASSERT_TRUE(TowerManager::CanAmmoRefill(tower, t.Put(Flame0, T::corner, 0)));
             TowerManager::RefillTowerAmmo(tower);
             t.Play(10);
             EXPECT_EQ(damageTaken.size(), 2 * t.Shown(1));
         }}},
        {Halt51, {[](T& t) {
             const T::Creep& creep = StepIntoTrap(t, t.Own());
             // The stun has to begin before its end can be timed; otherwise the second wait would
             // return 0 at once.
             t.Until([&] { return creep.IsStunned(); });
             EXPECT_NEAR(t.Until([&] { return !creep.IsStunned(); }), t.Shown(1), 0.05);
         }}},
        {Quicksand52,
         {[](T& t) {
              const T::Creep& creep = StepIntoTrap(t, t.Own());
              t.Until([&] { return t.SpeedShare(creep) < 1; });
              EXPECT_NEAR(t.SpeedShare(creep), 1 - t.Share(1), 1e-4);
          },
          [](T& t) {
              t.Dummy();
              t.Wake(t.Own());
              const auto pits = [] { return engine::SceneManager::FindAll<TrapObject>(); };
              t.Until([&] { return !pits().empty(); });
              const TrapObject* first = pits().front();
              // Comparing with the first pit, rather than counting, also works if that pit has
              // vanished by the time the next one appears.
              const auto isNew = [&](const TrapObject* pit) { return pit != first; };
              EXPECT_NEAR(t.Until([&] { return std::ranges::any_of(pits(), isNew); }), t.Shown(2), 0.15);
          }}},
        {Barbed53, {[](T& t) { EXPECT_NEAR(FirstWound(t, StepIntoTrap(t, t.Own())), t.Damage(), 0.6); }}},
        {Ninja56,
         {Shoots, AimsAt(Weakest),
          [](T& t) {
              const T::Creep &weakest = t.Dummy(0, 1e5f), &other = t.Dummy(4);
              t.Attack(t.Hurry(t.Own()), 400);
              // The tries are the hits on the weakest creep, and each of them may also wound the
              // other one.
              t.ExpectChance(Count(t.DamageTaken(other)), Count(t.DamageTaken(weakest)), t.Share(1));
          }}},
        {Tide57, {[](T& t) {
             const T::Creep &own = t.Dummy(), &rivals = t.Dummy(0, T::tough, T::Common, false);
             t.Attack(t.Own());
             // The rivals' creeps speed up by the share once per star: at level 2 with 10%, their
             // speed is 1 + 0.1 * 3 = 1.3 times the usual.
             EXPECT_NEAR(t.SpeedShare(rivals), 1 + t.Share(1) * static_cast<float>(t.level + 1), 1e-4);
             EXPECT_EQ(t.SpeedShare(own), 1);
         }}},
        {Amp66, {[](T& t) {
             T::Tower& tower = t.Own();
             for (int i = 0; i < 7; ++i) t.Dummy(static_cast<float>(i));
             // Every creep in the audience adds the share: with 5%, seven make a factor of 1.35.
             // The eighth starts the solo, which multiplies by 1.6, giving 1.6 * 1.4 = 2.24.
             t.ExpectHits(tower, 1 + 7 * t.Share(1));
             const T::Creep& eighth = t.Dummy(2);
             t.ExpectHits(tower, 1.6f * (1 + 8 * t.Share(1)));
             EXPECT_FALSE(t.DamageTaken(eighth).empty()) << "its solo should hit the creeps around, too";
             // The current solo began some time ago, so it has to end first. The next one is then
             // timed from its start.
             t.Until([&] { return !tower.showUniqueShootObject; });
             t.ExpectHits(tower, 1 + 8 * t.Share(1));
             t.Until([&] { return tower.showUniqueShootObject; });
             EXPECT_NEAR(t.Until([&] { return !tower.showUniqueShootObject; }), t.Shown(2), 0.05);
         }}},
        {BossSlayer69,
         {Shoots,
          [](T& t) {
              t.Dummy(0, T::tough, T::Boss);
              // Here the window shows the factor itself and not a percentage, hence `Shown`
              // instead of `Share`.
              t.ExpectHits(t.Own(), t.Shown(1));
          }}},
        {Sword70,
         {[](T& t) {
              const std::vector<float>& damageTaken = t.DamageTaken(t.Dummy());
              T::Tower& tower = t.Own();
              tower.altVersionPercent = 0;
              t.Attack(t.Hurry(tower), 400);
              // What exceeds 400 plain hits is sword damage. With hits of 20 and swords of 100, a
              // total of 14,000 means (14,000 - 8,000) / 100 = 60 swords. The plain damage is
              // rounded first, because an error of 0.4 for each hit would add up to 160.
              const auto swords = std::lround((Sum(damageTaken) - 400 * std::round(t.Damage())) / t.Shown(2));
              t.ExpectChance(static_cast<int>(swords), 400, t.Share(1));
          },
          [](T& t) {
              const T::Creep* creeps[] = {&t.Dummy(-6), &t.Dummy(0), &t.Dummy(6)};
              // The tower stays at rest, so all damage comes from swords. They may fall on any of
              // the creeps, which is why the losses are added up.
              t.Own().altVersionPercent = 100;
              t.Play(7);
              float lost = 0;
              for (const T::Creep* creep : creeps) lost += Sum(t.DamageTaken(*creep));
              EXPECT_NEAR(lost, t.Shown(2) * static_cast<float>(t.level + 1), 1.2)
                  << "one sword for each star, without a shot";
          }}},
        {SuperCrit71, {[](T& t) {
             T::Tower& tower = t.Own();
             // Chance is ruled out, so the doubled damage must come from the card itself. A damage
             // of 30 and a special value of 1.5 give 2 * 30 + 150 = 210.
             t.ExpectHits(tower, 2, 100 * t.Shown(1));
         }}},
        {Bully76,
         {Shoots, AimsAt(Weakest),
          [](T& t) {
              T::Creep& creep = t.Dummy();
              T::Tower& tower = t.Own();
              // The first hit must end half a hit above the threshold and the second half a hit
              // below. With 10% and a damage of 40, the creep goes from 100,060 to 100,020 and
              // then to 99,980, which is under 100,000. The direct change also enters
              // `DamageTaken` as a loss, so that list is of no use here.
              creep.hp = T::tough * t.Share(1) + 1.5f * t.Damage();
              t.Attack(tower);
              EXPECT_FALSE(creep.IsDestroyed());
              t.Attack(tower);
              EXPECT_TRUE(creep.IsDestroyed());
          }}},
        {Sigil78, {[](T& t) { MakesCreepsVulnerable(t, StepIntoTrap(t, t.Own())); }}},
        {Rewind80, {[](T& t) {
             t.Hurry(t.Own());
             int rewound = 0, hits = 0;
             while (static_cast<float>(hits) * t.Share(1) < 25) {
                 T::Creep& creep = t.Dummy();
                 // The creep can't walk, so being near the spawn point means that it was sent
                 // back. It is then removed, and counts once.
                 t.Until([&] { return glm::distance(creep.GetPos(), creep.path->GetSpawnPoint()) < 0.5f; }, 300);
                 hits += Count(t.DamageTaken(creep));
                 ++rewound;
                 creep.Destroyed(false);
             }
             t.ExpectChance(rewound, hits, t.Share(1));
         }}},
        {Pinata83,
         {Shoots,
          [](T& t) {
              T::Creep& creep = t.Dummy();
              const int before = t.Hammers(), gift = static_cast<int>(t.Shown(1));
              t.Wake(t.Own());
              // The first gift comes with the hit, the second after the interval in the window.
              // The tower stays awake, so its further hits must not add hammers. Once the creep is
              // gone, two more intervals must bring nothing.
              t.Until([&] { return t.Hammers() == before + gift; });
              EXPECT_NEAR(t.Until([&] { return t.Hammers() == before + 2 * gift; }), t.Shown(2), 0.05);
              creep.Destroyed(false);
              t.Play(2 * t.Shown(2));
              EXPECT_EQ(t.Hammers(), before + 2 * gift);
          }}},
        {TriMissile84,
         {Shoots,
          [](T& t) {
              // The first creep has the fewest hit points, so it can only be chosen for being in
              // front. The other two missiles go to the two strongest, which leaves out `weak`.
              const T::Creep &first = t.Dummy(-9, 1e5f), &weak = t.Dummy(-3, 2e5f), &strong = t.Dummy(3),
                             &stronger = t.Dummy(9, 2e6f);
              t.Attack(t.Own());
              for (const T::Creep* creep : {&first, &strong, &stronger}) EXPECT_EQ(t.DamageTaken(*creep).size(), 1u);
              EXPECT_TRUE(t.DamageTaken(weak).empty());
          }}},
        {WildHurricane87, {Shoots, AimsAtRandom, Storms(5, true)}},
        {Bruiser88,
         {Shoots,
          [](T& t) {
              T::Tower& tower = t.Own();
              t.Dummy(0);
              t.Dummy(1);
              // Two creeps aren't enough, however long they stay. With a third, the anger still
              // comes by chance, hence the long limit below.
              t.Play(60);
              EXPECT_EQ(tower.effects.allEffectList.size(), 0u);
              t.Dummy(2);
              t.Until([&] { return tower.showUniqueShootObject; }, 600);
              t.ExpectHits(tower, 1.8f);
              t.ExpectPace(tower, 0.6f);
          },
          [](T& t) {
              for (const float place : {0.0f, 1.0f, 2.0f}) t.Dummy(place);
              int angry = 0;
              // The chance is drawn soon after a tower is placed, so each try needs a new tower on
              // the emptied node.
              for (int i = 0; i < 100; ++i, t.Remove(T::centre)) {
                  const T::Tower& tower = t.Own();
                  t.Play(0.04);
                  angry += tower.showUniqueShootObject;
              }
              t.ExpectChance(angry, 100, t.Share(1));
          }}},
        {Snowball94, {[](T& t) {
             T::Tower& tower = t.Own();
             for (int kills = 0; kills < 20; ++kills) {
                 // A creep with one hit point dies from any hit, so 20 attacks make 20 kills.
                 // `ExpectHits` then finds no living creep and places a tough one. With 2% for
                 // each kill, the factor is 1.4.
                 t.Dummy(1, 1);
                 t.Attack(tower);
             }
             t.ExpectHits(tower, 1 + 20 * t.Share(1));
         }}},
        {Curse96,
         {Lasts, Spreads,
          [](T& t) {
              // The tower has to be awake, because the helper waits for the effect without waking
              // anything, and puts the tower to rest afterwards.
              t.Wake(t.Own());
              MakesCreepsVulnerable(t, t.Dummy());
          }}},
    };
}
