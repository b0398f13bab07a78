/*
 * Checks what a player sees of a match: themes, tower frames, creeps and their numbers, shots,
 * hearts, the damage meter and the bars of the screen. The fixture starts the game once per test,
 * and Start then begins a visible match, so settings and experiments have to be changed before it
 * is called. Tests cause an event, let frames or seconds pass, and look up the resulting objects
 * by name. One test plays a whole fight with and without visuals to show that these don't change
 * it.
 */
#include "engine/drawing/Audience.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/window/Window.h"
#include "engine/world/LineRenderer.h"
#include "engine/world/SpriteRenderer.h"
#include "engine/world/WorldText.h"
#include "game/battle/board/BoardVisuals.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/looks/effects/RangeIndicator.h"
#include "game/battle/looks/numbers/DPSMeter.h"
#include "game/battle/looks/numbers/DamageNumberPool.h"
#include "game/battle/looks/theme/ThemeController.h"
#include "game/battle/looks/units/TowerFrame.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/units/shots/ShootObject.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/settings/Experiments.h"
#include "game/core/settings/RemoteSettings.h"
#include "game/progression/arenas/screens/BossGateDisplay.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>
#include <set>

using namespace TDCore;
using engine::SceneManager;
using engine::SpriteRenderer;
using engine::WorldText;

namespace {

/// Plays matches after a full start of the game, which loads the cards' colours, the settings and the sound player.
class MatchLooks : public testing::Test {
protected:
    MatchLooks() { match.game.StartGame(); }

    void Start(MatchDescription description = MatchDriver::Duel()) {
        match.Start(std::move(description), MatchDriver::Visible::Yes);
        match.game.PlayFrames();
    }
    // Waits for the waves to send a creep on the player's side, for up to 30 seconds. The
    // reference is of no use after another Start, which begins a new match.
    UnitCreep& FirstCreep() {
        match.game.WaitUntil([] { return !Waves::Creeps(true).empty(); }, 30);
        return *Waves::Creeps(true).front();
    }
    /// Spawns a creep at the start of a road.
    static UnitCreep& Spawn(const std::string& kind, float hp = 5000, bool isPlayer = true) {
        return *Waves::Manager().factory.Spawn(*UnitCreep::FindTemplate(kind), {.hp = hp, .reward = {10}}, 0,
                                               *Path::OfSide(isPlayer));
    }
    // The function passed to Apply gives the same variant for any name it is asked about. Tests
    // call Start afterwards, so that the new match is built with the variant.
    static void Publish(const std::string& experiment, int variant) {
        Experiments::Apply({{.experiment = "A", .stringname = experiment}},
                           [variant](const std::string&) { return std::to_string(variant); });
    }
    /// Returns the number of active objects with this name, including copies.
    static int Shown(const std::string& name) {
        // FindAll returns components, and an object can have several, so the set makes sure that
        // it counts once.
        std::set<const engine::SceneObject*> found;
        for (const engine::Component* each : SceneManager::FindAll<engine::Component>())
            if (each->object->name == name || each->object->name == name + "(Clone)") found.insert(each->object);
        return static_cast<int>(found.size());
    }
    // The part has to exist on the unit and have a sprite, though it may be inactive: tests also
    // use this to check that a part is hidden.
    static SpriteRenderer& Part(const Unit& unit, std::string_view name) {
        return *unit.object->FindDeep(name)->GetComponent<SpriteRenderer>();
    }

