/*
 * Checks the visual effects of a match on real layouts: which objects they switch on, which
 * colours they take, where they sit on towers and creeps, and how the scenery moves. Make creates
 * an effect from its layout, and the tests then call its component directly or let frames pass and
 * read the resulting objects. Some tests need just a started game, while those about units and
 * scenery play a visible match.
 */
#include "engine/ui/CanvasGroup.h"
#include "engine/world/LineRenderer.h"
#include "engine/world/ParticleSystem.h"
#include "engine/world/WorldText.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/looks/effects/ChainedDamageVis.h"
#include "game/battle/looks/effects/SlowStackControl.h"
#include "game/battle/looks/effects/TintedEffect.h"
#include "game/battle/looks/effects/VisualEffectScaler.h"
#include "game/battle/looks/units/PerkVisuals.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/RemoteSettings.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>

using namespace TDCore;
using engine::SceneObject;

namespace {

SceneObject& Make(const std::string& layout, SceneObject* parent = nullptr) {
    return *engine::Instantiate(engine::Layout::Template(layout), parent);
}

TEST(SimpleVisuals, SwitchOnlyListedObjects) {
    GameDriver game;
    enum class Lamp { Unknown, Dark, Lit, Broken };
    SceneObject *bulb = SceneObject::Create("Bulb"), *rays = SceneObject::Create("Rays");
    // `Lit` has two entries and both must be applied. `Broken` has none, which is the case of a
    // state without visuals.
    const SimpleVisuals<Lamp> lamp{
        {{Lamp::Dark, {{bulb, false}}}, {Lamp::Lit, {{bulb, true}}}, {Lamp::Lit, {{rays, true}}}}};
    rays->SetActive(false);
    lamp.SetVisualState(Lamp::Lit);
    EXPECT_TRUE(bulb->IsActive() && rays->IsActive());
    // `Dark` lists only the bulb, so the rays must stay as they are. `Broken` after it changes
    // nothing, and the state reported remains `Dark`.
    lamp.SetVisualState(Lamp::Dark);
    lamp.SetVisualState(Lamp::Broken);
    EXPECT_TRUE(!bulb->IsActive() && rays->IsActive());
    EXPECT_EQ(lamp.GetVisualState(), Lamp::Dark);
    EXPECT_EQ((SimpleVisuals<Lamp>{{{Lamp::Lit, {{bulb, true}}}}}.GetVisualState()), Lamp::Unknown);
}

TEST(MatchEffects, FollowSettingsAndTowerColour) {
    GameDriver game;
    game.StartGame();
    for (const auto& [variant, twinkles] : {std::pair(0, true), {1, false}, {2, false}}) {
        // Has to be set before the effect is made, since nothing tells an existing one about the
        // change.
        NbGameManager::settings.creepDeathAB = variant;
        const SceneObject& death = Make("Prefabs/CreepDeath/CreepDeath_0");
        EXPECT_EQ(death.Find("Twinkles")->IsActive(), twinkles) << variant;
        // Together with the line above, this requires exactly one of the two parts to be active.
        EXPECT_NE(death.Find("Hammers")->IsActive(), twinkles) << variant;
    }
    constexpr engine::Color teal{0, 0.5f, 0.5f};
    for (const auto& [layout, part] :
         {std::pair("Prefabs/CreepDeath/CreepDeath_Colored", "Pop"), {"battle/effects/Deadshot", "Sparks"}}) {
        const SceneObject& effect = Make(layout);
        TintedEffect::Tint(&effect, teal);
        EXPECT_EQ(effect.FindDeep(part)->GetComponent<engine::ParticleSystem>()->startColor.At(0.5f), teal) << layout;
    }
}

TEST(MatchEffects, FindTheirPlaceOnUnits) {
    Waves match(MatchDriver::Duel(), MatchDriver::Visible::Yes);
    UnitCreep& boss = match.Alone("Boss_Golem");
    std::vector<SlowStackControl*> marks;
    // Adds one more mark to the boss and returns the place it took.
    const auto slow = [&] {
        marks.push_back(Make("battle/effects/Slow", boss.renderObj.Get()).GetComponent<SlowStackControl>());
        marks.back()->TakeFreePlace(*boss.object);
        return marks.back()->stackIndex;
    };
    for (const int place : {0, 1, 2}) EXPECT_EQ(slow(), place);
    // Hiding the second mark frees place 1 while 0 and 2 stay taken. The next mark must fill the
    // gap instead of going to place 3.
    marks[1]->object->SetActive(false);
    EXPECT_EQ(slow(), 1);
    marks[0]->GetComponent<VisualEffectScaler>()->ApplyScale(boss);
    // The mark is a child of the boss's picture, so the two scales multiply. Their product has to
    // be 1.15 whatever the picture's scale: at a scale of 2 the mark itself would get 0.575.
    EXPECT_FLOAT_EQ(marks[0]->Transform().LocalScale().x * boss.renderObj->transform.LocalScale().x, 1.15f);

    UnitTower& tower = MatchDriver::Build(0, 0);
    const auto* perks = tower.object->GetComponentInChildren<PerkVisuals>();
    perks->EnableVisual(PerkVisuals::Type::SwapLoop);
    // Switching off another kind of visual must not hide the one that was just switched on.
    perks->DisableVisual(PerkVisuals::Type::Generic);
    EXPECT_TRUE(tower.object->FindDeep("SwapLoop")->IsActive());

    const SceneObject& counter = *Make("battle/board/Sign").FindDeep("Counter");
    // The number has to share the drawing order of its counter, or other things could be drawn
    // between the two.
    EXPECT_EQ(counter.Find("Number")->GetComponent<engine::WorldText>()->order,
              counter.GetComponent<engine::Drawable>()->order);

    SceneObject& chain = Make("battle/effects/Chain");
    chain.GetComponent<ChainedDamageVis>()->InitializeChainedDamageVis(std::array<Unit*, 2>{&tower, &boss});
    const auto& bolt = chain.GetComponentInChildren<engine::LineRenderer>()->points;
    // The bolt has to begin and end exactly at the points where shots aim, in the order in which
    // the units were passed.
    EXPECT_EQ(bolt.front(), tower.GetTargetPoint());
    EXPECT_EQ(bolt.back(), boss.GetTargetPoint());
}

TEST(MatchEffects, BossRoundFlashesAndSceneryMoves) {
    Waves match(MatchDriver::Duel(), MatchDriver::Visible::Yes);
    match.PlayToBoss("Golem");
    const engine::Transform &islet = match.game.Find("LeftIslet").transform,
                            &pennant = match.game.Find("OwnBanner").FindDeep("Pennant")->transform;
    // Place and rotation are copied, because the transforms above are references and change as the
    // scenery moves.
    const glm::vec3 place = islet.Position();
    const glm::quat turn = pennant.Rotation();
    float faintest = 1, farthest = 0, mostTurned = 0;
    // The movements swing back and forth, so the loop keeps the extremes over 200 frames instead
    // of reading a single moment.
    for (int frame = 0; frame < 200; ++frame) {
        match.game.PlayFrames();
        faintest = std::min(faintest, match.game.Get<engine::CanvasGroup>("Versus/Round").alpha);
        farthest = std::max(farthest, glm::distance(place, islet.Position()));
        // The inverse of the first rotation times the current one is the turn since the start,
        // whatever direction the pennant faced at first.
        mostTurned = std::max(mostTurned, glm::degrees(glm::angle(glm::inverse(turn) * pennant.Rotation())));
    }
    EXPECT_NEAR(faintest, 0.45f, 0.02f);
    EXPECT_NEAR(farthest, 0.12f, 0.09f);
    EXPECT_NEAR(mostTurned, 12, 5);
}

} // namespace
