#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/signs/MiscEffect.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/LevelPerk.h"
#include "game/battle/screens/building/HandBuilding.h"
#include "game/battle/units/attack/UnitLevel.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/units/shots/ShootObject.h"
#include "game/battle/waves/Path.h"
#include "tests/battle/screens/VisibleMatch.h"
#include "tests/battle/waves/Waves.h"
#include "tests/multiplayer/Device.h"

#include <gtest/gtest.h>

using namespace TDCore;
using namespace TowerIDs;

namespace {

bool ShowsPart(const UnitTower& tower, std::string_view part) {
    const engine::SceneObject* found = tower.object->FindDeep(part);
    return found != nullptr && found->IsActive();
}

MatchDescription DuelWithSkill(int card) {
    MatchDescription duel = MatchDriver::Duel();
    duel.player.deck.back() = {.id = card, .skill = LevelPerk_DB::GetListForTower(card).at(0)->StaticPerkId};
    return duel;
}

} // namespace

TEST(TowerLooks, LastingEffectShowsItsIcon) {
    VisibleMatch match(VisibleMatch::Waves::Come);
    match.PlayIntro();
    UnitTower& tower = match.Build(Flame0, 7);
    for (const int id : {116, 147, 150, 151, 152, 153, 154, 158, 204, 206}) {
        const EffectPtr effect = Effect_DB::GetPrefab(id);
        SCOPED_TRACE(effect->name);
        tower.ApplyEffect(effect);
        ASSERT_TRUE(ShowsPart(tower, "Icon"));
        EXPECT_TRUE(tower.object->FindDeep("Icon")->GetComponent<engine::SpriteRenderer>()->picture == effect->icon);
        tower.effects.ClearAllEffect();
        EXPECT_FALSE(ShowsPart(tower, "Icon"));
    }
}

TEST(TowerLooks, SignsFollowTowerState) {
    VisibleMatch match;
    match.Start(DuelWithSkill(Moonlight61), MatchDriver::Visible::Yes);
    match.PlayIntro();
    const UnitTower& moon = match.Build(Moonlight61, 0);
    const UnitTower& inspire = match.Build(Inspire99, 14);
    match.game.PlayFrames(3);
    EXPECT_FALSE(ShowsPart(moon, "SkillAura"));
    EXPECT_FALSE(ShowsPart(moon, "Buffed"));
    EXPECT_EQ(ShowsPart(inspire, "Raises"), inspire.scripts.sign.badge == TowerSign::Badge::Plus);
    EXPECT_NE(ShowsPart(inspire, "Raises"), ShowsPart(inspire, "Lowers"));

    UnitLevel::Instance()->mods.damageLevelBuffs = {1.2f, 1.2f};
    EXPECT_TRUE(ShowsPart(match.Build(Moonlight61, 1), "Buffed"));
    match.game.PlayFrames(3);
    EXPECT_TRUE(ShowsPart(moon, "SkillAura")) << "with the skill, two towers should count as three";
}

TEST(TowerLooks, BallistaFacesTargetAndShowsSkill) {
    VisibleMatch match;
    match.Start(DuelWithSkill(69), MatchDriver::Visible::Yes);
    const UnitTower& ballista = match.Build(69, 12);
    const auto aimsAt = [&](const glm::vec3& point) {
        const engine::Transform& turret = ballista.object->FindDeep("Turret")->transform;
        const glm::vec3 aim = turret.ToWorld({0, 1, 0}) - turret.ToWorld(glm::vec3(0));
        return glm::dot(glm::normalize(aim), glm::normalize(point - ballista.GetPos())) > 0.95f;
    };
    const auto looksLike = [&](std::string_view picture) {
        return ballista.object->FindDeep("Turret")->GetComponent<engine::SpriteRenderer>()->picture.Name() ==
               fmt::format("Pictures/Ballista/{}", picture);
    };
    match.PlayIntro();
    EXPECT_TRUE(aimsAt(Path::OfSide(true)->GetSpawnPoint()));
    EXPECT_TRUE(looksLike("Turret"));

    UnitCreep& boss =
        *Waves::Manager().factory.Spawn(*UnitCreep::FindTemplate("Boss_Boar"), {.hp = 1e7}, 0, *Path::OfSide(true));
    match.game.WaitUntil([&] { return ballista.attackTarget.Get() == &boss; }, 60);
    match.game.Wait(3);
    EXPECT_TRUE(aimsAt(boss.GetPos()));
    EXPECT_TRUE(looksLike("TurretBoss"));
    const ShootObject* plain = ballista.uniqueShootObject.Get();
    for (const int node : {0, 1}) match.Build(69, node);
    match.game.WaitUntil([&] { return boss.GetPos().x > 1; }, 60);
    EXPECT_TRUE(aimsAt(boss.GetPos()));
    EXPECT_TRUE(looksLike("TurretSkill"));
    if (const char* file = std::getenv("KORVANE_PICTURE")) match.game.SavePicture(file);
    EXPECT_NE(ballista.uniqueShootObject.Get(), plain);
}

