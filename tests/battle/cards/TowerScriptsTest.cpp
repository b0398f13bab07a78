// Further rules of cards, such as skills, co-op, state that a rebuilt tower keeps, and signs on the board.

#include "game/battle/board/TowerChanges.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/cards/inventory/Inventory.h"
#include "tests/battle/cards/CardTrial.h"

using namespace TDCore;
using namespace TowerIDs;
using T = CardTrial;
using State = TowerSign::State;

namespace {

// Takes the first skill listed for the card. If the list is empty, at(0) throws, so a test can't
// go on without the skill by mistake.
T WithSkill(MatchDriver& match, int card) {
    return T(match, card, {.skill = LevelPerk_DB::GetListForTower(card, true).at(0)->StaticPerkId});
}

TEST(TowerScripts, SkillsChangeThresholds) {
    // One row builds `count` towers of the same card and level on both sides; `withSkill` is the
    // state expected on the player's side and `without` the one on the opponent's.
    struct Case {
        int card, level, count;
        State withSkill, without;
    };
    // The rows pin down where the skill moves a threshold. Two Nova23 are lit with it and plain
    // without, while seven are plain with it and lit without. BossSlayer69 has a row on each side
    // of its limit: three are lit with the skill, two are not.
    const Case cases[] = {
        {Nova23, 0, 2, State::Lit, State::Plain},       {Nova23, 0, 7, State::Plain, State::Lit},
        {Moonlight61, 0, 2, State::Lit, State::Plain},  {Starscale68, 4, 3, State::Lit, State::Asleep},
        {BossSlayer69, 0, 3, State::Lit, State::Plain}, {BossSlayer69, 0, 2, State::Plain, State::Plain},
    };
    MatchDriver match;
    for (const Case& each : cases) {
        T t = WithSkill(match, each.card);
        // Both sides get the same towers, so a difference between their signs can come only from
        // the skill.
        for (const bool isPlayer : {true, false})
            for (int node = 0; node < each.count; ++node) t.Put(each.card, node, each.level, isPlayer);
        t.Play(0.1);
        EXPECT_EQ(t.On(0)->scripts.sign.state, each.withSkill) << each.count << " of card " << each.card;
        EXPECT_EQ(t.On(0, false)->scripts.sign.state, each.without) << "the opponent has no skill";
    }
}

TEST(TowerScripts, SkillsChangeClaymoresAndDelayedTowers) {
    MatchDriver match;
    T claymores = WithSkill(match, Claymore46);
    claymores.Own().altVersionPercent = 0;
    claymores.Play(0.1);
    EXPECT_EQ(T::On(T::centre)->scripts.sign.badge, TowerSign::Badge::Nuclear);

    T t = WithSkill(match, Delayed38);
    // These are Refs because the rival tower is expected to be gone after the effect, and the
    // checks below ask each Ref whether its tower still exists.
    const engine::Ref<T::Tower> steady = &t.Own(), rivals = &t.Put(Delayed38, T::centre, 0, false);
    for (const auto& tower : {steady, rivals}) tower->ApplyEffect(Effect_DB::GetPrefab("Transform"));
    t.Play(1);
    EXPECT_TRUE(steady);
    EXPECT_FALSE(rivals);
}

TEST(TowerScripts, UpgradesReachActiveBuffs) {
    MatchDriver match;
    T t(match, Dojo77, {});
    const T::Tower& trained = t.Plain(T::above);
    t.Own();
    t.Own(T::above + 1); // adds nothing, as it has the same level
    t.Play(0.1);
    // The extra damage as a share of the level's own value: a minimum of 11 where the level has 10
    // gives 0.1.
    const auto bonus = [&] { return trained.GetDamageMin() / trained.Level().damageMin - 1; };
    EXPECT_NEAR(bonus(), t.Share(1), 1e-4);
    TowerUpgrades::Repeat(true, 0);
    // With the first Dojo77 gone, the bonus has to come from the second one. It must already
    // include the upgrade, so it has to exceed the plain share by more than half a percentage
    // point.
    t.Remove(T::centre);
    t.Play(0.02);
    EXPECT_GT(bonus(), t.Share(1) + 0.005);
}

TEST(TowerScripts, RebuiltTowerKeepsItsState) {
    MatchDriver match;
    // Builds a tower, lets it run for some seconds and demotes it. The demotion puts another tower
    // on the node, so the result is looked up again by node instead of through `old`; 0.04 seconds
    // are two steps of the fight.
    const auto demoteAfter = [](T& t, double seconds) -> T::Tower& {
        T::Tower& old = t.Own();
        t.Play(seconds);
        TowerChanges::Demote(old);
        t.Play(0.04);
        return *t.On(T::centre);
    };
    T hurricane(match, Hurricane45, {1});
    const T::Tower& storming = demoteAfter(hurricane, 8);
    EXPECT_TRUE(storming.isSuperSaiyan);
    EXPECT_LT(storming.GetCooldown(), storming.Level().cooldown);
    // The second stage is due after 10 seconds. Eight passed before the rebuild, so about two must
    // remain; a timer that began anew would take far longer than the tolerance of 0.1 allows.
    EXPECT_NEAR(hurricane.Until([&] { return storming.isSuperSaiyan2; }), 2, 0.1);

    T delayed(match, Delayed38, {1});
    const T::Tower& waiting = demoteAfter(delayed, 10);
    // The wait is Shown(2) seconds in all, and the 10 spent before the demotion have to count
    // towards it.
    EXPECT_NEAR(delayed.Until([&] { return waiting.showUniqueShootObject; }), delayed.Shown(2) - 10, 0.1);

    T amp(match, Amp66, {1});
    for (int i = 0; i < 8; ++i) amp.Dummy();
    const T::Tower& raging = demoteAfter(amp, 2);
    EXPECT_GT(raging.GetDamageMin(), raging.Level().damageMin);
    // The raised damage ends when it equals the level's value again. Two seconds of its time were
    // used up by the old tower, so the new one may keep it only for the rest.
    EXPECT_NEAR(amp.Until([&] { return raging.GetDamageMin() == raging.Level().damageMin; }), amp.Shown(2) - 2, 0.1);
}

TEST(TowerScripts, HelpPartnerInCoop) {
    MatchDriver match;
    for (const int card : {Swamp73, Time93}) {
        T t(match, card, {}, MatchType::Coop);
        t.Dummy();
        t.Own();
        const T::Tower& partners = t.Plain(T::centre, false);
        // The wait is itself the check: the partner's tower has to become faster than its level
        // alone makes it, with 10 as the limit.
        t.Until([&] { return partners.GetCooldown() < partners.Level().cooldown; }, 10);
    }
    T t(match, Tide57, {6}, MatchType::Coop);
    const T::Creep& creep = t.Dummy();
    T::Tower& tide = t.Own(0);
    t.Attack(tide);
    // With 6 in the options above, a single tower slows the creep by seven shares.
    EXPECT_NEAR(t.SpeedShare(creep), 1 - 7 * t.Share(1), 1e-4);
    // Nine more towers make ten, enough to reach the limit, so the speed stops at half instead of
    // falling further.
    for (int node = 1; node < 10; ++node) t.Own(node);
    t.Attack(tide);
    EXPECT_NEAR(t.SpeedShare(creep), 0.5, 1e-4) << "the limit for any number of towers";
}

TEST(TowerScripts, PoisonCountsForItsSide) {
    MatchDriver match;
    T t(match, Poison2, {}, MatchType::Coop);
    // The creep belongs to the partner's side, while the poison comes from the player's tower. The
    // damage must be credited to the side of the tower, not to that of the creep.
    T::Creep& partners = t.Dummy(0, T::tough, T::Common, false);
    // Applies the tower's hit effects directly, so the test doesn't depend on the tower shooting
    // at this creep.
    for (const EffectPtr& poison : t.Own().GetEffectOnHit()) partners.ApplyEffect(poison);
    t.Play(1);
    const MatchStatistics& told = GameControl::Instance()->statistics;
    EXPECT_EQ(told.CardsOf(true), std::vector<int>{Poison2});
    EXPECT_EQ(told.CardsOf(false), std::vector<int>());
}

TEST(TowerScripts, LoneCultistPointsAtFreeNodes) {
    MatchDriver match;
    T t(match, Cultist63, {});
    const T::Tower& cultist = t.Own(T::corner);
    t.Play(0.1);
    // `wishes` holds one bit per node that the sign points at. A corner has two neighbours, node 1
    // beside it and node 5 in the next row, so two bits are set; once both nodes are taken, the
    // mask must be empty.
    EXPECT_EQ(std::popcount(cultist.scripts.sign.wishes), 2);
    for (const int node : {1, 5}) t.Plain(node);
    t.Play(0.1);
    EXPECT_EQ(cultist.scripts.sign.wishes, 0u);
}

TEST(TowerScripts, BruiserRagesDuringBossWave) {
    MatchDriver match;
    T t(match, Bruiser88, {});
    const T::Tower& tower = t.Own();
    // The index has to be set first, because CurrentWave() is used right after it to mark the
    // wave.
    SpawnManager::Instance()->currentWaveIdx = 0;
    SpawnManager::Instance()->CurrentWave()->isBossWave = true;
    // The rage has to be on after five times Shown(2), and to end within two steps once the wave
    // no longer counts as a boss wave.
    t.Play(5 * t.Shown(2));
    EXPECT_GT(tower.GetDamageMin(), tower.Level().damageMin);
    SpawnManager::Instance()->CurrentWave()->isBossWave = false;
    t.Play(0.04);
    EXPECT_EQ(tower.GetDamageMin(), tower.Level().damageMin);
}

TEST(TowerScripts, SignsFollowLiftedTower) {
    MatchDriver match;
    Inventory::Instance()->ReloadInventory(); // towers have the colours of their cards
    match.Start(MatchDriver::Duel(), MatchDriver::Visible::Yes);
    match.PlayIntro();
    const int own[] = {Machine12, Machine12,   Dojo77,  Yang14, Inspire99, Morning8, Odds26, Tesla91,
                       Yang14,    Starscale68, Storm19, Hive24, Tornado29, Yang14,   Orbit48};
    const int rivals[] = {Loner67,     Cultist63, Nuke54,   Claymore46, Star97, Cultist63, Cultist63, Cultist63,
                          Moonlight61, Tide57,    Sprout17, Cultist63,  Spy27,  Leyline85, Amp66};
    for (int node = 0; node < 15; ++node) {
        match.Build(own[node], node);
        match.Build(rivals[node], node, 0, false);
    }
    match.game.Wait(7);
    // A part can exist and be active while its first component is switched off, so all three
    // conditions are needed to call it shown.
    const auto shows = [](const engine::SceneObject& tower, const char* part) {
        const engine::SceneObject* found = tower.FindDeep(part);
        return found != nullptr && found->IsActive() && found->Components().front()->IsEnabled();
    };
    EXPECT_TRUE(shows(*T::On(6)->object, "Rays")) << "one is an odd number";
    EXPECT_TRUE(shows(*T::On(11)->object, "Counter"));
    EXPECT_FALSE(shows(*T::On(11)->object, "Rays"));
    // Pictures are saved only if the variable names a folder; otherwise the loop ends at once and
    // costs no time.
    const char* folder = std::getenv("KORVANE_PICTURES");
    for (int i = 0; folder != nullptr && i < 6; ++i, match.game.Wait(0.26))
        match.game.SavePicture(std::filesystem::path(folder) / fmt::format("signs{}.png", i));

    // Presses on the Inspire99 at node 4 and moves over node 2 without letting go, so that the
    // lifted copy is still there to be examined.
    match.game.Press(match.PositionOfNode(4));
    match.game.Move(match.PositionOfNode(2));
    match.game.PlayFrames(2);
    const auto towers = engine::SceneManager::FindAll<UnitTower>();
    const auto lifted = std::ranges::find_if(towers, &UnitTower::IsPreview);
    ASSERT_NE(lifted, towers.end());
    EXPECT_TRUE(shows(*(*lifted)->object, "Badge")) << "players need the plus or minus to decide where to drop it";
}

} // namespace