    MatchDriver match;
};

TEST_F(MatchLooks, DontAffectTheFight) {
    // Plays 75 seconds between two computer players with fixed decks and writes down hammers,
    // damage, creeps and towers of both sides once a second.
    const auto fight = [&](MatchDriver::Visible seen) {
        engine::Audience::Set(seen == MatchDriver::Visible::Yes);
        MatchDescription duel = MatchDriver::Duel(5);
        duel.player.driver = duel.opponent.driver = "GoapManager";
        duel.startingHammers = 3000; // enough to fill both boards and merge towers
        duel.opponent.deck = MatchDriver::Deck({4, 6, 13, 20, 40});
        match.Start(duel, seen);
        match.PlayIntro();
        std::vector<std::string> seconds;
        for (int second = 0; second < 75; ++second) { // long enough to meet the first boss
            match.game.Wait(1);
            std::string& state = seconds.emplace_back();
            for (const bool side : {true, false}) {
                state += fmt::format("{} hammers, {} damage:", RscManager::GetRscAmount(side),
                                     GameControl::Instance()->statistics.Of(side).totalDamage);
                for (const UnitCreep* creep : Waves::Creeps(side))
                    state += fmt::format(" {} at {} {};", creep->hp, creep->GetPos().x, creep->GetPos().z);
                for (const UnitTower* tower : TowerManager::GetActiveTowerList(side))
                    state += fmt::format(" {}*{} on {};", tower->prefabID, tower->level, tower->nodeID);
            }
        }
        return seconds;
    };
    engine::Subscriber counter;
    int merges = 0;
    onMergeTowerE.Subscribe(&counter, [&](UnitTower&) { ++merges; });
    const auto watched = fight(MatchDriver::Visible::Yes);
    // Checked before the second fight, which would add its own merges to the counter and replace
    // the statistics. Without enough merges and damage, two equal records would prove little.
    EXPECT_GT(merges, 5);
    EXPECT_GT(GameControl::Instance()->statistics.Of(true).totalDamage, 1000);
    const auto unseen = fight(MatchDriver::Visible::No);
    // Stops at the first second that differs, as one deviation usually spreads to all that
    // follows.
    for (std::size_t second = 0; second < watched.size(); ++second)
        ASSERT_EQ(watched[second], unseen[second]) << second;
}

TEST_F(MatchLooks, ThemesHaveBackgroundForEachModeAndSide) {
    for (const auto& [index, name] : {std::pair(11, "Meadow"), {2, "Frost"}})
        for (const bool isCoop : {false, true})
            for (const bool isHost : {true, false}) {
                NbGameManager::settings.gameThemeIndex = index;
                MatchDescription description = isCoop ? Waves::Coop() : MatchDriver::Duel();
                description.isHost = isHost;
                Start(description);
                const engine::SceneObject& background = *match.game.Find("Theme").Child(0);
                // For example, theme 2 in a co-op match seen by the guest must give
                // "FrostCoopGuest(Clone)".
                EXPECT_EQ(background.name,
                          fmt::format("{}{}{}(Clone)", name, isCoop ? "Coop" : "", isHost ? "" : "Guest"));
                const auto heightOf = [&](const char* island) {
                    return match.game.WorldToScreen(background.FindDeep(island)->transform.Position()).y;
                };
                // Screen heights grow downwards, so the near island has to appear below the far
                // one, for guests as well as hosts.
                EXPECT_GT(heightOf("Near"), heightOf("Far"));
                // These are the parts of the plain board, which must not show beneath a theme.
                EXPECT_EQ(Shown("Node") + Shown("Surface"), 0);
            }
}

TEST_F(MatchLooks, MissingThemeFallsBack) {
    NbGameManager::settings.gameThemeIndex = 99;
    // The error has to be announced before Start, which is what loads the theme.
    match.game.ExpectError("Failed to load theme 99");
    Start();
    EXPECT_EQ(match.game.Find("Theme").Child(0)->name, "Meadow(Clone)");
    match.game.ExpectError("BaseTile not found in theme");
    ThemeController::Instance()->CurrentTheme()->GetElementColour(VisualTheme::ColouredElement::BaseTile);

    // Unlike an unknown index, -1 asks for no theme at all. The plain board then shows its 30
    // nodes, 15 for each side.
    NbGameManager::settings.gameThemeIndex = -1;
    Start();
    EXPECT_TRUE(match.game.Find("Theme").Children().empty());
    EXPECT_EQ(Shown("Node"), 30);
    EXPECT_EQ(match.game.Get<engine::LineRenderer>("Plain/Surface").points.size(), 4);
}

TEST_F(MatchLooks, TowersShowCardStarsAndDragHints) {
    Start();
    // Finds a legendary card by its rarity, so the test doesn't depend on a certain card having
    // it.
    const auto legendary = std::ranges::find_if(Tower_DB::GetList(), [](const UnitTower* tower) {
        return Inventory::Instance()->GetPlayerInfoStatic(tower->PlayerInfoStaticId)->rarity == "Legendary";
    });
    UnitTower& flame = MatchDriver::Build(0, 0, 2);
    UnitTower& rare = MatchDriver::Build((*legendary)->PlayerInfoStaticId, 1);
    // Levels count from zero, so level 2 shows three stars.
    EXPECT_EQ(Part(flame, "Stars").picture.Name(), "Pictures/Frame/Stars_3");
    EXPECT_EQ(Part(flame, "Tile").color, engine::Color::Rgb(0xF26B21));
    EXPECT_FALSE(Part(flame, "Legendary").IsActive());
    EXPECT_TRUE(Part(rare, "Legendary").IsActive());

    flame.SetDragHint(UnitTower::DragHint::Refuses);
    // The tile's own red is 0xF2, about 0.95, so a value below 0.5 means that it is clearly
    // darkened.
    EXPECT_LT(Part(flame, "Tile").color.r, 0.5f);
    // The next hint has to replace the one before: the tile gets its full colour back and the loop
    // appears.
    flame.SetDragHint(UnitTower::DragHint::Swaps);
    EXPECT_EQ(Part(flame, "Tile").color, engine::Color::Rgb(0xF26B21));
    EXPECT_TRUE(Part(flame, "SwapLoop").IsActive());
}

TEST_F(MatchLooks, MergeBurstFollowsSettings) {
    Start();
    match.PlayIntro();
    // Variant 7 must show a burst just like 0, while -1 turns it off.
    for (const auto& [variant, bursts] : {std::pair(0, 1), {7, 1}, {-1, 0}}) {
        NbGameManager::settings.mergeEffectsABC = variant;
        MatchDriver::Build(0, 5);
        MatchDriver::Build(0, 6);
        match.game.PlayFrames(2);
        match.DragTower(5, 6);
        EXPECT_EQ(Shown("Merge"), bursts) << variant;
        match.game.Wait(1.2);
        EXPECT_EQ(Shown("Merge"), 0);
        // Clears node 6, which holds the merged tower, so that the next variant can build there
        // again.
        MatchDriver::TowerOn(6).Destroyed(false);
    }
    for (int id = 0; id <= static_cast<int>(VisualEffectId::FlowerEffect); ++id) {
        BoardVisuals::VisualEffect(static_cast<VisualEffectId>(id), true, id);
        // No frame passes within this loop, so earlier effects are still present and the count
        // grows by one for each id. A kind that showed nothing would break the sequence.
        EXPECT_EQ(Shown("Tokens"), id + 1);
    }
}

TEST_F(MatchLooks, CreepsShowHitPointsAsNumberOrBar) {
    Start();
    UnitCreep* creep = &FirstCreep();
    // Halves are rounded to the even number, so 10.5 becomes 10 and 11.5 becomes 12. Large values
    // are written in full, without a suffix.
    for (const auto& [hp, text] : {std::pair(10.5f, "10"), {11.5f, "12"}, {123456.0f, "123456"}}) {
        creep->hp = hp;
        match.game.PlayFrames();
        EXPECT_EQ(creep->object->GetComponentInChildren<WorldText>()->text, text);
    }
    match.game.Wait(5);
    // Every living creep has exactly one number, on both sides together.
    EXPECT_EQ(Shown("HealthText"), Waves::Creeps(true).size() + Waves::Creeps(false).size());
    EXPECT_EQ(Shown("HealthBar"), 0);
    Waves::KillAll();
    EXPECT_EQ(Shown("HealthText"), 0);

    Publish("healthBars", 2);
    Start();
    // The second Start began a new match, so the pointer has to be set to one of its creeps.
    creep = &FirstCreep();
    // The first value is above the creep's initial hit points, as after healing.
    for (const auto& [hp, fill] : {std::pair(1000.0f, 1.0f), {250.0f, 0.25f}}) {
        creep->hp = hp;
        match.game.PlayFrames();
        // The order of the two values matters: 1000 raises the measure of a full bar, and 250 is
        // then a quarter of it.
        EXPECT_EQ(Part(*creep, "HealthFill").fillAmount, fill);
    }
    EXPECT_LT(Part(*creep, "HealthFill").Transform().Position().z, creep->GetPos().z);
    EXPECT_EQ(Shown("HealthText"), 0);
}

TEST_F(MatchLooks, HitFlashesAndPushesOnlyPicture) {
    Start();
    UnitCreep& creep = FirstCreep();
    match.game.Wait(0.5);
    creep.animations.Play(UnitAnimation::Hit);
    match.game.PlayFrames();
    // The frame's position is relative to the creep, so the push shows here without moving the
    // creep on its road. It has to return to exactly zero, or repeated hits would shift the
    // picture bit by bit.
    const engine::Transform& frame = creep.object->FindDeep("Frame")->transform;
    EXPECT_TRUE(Part(creep, "Flash").IsActive());
    EXPECT_LT(frame.LocalPosition().z, -0.05f); // pushed down, since the creep walks up
    match.game.Wait(0.4);
    EXPECT_FALSE(Part(creep, "Flash").IsActive());
    EXPECT_EQ(frame.LocalPosition(), glm::vec3(0));
}

TEST_F(MatchLooks, ShotsShrinkInCrowds) {
    Start();
    // Keeps the waves from sending creeps while the shots are measured.
    Waves::Manager().SetEnabled(false);
    UnitCreep& creep = Spawn("Creep_Base");
    // Fires `count` shots at the same creep without a pause and returns the size of the last one.
    // Shots with line renderers are measured by the width of the first line, others by the scale
    // of their picture.
    const auto sizeOfLast = [&](int count, const char* name) {
        ShootObject* shot = nullptr;
        for (; count > 0; --count) {
            shot = ObjectPoolManager::Spawn(*ShootObject::FindTemplate(name)->object)->GetComponent<ShootObject>();
            shot->InitShoot(&creep, nullptr, {}, -1);
        }
        match.game.PlayFrames(2); // at least one step, which draws bolts
        const auto& bolts = shot->visControl.lineRenderers;
        return bolts.empty() ? shot->visControl.projSpriteContainer->transform.LocalScale().x : bolts[0]->width;
    };
    for (const char* name : {"Arrow", "Zap"}) {
        // Gives earlier shots time to disappear, as they would otherwise count towards the crowd.
        match.game.Wait(3);
        const float full = sizeOfLast(1, name);
        // Up to 8 shots keep their full size, 20 are clearly smaller, and with 100 the size has
        // reached its lower limit of one half.
        EXPECT_EQ(sizeOfLast(8, name), full) << name;
        EXPECT_LT(sizeOfLast(20, name), full * 0.8f) << name;
        EXPECT_FLOAT_EQ(sizeOfLast(100, name), full / 2) << name;
        match.game.Wait(3);
        // Shots come from a pool, so one that was shrunk in the crowd must get its full size back
        // when it is used again.
        EXPECT_EQ(sizeOfLast(1, name), full) << name;
    }
}

TEST_F(MatchLooks, DamageNumbersAreCappedAt100) {
    const auto showMany = [&] {
        Start();
        UnitCreep& creep = FirstCreep();
        for (int hit = 0; hit < 130; ++hit) { // far apart, so that each number has room
            creep.renderObj->transform.SetPosition({0, 0, 2 + hit});
            DamageNumberPool::Show(creep, hit, false, {});
        }
        // The numbers must outlive the creep they belong to, as it is removed before they are
        // counted.
        creep.Destroyed(true);
        match.game.Wait(0.4);
        return Shown("Text") - [&] {
            match.game.Wait(0.5);
            return Shown("Text");
        }();
    };
    EXPECT_EQ(showMany(), 100);
    Publish("damageType", 2);
    EXPECT_EQ(showMany(), 0);
}

TEST_F(MatchLooks, NumbersNeverOverlap) {
    Start();
    match.PlayIntro();
    Waves::Manager().DestroyAllCreeps();
    std::vector<UnitCreep*> crowd;
    for (int i = 0; i < 12; ++i) crowd.push_back(&Spawn("Creep_Base"));
    // Collects the visible four-digit numbers kept under the given pool. Hidden ones have an alpha
    // of zero, and the length leaves out texts of other kinds. A multiset keeps equal numbers
    // apart, so they can be counted.
    const auto readable = [&](const char* pool) {
        std::multiset<std::string> texts;
        for (const WorldText* text : SceneManager::FindAll<WorldText>())
            if (text->object->Path().find(pool) != std::string::npos && text->color.a > 0 && text->text.size() == 4)
                texts.insert(text->text);
        return texts;
    };
    using Texts = std::multiset<std::string>;
    match.game.Wait(0.3);
    // Twelve creeps walk on the same spot, so there is room for just one of their equal numbers.
    EXPECT_EQ(readable("HealthText"), Texts{"5000"});
    crowd[7]->hp = 4321; // a hurt creep's number has priority, and a boss's even more
    match.game.Wait(0.15);
    EXPECT_EQ(readable("HealthText"), Texts{"4321"});

    for (UnitCreep* creep : crowd) DamageNumberPool::Show(*creep, 1111, false, {});
    // Twelve numbers were asked for at one place. Some must find room beside each other, but not
    // all, so between two and five remain.
    EXPECT_GE(readable("DamageNumbers").size(), 2);
    EXPECT_LE(readable("DamageNumbers").size(), 5);
    DamageNumberPool::Show(*crowd[0], 7777, true, {}); // a critical hit replaces other numbers if there is no room
    EXPECT_TRUE(readable("DamageNumbers").contains("7777"));

    UnitCreep& boss = Spawn("Boss_Golem", 9000);
    // The boss begins at the start of the road while the crowd has already moved on, so it is put
    // among them to compete for the same room.
    boss.Transform().SetPosition(crowd[7]->GetPos());
    match.game.Wait(0.15);
    EXPECT_EQ(readable("HealthText"), Texts{"9000"});
}

TEST_F(MatchLooks, HudNeverHidesBosses) {
    for (const bool isHost : {true, false}) {
        MatchDescription duel = MatchDriver::Duel();
        duel.isHost = isHost;
        Start(duel);
        // Tells whether a bar and a stretch around `place` overlap in height. Bar corners are
        // measured upwards from the bottom edge and screen points downwards from the top, hence
        // `height - y`. In a window 1000 high, a bar with corners at 900 and 1000 covers 0 to 100,
        // so a stretch from 80 to 140 is hidden and one from 110 to 170 is not.
        const auto hides = [&](const char* bar, const glm::vec3& place, float halfHeight) {
            const auto corners = engine::RectTransform::Of(match.game.Find(bar)).WorldCorners();
            const auto height = static_cast<float>(engine::Window::Size().y);
            // Which end comes out higher on the screen depends on the view, which differs between
            // host and guest, so the two are sorted.
            const auto [top, bottom] = std::minmax({match.game.WorldToScreen(place + glm::vec3(0, 0, halfHeight)).y,
                                                    match.game.WorldToScreen(place - glm::vec3(0, 0, halfHeight)).y});
            return bottom > height - corners[2].y && top < height - corners[0].y;
        };
        match.PlayIntro();
        for (const bool isPlayer : {true, false}) {
            UnitCreep& boss = Spawn("Boss_Golem", 9000, isPlayer);
            const WorldText& text = *boss.object->GetComponentInChildren<WorldText>();
            // Visits all corners of the road, as these include its outermost points, where a boss
            // comes closest to the bars.
            for (const glm::vec3& corner : Path::OfSide(isPlayer)->GetAllWaypointList()) {
                boss.Transform().SetPosition(corner * 0.97f); // so that the boss doesn't enter the gate
                match.game.PlayFrames(4);
                EXPECT_FALSE(hides("Strip", boss.object->FindDeep("Body")->transform.Position(), 0.6f));
                for (const char* bar : {"Strip", "Shelf", "Surrender"})
                    EXPECT_FALSE(hides(bar, text.Transform().Position(), 0.12f)) << bar << isPlayer << isHost;
            }
        }
    }
}

TEST_F(MatchLooks, BossShowsCastingAndArmour) {
    Start();
    match.PlayIntro();
    UnitCreep& boss = Spawn("Boss_Troll", 100);
    const engine::SceneObject& embers = *boss.object->FindDeep("Embers");
    EXPECT_FALSE(Part(boss, "Armour").IsActive());
    boss.animations.Play(UnitAnimation::Attack);
    // The embers belong to the attack and have to go out by themselves within a second.
    match.game.Wait(0.2);
    EXPECT_TRUE(embers.IsActive());
    match.game.Wait(0.8);
    EXPECT_FALSE(embers.IsActive());

    boss.hp = 100;
    boss.armour = 20;
    // Hit points and armour have to be set before this call, which makes the frame take them as
    // its starting values.
    boss.unitFrame->InitSpawn();
    // The armour covers the top 20 of 100 hit points. At 85 there are 5 of these left, a fill of
    // 0.25, and at 80 none, so the bar must then disappear.
    for (const auto& [hp, fill] : {std::pair(85.0f, 0.25f), {80.0f, 0.0f}}) {
        EXPECT_TRUE(Part(boss, "Armour").IsActive());
        boss.hp = hp;
        boss.animations.Play(UnitAnimation::Hit);
        EXPECT_FLOAT_EQ(Part(boss, "Armour").fillAmount, fill);
    }
    EXPECT_FALSE(Part(boss, "Armour").IsActive());
}

TEST_F(MatchLooks, LastHeartBeats) {
    Start();
    match.PlayIntro();
    GameControl::LostLife(1, true);
    EXPECT_EQ(Shown("Heartbeat"), 0);
    // The second loss leaves the last heart, which is the one that beats.
    GameControl::LostLife(1, true);
    // The heart is sampled over ten frames, and the gap between its smallest and largest size
    // shows that it pulsates.
    std::set<float> sizes;
    for (int frame = 0; frame < 10; ++frame) {
        match.game.PlayFrames();
        sizes.insert(match.game.Find("Heartbeat").transform.LocalScale().x);
    }
    EXPECT_GT(*sizes.rbegin() - *sizes.begin(), 0.05f);

    Start(Waves::Coop());
    match.PlayIntro();
    EXPECT_EQ(Shown("Heartbeat"), 0);
    EXPECT_EQ(Shown("Heart1"), 1) << "partners share one heart";
    // Node 2 is in the middle column, so the shared heart must be near the middle of the board;
    // the tolerance is a sixth of the window's width.
    EXPECT_NEAR(match.PositionOfNode(2).x, match.game.Find("Heart1").transform.Position().x,
                engine::Window::Size().x / 6.0);
}

TEST_F(MatchLooks, DpsMeterAveragesFiveSeconds) {
    Start();
    match.PlayIntro();
    match.game.Wait(0.5);
    for (const float damage : {10, 20, 30, 40, 50, 60}) {
        GameControl::AddTotalDamage(true, damage);
        match.game.Wait(1.02);
    }
    // The first amount has left the window by now: 20 + 30 + 40 + 50 + 60 is 200, and over five
    // seconds that makes 40. With the 10 still included it would be 42.
    EXPECT_EQ(match.game.TextOf("PlayerDps"), "DPS: 40");
    EXPECT_EQ(match.game.TextOf("OpponentDps"), "DPS: 0");
    // Numbers are cut off rather than rounded, towards zero for negative ones. Thousands begin at
    // 10000, so 9999 keeps its digits, and 1234567 still counts in thousands.
    for (const auto& [number, text] :
         {std::pair(9999, "9999"), {10000, "10K"}, {1234567, "1234K"}, {12345678, "12M"}, {-1234, "-1K"}})
        EXPECT_EQ(DPSMeter::Format(number), text);
}

TEST_F(MatchLooks, LostLifeFlashesBoard) {
    Start();
    match.PlayIntro();
    for (const bool isPlayer : {true, false}) {
        GameControl::LostLife(1, isPlayer);
        match.game.Wait(0.3);
        // The flash has to appear on the half of the one who lost the life: below zero for the
        // player, above for the opponent.
        EXPECT_EQ(match.game.Find("Effects/Flash").transform.Position().z < 0, isPlayer);
    }
    EXPECT_EQ(Shown("HeartBreak"), 2);
    match.game.Wait(1);
    // Find throws if there is no such object, so this checks that the flash has been removed.
    EXPECT_THROW(match.game.Find("Effects/Flash"), std::runtime_error);

    // Both gains arrive in the same moment, but the second is shown a little later, so that the
    // two texts don't cover each other.
    for (const int amount : {5, 7}) onRscGainedByRscTower(amount);
    match.game.PlayFrames();
    EXPECT_EQ(match.game.TextOf("Gain1"), "+5");
    EXPECT_EQ(Shown("Gain2"), 0);
    match.game.Wait(0.2);
    EXPECT_EQ(match.game.TextOf("Gain2"), "+7");
    match.game.Wait(1);
    EXPECT_EQ(Shown("Gain1") + Shown("Gain2"), 0);
}

TEST_F(MatchLooks, RangeRingsAndBossGatesFit) {
    Start();
    UnitTower& tower = MatchDriver::Build(0, 0);
    tower.targetingFov = 90;
    auto* ring = engine::SceneObject::Create("Ring")->AddComponent<RangeIndicator>();
    ring->Show(tower);
    EXPECT_EQ(ring->points.size(), 14);
    // The ring belongs to an object of its own, so it has to notice that its tower is gone and
    // hide itself.
    tower.Destroyed(false);
    match.game.PlayFrames(2);
    EXPECT_FALSE(ring->IsActive());

    engine::SceneObject& display = *engine::Instantiate(engine::Layout::Template("arenas/BossGate"));
    // One display is reused for all gates, so Init also has to undo what the gate before it
    // switched on.
    for (const auto& gate : BossArenaInfo::AllBossGates()) {
        display.GetComponent<BossGateDisplay>()->Init(gate);
        EXPECT_EQ(display.Find("Pair")->IsActive(), gate.BossIcons().size() > 1) << gate.bossName;
        // Exactly one of the two may be visible: the pair for a gate with several bosses, the
        // single picture otherwise.
        EXPECT_NE(display.Find("Pair")->IsActive(), display.Find("Single")->IsActive()) << gate.bossName;
    }
}

TEST(UnitFrame, UsesReadableColours) {
    // Grey levels from 0 to 1, used for red, green and blue alike.
    struct Case {
        float base, highlight, display, background;
    };
    // The brighter of the two colours is expected for display, whichever it is: 1 from 1 and 0,
    // and also from 0 and 1. The background is never brighter than either, such as 0.06 from 0.3
    // and 0.2.
    for (const Case& grey : {Case{1, 0, 1, 0}, {0, 1, 1, 0}, {0.3f, 0.2f, 0.3f, 0.06f}}) {
        UnitFrame frame;
        frame.baseColour = {grey.base, grey.base, grey.base, 0.5f};
        frame.highlightColour = {grey.highlight, grey.highlight, grey.highlight, 0.5f};
        // The frame's colours are half transparent here, but the one for display has to be opaque.
        EXPECT_EQ(frame.DisplayColour(), (engine::Color{grey.display, grey.display, grey.display, 1}));
        EXPECT_FLOAT_EQ(frame.BackgroundColour().g, grey.background);
    }
}

} // namespace