TEST(TowerLooks, NonShootingTowersHaveSpecialEffects) {
    VisibleMatch match;
    UnitTower& tower = match.Build(Morning8, 7);
    tower.uniqueShootEffectObj = TemplateOf<ShootObject>("Coins");
    const auto coinsShown = [] {
        return std::ranges::count_if(engine::SceneManager::FindAll<ShootObject>(),
                                     [](const ShootObject* shot) { return shot->object->name.starts_with("Coins"); });
    };
    FireMiscEffect(tower);
    EXPECT_EQ(coinsShown(), 0);
    tower.showUniqueShootObject = true;
    FireMiscEffect(tower);
    EXPECT_EQ(coinsShown(), 1);
    tower.shootEffectObj = {};
    FireTimedEffect(tower);
    EXPECT_EQ(coinsShown(), 2);
}

TEST(TowerLooks, GuestBuildsByHandIfMasterAllows) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch();
        device.game.Wait(3);
        const bool guests = !device.isHost;
        const auto tapNode = [&](int node) {
            device.game.Tap(device.game.WorldToScreen(TowerManager::GetNodePosition(true, node)));
            device.game.Wait(0.5);
            device.game.Tap("PieButton");
            device.game.Wait(1);
        };
        // The guest's own setting isn't enough.
        for (const bool master : {false, true}) {
            HandBuilding::Instance()->SetUsePieMenuForBuild(master || guests);
            device.game.Wait(1);
            device.WaitForOther();
            if (guests) tapNode(3);
            device.game.Wait(1);
            device.WaitForOther();
            EXPECT_EQ(TowerManager::GetTowerOnNode(guests, 3) != nullptr, master);
            EXPECT_EQ(TowerManager::GetTowerPrice(guests), master ? TowerManager::pricePerPurchase : 0);
        }
        device.ExpectEqualMatches();
    });
}

TEST(TowerLooks, GuestSeesMergesSellsAndUpgrades) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch();
        const bool guests = !device.isHost;
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        if (device.isHost) {
            const auto& towers = Tower_DB::GetList();
            const int forge = (*std::ranges::find(towers, MergeEffect::Smelt, [](const auto& tower) {
                                  return tower->mergeEffect;
                              }))->PlayerInfoStaticId;
            for (int node = 0; const int card : {0, 0, forge, 1, 2, 3}) MatchDriver::Build(card, node++, 0, guests);
        }
        device.game.WaitUntil(GameControl::HasGameStarted, 30);

        int highestMerged = -1, hammerBlows = 0;
        GameControl* listener = GameControl::Instance().Get();
        onMergeTowerE.Subscribe(listener,
                                [&](UnitTower& tower) { highestMerged = std::max(highestMerged, tower.level); });
        MatchDriver::TowerOn(2, guests).IconAnimationTrigger.Subscribe(
            listener, [&](const std::string& trigger) { hammerBlows += trigger == "HAMMER"; });
        device.WaitForOther();
        if (!device.isHost) {
            TowerManager::MergeTower(MatchDriver::TowerOn(0), MatchDriver::TowerOn(1));
            TowerManager::MergeTower(MatchDriver::TowerOn(2), MatchDriver::TowerOn(3));
            MatchDriver::TowerOn(4).construction.Sell();
            EXPECT_TRUE(MatchDriver::TowerOn(5).construction.Upgrade(0));
        }
        device.game.Wait(4);
        EXPECT_EQ(highestMerged, 1);
        EXPECT_EQ(hammerBlows, 1);
        EXPECT_EQ(TowerManager::GetTowerOnNode(guests, 4), nullptr);
        EXPECT_EQ(MatchDriver::TowerOn(5, guests).level, 1);
        device.ExpectEqualMatches();
        onMergeTowerE.Unsubscribe(listener);
    });
}
