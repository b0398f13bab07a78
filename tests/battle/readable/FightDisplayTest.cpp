#include "engine/animation/Animator.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/window/Window.h"
#include "engine/world/SpriteRenderer.h"
#include "engine/world/WorldText.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/looks/numbers/NumberBox.h"
#include "game/battle/looks/units/UnitFrame.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/LivesAtStake.h"
#include "tests/battle/screens/VisibleMatch.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

UnitCreep& SpawnOnRoad(const std::string& kind, float hp, bool isPlayer = true) {
    return *Waves::Manager().factory.Spawn(*UnitCreep::FindTemplate(kind), {.hp = hp}, 0, *Path::OfSide(isPlayer));
}

/// Returns the boxes of all visible texts whose objects have `pool` in their path.
std::vector<NumberBox> NumbersOf(std::string_view pool) {
    std::vector<NumberBox> boxes;
    for (const engine::WorldText* text : engine::SceneManager::FindAll<engine::WorldText>()) {
        if (text->color.a == 0 || text->object->Path().find(pool) == std::string::npos) continue;
        const engine::Transform& at = text->Transform();
        boxes.push_back(NumberBox::Of(at.Position(), text->text.size(),
                                      text->height * at.ToWorld({1, 0, 0}).x - text->height * at.Position().x));
        boxes.back().width = std::abs(boxes.back().width);
        boxes.back().height = std::abs(boxes.back().height);
    }
    return boxes;
}

MatchDescription DuelOfBots() {
    MatchDescription duel = MatchDriver::Duel(3);
    duel.player.driver = duel.opponent.driver = "GoapManager";
    duel.player.name = "Guest725";
    duel.opponent.name = "PatientAdmiral38";
    return duel;
}

} // namespace

TEST(FightDisplay, DamageAvoidsTowersAndHitPoints) {
    VisibleMatch match(VisibleMatch::Waves::Come, DuelOfBots());
    match.game.frameSeconds = 0.05;
    const NumberBox insides[] = {{{0, 0, 2.5f}, 4.85f, 2.85f}, {{0, 0, -2.5f}, 4.85f, 2.85f}};
    int seen = 0, onTowers = 0, onHealth = 0;
    while (GameControl::Instance()->totalGameTime < 100) {
        match.game.PlayFrames(2);
        for (const NumberBox& damage : NumbersOf("DamageNumbers")) {
            const auto touches = [&](const NumberBox& other) { return other.Touches(damage); };
            ++seen;
            onTowers += std::ranges::any_of(insides, touches);
            onHealth += std::ranges::any_of(NumbersOf("HealthText"), touches);
        }
    }
    EXPECT_GT(seen, 1000);
    EXPECT_EQ(onTowers, 0);
    EXPECT_LT(onHealth, seen / 100); // a creep's number may have appeared in this very frame
}

TEST(FightDisplay, ShowsBossRaceAndDanger) {
    VisibleMatch match(VisibleMatch::Waves::Come);
    match.PlayIntro();
    Waves::Manager().DestroyAllCreeps();
    EXPECT_FALSE(match.Shows("PlayerBoss"));
    UnitCreep& own = SpawnOnRoad("Boss_Golem", 8000);
    UnitCreep& theirs = SpawnOnRoad("Boss_Golem", 4000, false);
    match.game.PlayFrames();
    own.hp = 6000;
    match.game.PlayFrames();
    EXPECT_FLOAT_EQ(match.game.Get<engine::Slider>("PlayerBoss").Value(), 0.75f);
    EXPECT_FLOAT_EQ(match.game.Get<engine::Slider>("OpponentBoss").Value(), 0.5f);
    own.Destroyed(true);
    theirs.Destroyed(true);
    match.game.PlayFrames();
    EXPECT_FALSE(match.Shows("PlayerBoss"));

    const auto& glow = *Path::OfSide(true)->object->FindDeep("GateGlow")->GetComponent<engine::SpriteRenderer>();
    EXPECT_FALSE(glow.IsEnabled());
    match.game.WaitUntil([&] { return glow.IsEnabled() && glow.color.a > 0.3f; }, 30);
    match.game.Wait(2);
    EXPECT_EQ(GameControl::GetLife(true), 3) << "the warning should come before a life is lost";
}

