/*
 * Checks the testers' tools that change a match: hammers, towers, waves, skins, backgrounds and
 * network lag. The `MatchTools` tests enter a bot match, use options or the panel's buttons, and
 * then read the game's own objects or the window's pixels. Several also check that
 * `CassetteRecorder` stops recording once a tool has interfered. The `LagSimulator` tests do
 * without the fixture: one drives a delayed connection by hand, the other plays a match between
 * two devices.
 */
#include "engine/ui/RectTransform.h"
#include "engine/window/Window.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/opponents/recordings/CassetteRecorder.h"
#include "game/testers/match/TrainingController.h"
#include "services/realtime/LaggingConnection.h"
#include "services/realtime/RoomClient.h"
#include "tests/multiplayer/Device.h"
#include "tests/testers/TestersGame.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

class MatchTools : public testing::Test {
protected:
    /// Returns the colour beside the boards.
    static engine::Pixel Sky() { return engine::Window::ReadPixels().At(6, 330); }
    // Saves a picture for a person to look at, but only if the environment names a folder. No
    // check depends on it.
    void Picture(const char* name) {
        if (const char* folder = std::getenv("KORVANE_PICTURES"))
            game.SavePicture(fmt::format("{}/{}.png", folder, name));
    }
    TestersGame game{{.frameSeconds = 0.05}};
};

