/*
 * Runs short battles to check the testers' measuring tools and the look of a shot. Each test
 * starts its own match, changes one input by a known amount and reads the result back from an
 * option's text or from scene objects.
 */
#include "engine/scene/Scene.h"
#include "engine/world/LineRenderer.h"
#include "engine/world/TrailRenderer.h"
#include "game/battle/units/shots/ShootObject.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/testers/SROptions.h"
#include "tests/support/MatchDriver.h"

#include <gtest/gtest.h>

TEST(TestersMeasures, ShowDeckLevelsAndRangeRuler) {
    MatchDriver match;
    Inventory::Instance()->ReloadInventory();
    MatchDescription duel = MatchDriver::Duel();
    duel.opponent.deck = duel.player.deck;
    duel.opponent.deck[0].level += 7;
    match.Start(duel);
    int total = 0;
    for (const MatchCard& card : duel.player.deck)
        total += Inventory::Instance()->GetPlayerInfoStatic(card.id)->DisplayLevel() + card.level;
    // Just one opposing card is raised, so the sum grows by 7 and the average is that sum divided
    // by five cards, rounded down.
    EXPECT_TRUE(SROptions::Get<std::string>("OpponentDeckLevels")
                    .starts_with(fmt::format("total {}, average {}, lowest 1", total + 7, (total + 7) / 5)));

    const auto lines = [] {
        auto all = engine::SceneManager::FindAll<engine::LineRenderer>();
        // Other line renderers in the scene would spoil the count of four.
        std::erase_if(all, [](const auto* line) { return line->object->name != "DebugLine"; });
        return all;
    };
    SROptions::Press("DrawRangeRuler");
    ASSERT_EQ(lines().size(), 4u);
    for (const engine::LineRenderer* line : lines())
        if (line->points.size() == 12) {
            // A chord of 60 degrees is as long as the radius: 2 * 4 * sin(30°) = 4.
            EXPECT_NEAR(glm::distance(line->points[1], line->points[11]), 4, 0.01) << "a fan of 60 degrees";
        }
    match.game.Wait(11);
    EXPECT_TRUE(lines().empty());
}

TEST(ShotVisuals, TakeSizeAndTrailFromRecord) {
    MatchDriver match;
    match.Start(MatchDriver::Duel(), MatchDriver::Visible::Yes);
    engine::SceneObject& shot = *engine::InstantiateInactive(*TDCore::ShootObject::FindTemplate("Bullet")->object);
    TDCore::ShootObjectVisControl& look = shot.GetComponent<TDCore::ShootObject>()->visControl;
    ASSERT_TRUE(look.trailRenderer && look.projSpriteContainer);
    look.scaleOverTime = false;
    look.scaleMultiplierPerLevel[0] = 3;
    // The same shot is set up twice, so a scale multiplied onto the previous one would end at 9
    // instead of 3.
    for (const bool hasTrail : {false, true}) {
        look.showTrailRenderer = hasTrail;
        look.InitVis({.carrier = &shot});
        EXPECT_EQ(look.trailRenderer->IsEnabled(), hasTrail);
    }
    EXPECT_EQ(look.projSpriteContainer->transform.LocalScale().x, 3);
}