TEST(FightDisplay, HeartsAtStakeShake) {
    VisibleMatch match;
    GameControl::StartGame();
    const auto shaking = [&](std::string_view lives) {
        std::string places;
        for (const engine::SceneObject* place : match.game.Find(lives).Children())
            places += place->Child(0)->transform.LocalScale().x > 1 ? '!' : '.';
        return places;
    };
    SpawnOnRoad("Creep_Base", 1e6f);
    SpawnOnRoad("Boss_Golem", 1e6f, false);
    match.game.PlayFrames();
    EXPECT_EQ(shaking("PlayerLives") + shaking("OpponentLives"), "......");
    match.game.WaitUntil([] { return LivesAtStake(true) > 0; }, 30, "the creep");
    match.game.PlayFrames();
    EXPECT_EQ(shaking("PlayerLives"), "..!");
    match.game.WaitUntil([] { return LivesAtStake(false) > 0; }, 60, "the boss");
    match.game.PlayFrames();
    EXPECT_EQ(shaking("OpponentLives"), ".!!");
}

TEST(FightDisplay, ToughCreepsLookTougher) {
    VisibleMatch match(VisibleMatch::Waves::Come);
    match.PlayIntro();
    std::vector<engine::Picture> pictures;
    std::vector<float> sizes;
    for (const float hp : {30, 2690, 30}) { // a reused creep mustn't keep its old look
        Waves::Manager().DestroyAllCreeps();
        match.game.Wait(1);
        const UnitCreep& creep = SpawnOnRoad("Creep_Base", hp);
        match.game.PlayFrames();
        pictures.push_back(creep.renderObj->GetComponentInChildren<engine::SpriteRenderer>()->picture);
        sizes.push_back(creep.object->FindDeep("Body")->transform.LocalScale().x);
    }
    EXPECT_GT(sizes[1], 1.2f * sizes[0]);
    EXPECT_FALSE(pictures[1] == pictures[0]);
    EXPECT_TRUE(pictures[2] == pictures[0]);
}

TEST(FightDisplay, ExplainsRefusalsOnce) {
    VisibleMatch match;
    match.SetHammers(0);
    for (int tap = 0; tap < 5; ++tap) match.game.Tap("BuildKey");
    EXPECT_EQ(match.Count("Messages", "TextMessage"), 1);
    EXPECT_GT(match.Middle("TextMessage").y, match.Middle("Strip").y);

    TowerManager::DestroyAllTowers(true);
    for (int node = 0; node < 15; ++node) match.Build(node % 5, node, node / 5); // no two alike, so none can merge
    EXPECT_EQ(match.game.TextOf("FullFace"), "Full");
    TowerManager::RemoveTowerImmediate(match.TowerOn(14));
    EXPECT_FALSE(match.Shows("FullFace"));
    match.Build(0, 14);
    EXPECT_EQ(match.game.TextOf("FullFace"), "Merge!");
    match.game.Wait(0.5);
    const auto stirs = [&](int node) { return match.TowerOn(node).unitFrame->frameAnimator->State() == "Stir"; };
    match.game.WaitUntil([&] { return stirs(0); }, 3);
    EXPECT_TRUE(stirs(14));
    EXPECT_FALSE(stirs(5));
}

TEST(FightDisplay, SurrenderGetsNoAdvice) {
    VisibleMatch match;
    GameControl::Surrender();
    match.game.Wait(5);
    EXPECT_TRUE(match.ShowsText("You surrendered"));
    EXPECT_FALSE(match.Shows("Lesson"));

    engine::SceneObject& row = match.game.Find("Rewards");
    for (const char* tile : {"Trophies", "Streak", "Coins", "Gems", "Chest"}) row.Find(tile)->SetActive(true);
    match.game.Wait(1);
    EXPECT_LE(engine::RectTransform::Of(*row.Find("Chest")).WorldCorners()[2].x,
              engine::RectTransform::Of(row).WorldCorners()[2].x + 1);
    for (const char* tile : {"Streak", "Coins", "Gems", "Chest"}) row.Find(tile)->SetActive(false);
    match.game.PlayFrames();
    const auto alone = engine::RectTransform::Of(*row.Find("Trophies")).WorldCorners();
    EXPECT_NEAR((alone[2].x - alone[0].x) / (alone[2].y - alone[0].y), 0.75, 0.05)
        << "a single tile should keep its shape";
}
