/*
 * Checks what the player sees of the creeps: skins, the place of the hit points, pictures by
 * direction, and the portal and shade of a boss round. The tests read pictures, texts and active
 * flags from the scene objects rather than comparing images. The skin number is a static setting
 * shared by all matches, so tests that depend on it set it themselves. The last test can also save
 * pictures for viewing.
 */
#include "engine/world/WorldText.h"
#include "game/battle/waves/looks/CreepSpriteAnimation.h"
#include "game/core/NbGameManager.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

std::string PictureOf(const UnitCreep& creep) {
    return creep.renderObj->GetComponentInChildren<engine::SpriteRenderer>()->picture.ToText();
}

TEST(CreepLooks, SkinFollowsSettingExceptForBosses) {
    Waves match;
    const UnitCreep& early = match.Alone("Creep_Base");
    NbGameManager::settings.creepSkinABC = 1;
    // Creeps already on the road need this call after a change of the setting; those that come
    // later take up the skin by themselves.
    Waves::Manager().UpdateActiveCreepSkins();
    EXPECT_EQ(PictureOf(early), "Pictures/Creep/Skins/CreepSkin_1");
    EXPECT_EQ(PictureOf(match.Alone("Creep_Speeder")), "Pictures/Creep/Skins/CreepSpeedSkin_1");
    EXPECT_EQ(PictureOf(match.Alone("Creep_Base_Boss")), "Pictures/Creep/Skins/CreepBossSkin_1");
    EXPECT_EQ(PictureOf(match.Alone("Boss_King")), "Sprites/Bosses/King");

    NbGameManager::settings.creepSkinABC = 7;
    Waves::Manager().UpdateActiveCreepSkins();
    // An unknown skin number must bring back the creep's own icon, not leave the previous skin in
    // place.
    EXPECT_EQ(PictureOf(early), early.icon.ToText()) << "there is no such skin";
}

TEST(CreepLooks, HitPointsAreBelowCostume) {
    NbGameManager::settings.creepSkinABC = 0;
    Waves match(MatchDriver::Duel(), MatchDriver::Visible::Yes);
    const auto distance = [&](int skin) {
        NbGameManager::settings.creepSkinABC = skin;
        const UnitCreep& creep = match.Alone("Creep_Base");
        // The sign is turned so that a larger value means a text further along negative z, which a
        // costume requires.
        return -creep.renderObj->Find("HealthText(Clone)")->transform.LocalPosition().z;
    };
    const float plain = distance(0);
    EXPECT_GT(distance(3), plain);
    EXPECT_EQ(distance(7), plain);
}

TEST(CreepLooks, DirectionsIncludeTheirUpperBound) {
    using enum CreepSpriteAnimation::Direction;
    // Each direction covers 45 degrees and includes its upper but not its lower bound. N therefore
    // reaches from just above 337.5 through 0 up to 22.5.
    for (const auto& [heading, direction] :
         {std::pair{0.0f, N}, {22.5f, N}, {22.6f, NE}, {180.0f, S}, {337.5f, NW}, {337.6f, N}})
        EXPECT_EQ(CreepSpriteAnimation::DirectionOf(heading), direction) << heading;
}

TEST(CreepLooks, PicturesFollowHeading) {
    Waves match;
    const UnitCreep& creep = match.Alone("Creep_Base");
    const auto& sprite = *creep.object->AddComponent<engine::SpriteRenderer>();
    // Only one list is filled. The others stay empty, so the sprite loses its picture as soon as
    // the creep turns.
    auto& north = creep.object->AddComponent<CreepSpriteAnimation>()->spriteLists[2];
    north = {engine::Picture("Sprites/Bosses/King"), engine::Picture("Sprites/Bosses/Queen")};
    match.game.Wait(0.5);

    int changes = 0;
    for (int frame = 0; frame < std::lround(1 / engine::Time::FixedStep()); ++frame) {
        const engine::Picture before = sprite.picture;
        match.game.PlayFrames();
        EXPECT_EQ(std::ranges::count(north, sprite.picture), 1);
        changes += sprite.picture != before;
    }
    // One second of frames is played, so about ten pictures are shown per second. The two pictures
    // differ, so each step of the animation counts as a change.
    EXPECT_NEAR(changes, 10, 2);
    match.game.WaitUntil([&] { return sprite.picture == engine::Picture(); }, 10, "the corner");
    EXPECT_NEAR(creep.GetMoveAngle(), 90, 22.5);
}

TEST(CreepLooks, PortalCountsUpAndBossDarkensBoard) {
    Waves match(MatchDriver::Duel(), MatchDriver::Visible::Yes);
    const auto show = [&](const char* name) { // saves a picture if KORVANE_PICTURES names a folder
        if (const char* folder = std::getenv("KORVANE_PICTURES"))
            match.game.SavePicture(std::filesystem::path(folder) / name);
    };
    const auto isDark = [](bool isPlayer) { return Path::OfSide(isPlayer)->object->Find("Shade")->IsActive(); };
    for (const int node : {0, 7, 13}) match.Build(node % 4, node);
    match.PlayIntro();
    match.game.Wait(6);
    show("waves.png");
    EXPECT_FALSE(isDark(true));

    Waves::Manager().tables = {};
    Waves::Manager().bosses.timeToNextBoss = 0.01f;
    match.game.Wait(1.5);
    show("merge.png");
    // Half of the 3 second merge is over, so the portal should show about half of the boss's final
    // hit points. The text is copied, since it keeps changing.
    const std::string counted = Path::OfSide(false)->object->FindDeep("Count")->GetComponent<engine::WorldText>()->text;
    match.game.Wait(2);
    EXPECT_NEAR(std::stof(counted) / Waves::Creeps(false).at(0)->hp, 0.5f, 0.02f);
    EXPECT_TRUE(isDark(true) && isDark(false));

    match.game.Wait(8);
    show("boss.png");
    // Only the opponent's board loses its boss, so that board alone must become bright again. The
    // loop further down clears whatever else is there.
    Waves::Creeps(false).at(0)->Destroyed(true);
    match.game.Wait(0.3);
    show("boss-falls.png");
    while (!Waves::Creeps(false).empty()) Waves::Creeps(false).at(0)->Destroyed(true);
    match.game.Wait(1);
    EXPECT_TRUE(isDark(true));
    EXPECT_FALSE(isDark(false));
}

} // namespace