TEST_F(MatchTools, TrainingPanelGivesHammersAndCreeps) {
    game.EnterBotMatch();
    SROptions::Press("ShowTrainingMenu");
    game.Wait(1);
    // Must hold before the first tool is used. Otherwise the opposite check below could pass
    // although the tool has changed nothing.
    ASSERT_TRUE(CassetteRecorder::Instance()->ShouldRecord());
    game.Tap("GrantHammers");
    EXPECT_GE(RscManager::GetRscAmount(true), 10'000);
    EXPECT_FALSE(CassetteRecorder::Instance()->ShouldRecord());

    // Tells whether five purchases in a row all give the card at this place of the deck. The old
    // towers are removed first, so that only the new ones count. The hammers granted above pay for
    // them.
    const auto buysOnly = [](int place) {
        TowerManager::DestroyAllTowers(true);
        for (int i = 0; i < 5; ++i) TowerManager::BuyTower(true);
        return TowerManager::CountTowers(true, TowerManager::GetDeck(true)[place]->prefabID) == 5;
    };
    // 9 lies beyond the deck, so the choice must end at its last place, 4.
    SROptions::Set("PreSetBuilding", 9);
    EXPECT_TRUE(buysOnly(4));
    game.Tap("ForceBuild");
    EXPECT_TRUE(buysOnly(0));
    // Place 0 is chosen now. Five more taps pass the other four places and end at the random
    // choice.
    for (int i = 0; i < 5; ++i) game.Tap("ForceBuild");
    EXPECT_EQ(game.TextOf("ForceBuild"), "Rnd");

    game.Tap("AddCreeps");
    game.Wait(7);
    EXPECT_GT(SpawnManager::CountActiveCreeps(true), 20);
    EXPECT_NE(game.TextOf("Damage/Value"), "0");
    Picture("training");
}

TEST_F(MatchTools, ChangeNothingAgainstPlayers) {
    // The option is a percentage, so 250 becomes the factor 2.5. It is set before the match
    // because the match's setup applies it.
    SROptions::Set("PlayerCrit", 250);
    game.EnterBotMatch();
    EXPECT_FLOAT_EQ(GameController::match.player.critMultiplier, 2.5f);
    EXPECT_FALSE(CassetteRecorder::Instance()->ShouldRecord());

    // Turns the running bot match into one against a player. From here on, each tool must leave
    // the match as it is.
    GameController::match.type = MatchType::Multiplayer;
    const int hammers = RscManager::GetRscAmount(true);
    TrainingController::Instance()->GrantRsc();
    SROptions::Set("PreSetBuilding", 2);
    SROptions::Press("EnterTestMode");
    EXPECT_EQ(RscManager::GetRscAmount(true), hammers);
    // -1 means that no place is chosen: the 2 set above was refused.
    EXPECT_EQ(SROptions::Get<int>("PreSetBuilding"), -1);
    EXPECT_FALSE(SpawnManager::Instance()->testCreep.IsTestMode());
    // Sets the match up again, now against a player, so the 250 percent must no longer be applied.
    MatchSetup::Complete();
    EXPECT_LT(GameController::match.player.critMultiplier, 2);
    // `match` belongs to the class and not to this test's game, so the type is put back for
    // whatever runs next.
    GameController::match.type = MatchType::New;
}

TEST_F(MatchTools, ChangeTowerEffectsAndTargets) {
    game.EnterBotMatch();
    // A match that has just begun may have no towers yet, and `front` needs one.
    if (TowerManager::GetActiveTowerList(true).empty()) TowerManager::BuyTower(true);
    const UnitTower& tower = *TowerManager::GetActiveTowerList(true).front();
    SROptions::Set("EffectToGive", "Golem Quake");
    // `given` refers to the tower's live list and shows each change, while `own` is a copy from
    // before the tools.
    const auto& given = tower.Level().effectOnHitIDList;
    const std::vector<int> own = given;
    SROptions::Press("AddOnHitEffect");
    EXPECT_EQ(given.size(), own.size() + 1);
    SROptions::Press("RemoveOnHitEffect");
    EXPECT_EQ(given, own);
    const TargetMode mode = tower.targetMode;
    SROptions::Press("CycleTargetModes");
    EXPECT_NE(tower.targetMode, mode);
    EXPECT_FALSE(CassetteRecorder::Instance()->ShouldRecord());
}

TEST_F(MatchTools, SkinsAndBackgroundsChangeAtOnce) {
    game.EnterBotMatch();
    // Creeps must have come before `skin` is called, because `at(0)` throws if the list is empty.
    game.Wait(3);
    // Looks the picture up anew at each call, so that it shows what the creep wears at that
    // moment.
    const auto skin = [] {
        return ActiveUnits::GetActiveUnitList()
            .at(0)
            ->GetCreep()
            ->renderObj->GetComponentInChildren<engine::SpriteRenderer>()
            ->picture;
    };
    const engine::Picture own = skin();
    SROptions::Press("SetSkullCreepSkin");
    EXPECT_FALSE(skin() == own);
    SROptions::Press("SetZombieCreepSkin"); // this skin has no pictures
    // The creep's own picture must return, and the skin from the press before must not stay.
    EXPECT_TRUE(skin() == own);

    SROptions::Set("CurrentGameTheme", "GreenScreen");
    SROptions::Press("ApplyGameTheme");
    EXPECT_EQ(Sky(), (engine::Pixel{0, 255, 18, 255}));
    Picture("green");
    SROptions::Press("SetBGColorYellow");
    // Follows yellow without a pause, so the pixel shows that the later colour replaces the
    // earlier one.
    SROptions::Press("SetBGColorBlue");
    EXPECT_EQ(Sky(), (engine::Pixel{0, 30, 255, 255}));
    Picture("blue");

    // The colours must also work in the menu, where there is no match.
    game.LoadScene("StandardMenu");
    SROptions::Press("SetBGColorPurple");
    game.Wait(1);
    Picture("purple");
    EXPECT_TRUE(game.Find("Background/DebugBG").IsActive());
}

TEST_F(MatchTools, ShowBossOffersAndMixWaves) {
    SROptions::Set("OfferArenaOrWins", 0);
    const std::string first = SROptions::Get<std::string>("BossesOnOffer");
    SROptions::Set("OfferArenaOrWins", 9);
    EXPECT_FALSE(first.empty());
    EXPECT_NE(SROptions::Get<std::string>("BossesOnOffer"), first);

    game.EnterBotMatch();
    const SpawnManager& waves = *SpawnManager::Instance();
    // Remembers the running wave before the tools are used. Generating a wave must not add to the
    // one that is already under way, which is checked near the end.
    const std::size_t running = waves.currentWaveIdx, creeps = waves.waveList[running].subWaveList.size();
    // Gives both sides enough life to survive all the creeps that are let in, since the match must
    // last until a later wave.
    GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
    for (const char* line : {"LetAllCreepsCome", "GenerateWave"}) SROptions::Press(line);
    EXPECT_GT(waves.generator.genItemList.size(), 5u);
    SROptions::Press("CreepsKeepTheirValues");
    EXPECT_TRUE(std::ranges::none_of(waves.generator.genItemList, &GenItem::enableHPOverride));
    SROptions::Press("StandStill");
    game.Wait(1);
    SROptions::Press("GoOn");
    // The game stood still for about one second, so more than half a second must have been
    // counted.
    EXPECT_GT(SROptions::Get<double>("StoodStill"), 0.5);
    EXPECT_EQ(waves.waveList[running].subWaveList.size(), creeps);
    game.WaitUntil([&] { return waves.currentWaveIdx > 2; }, 60);
}

TEST_F(MatchTools, BotPanelShowsObservations) {
    for (const char* line : {"ForceUsingNewAIOnAllTowers", "ShowHeuristicAIPanel"}) SROptions::Set(line, true);
    game.Wait(1);
    // Both options are on, but there is nothing to observe in the menu. The panel must appear only
    // with the match.
    EXPECT_FALSE(game.ShowsText("Observation"));
    game.EnterBotMatch();
    game.Wait(6);
    EXPECT_TRUE(game.ShowsText("Observation(Pvp):\nPanic: "));
    SROptions::Press("TogglePhotonLagSimulator");
    game.PlayFrames();
    Picture("bot");
}

TEST(LagSimulator, DelaysBothDirectionsInOrder) {
    using namespace services::realtime;
    // Returns each message at once and in order, so any delay or disorder that the test sees comes
    // from `LaggingConnection`.
    struct Echo : Connection {
        std::deque<std::string> messages;
        void Send(std::string message) override { messages.push_back(std::move(message)); }
        void Flush() override {}
        std::optional<std::string> Receive() override {
            if (messages.empty()) return std::nullopt;
            std::string first = messages.front();
            messages.pop_front();
            return first;
        }
        std::optional<std::string> Failure() const override { return std::nullopt; }
        int RoundTripMs() const override { return 0; }
        double ServerTime() const override { return 0; }
    };
    GameDriver game({.frameSeconds = 0.01});
    LaggingConnection connection(std::make_unique<Echo>(), std::make_shared<Lag>(Lag{0.2, 0.1}));
    // Sends one message for each letter, so the joined text shows the order of arrival.
    for (const char letter : std::string("abcdefgh")) connection.Send({letter});
    std::string heard;
    // Receives everything that has arrived, then plays a frame to move the time on. `heard` is
    // kept between calls, so each call returns all letters since the start.
    const auto listen = [&](int frames) {
        for (int i = 0; i < frames; ++i, game.PlayFrames()) {
            connection.Flush();
            while (const auto message = connection.Receive()) heard += *message;
        }
        return heard;
    };
    // With frames of 0.01 seconds, this call listens last at 0.39 seconds, just before the least
    // delay of both directions, 2 * 0.2 = 0.4. The next call listens until 0.63 seconds, past 2 *
    // (0.2 + 0.1) = 0.6, when everything must have arrived.
    EXPECT_EQ(listen(40), "");
    EXPECT_EQ(listen(24), "abcdefgh");
}

TEST(LagSimulator, SlowRoomKeepsMatchesEqual) {
    Device::PlayBoth({.overServer = true}, [](Device& device) {
        TestersPanel::Install();
        services::realtime::RoomClient& room = services::realtime::RoomClient::Instance();
        room.Disconnect(); // only new connections have the lag
        NbPhotonManager::ConnectToPhotonServer();
        device.game.WaitUntil(&NbPhotonManager::IsReadyToCreateRoom, 20, "the new connection");
        SROptions::Press("TogglePhotonLagSimulator");
        device.game.PlayFrames(2);
        const glm::vec2 delay = device.game.PositionOf("LagBox/Delay");
        // Only the device that isn't the host sets a delay, so that the two devices play under
        // different conditions.
        if (!device.isHost)
            device.game.Tap(delay - glm::vec2(device.game.Get<engine::RectTransform>("LagBox/Delay").Size().x / 4, 0));
        SROptions::Press("TogglePhotonLagSimulator");
        // Checks both devices with one line: the round trip must exceed 300 ms where the delay was
        // set, and must not on the host.
        EXPECT_EQ(room.RoundTripMs() > 300, !device.isHost);

        device.StartMatch();
        device.PlayByItself();
        device.PlayAndCompare(15);
        // Two empty boards would be equal too, so the comparison only means something if towers
        // were built.
        EXPECT_FALSE(TowerManager::GetActiveTowerList(true).empty());
    });
}

} // namespace
