/*
 * Feeds made-up temperatures, battery states and system files to the thermal manager and the
 * overlays through a FakeMachine, and checks what the game makes of them. A reading becomes a
 * state, and the state decides the frame rate, the size of the picture and the number of
 * particles. Some tests switch the manager on through the testers' options, others place one in
 * the scene themselves and look at its state directly. The seeded match proves that these savings
 * don't change how a fight ends.
 */
#include "engine/window/Program.h"
#include "engine/window/Window.h"
#include "engine/world/ParticleSystem.h"
#include "game/battle/match/TDCore.h"
#include "game/device/DeviceInfo.h"
#include "game/device/thermal/ThermalQualityScaler.h"
#include "tests/support/MatchDriver.h"
#include "tests/testers/FakeMachine.h"
#include "tests/testers/TestersGame.h"

#include <gtest/gtest.h>

namespace ThermalManagement {
namespace {

using enum ThermalManager::ThermalState;

// Plays a frame before it returns, so that the manager has started. Whatever it should find at its
// start, such as the battery, the API level or the performance service, must be set before this
// call.
ThermalManager& PlaceManager(GameDriver& game) {
    ThermalManager& manager = *engine::SceneObject::Create("Thermal")->AddComponent<ThermalManager>();
    game.PlayFrames();
    return manager;
}

TEST(Thermal, QualityFollowsTemperature) {
    TestersGame game({.frameSeconds = 0.1});
    FakeMachine machine;
    machine.Battery(100, "Full");
    // This is as hot as the Emergency step below, but the picture must keep its full width while
    // the manager is off.
    machine.Temperature(99);
    auto* sparks = engine::SceneObject::Create("Sparks")->AddComponent<engine::ParticleSystem>();
    sparks->most = 1000;
    game.Wait(6);
    EXPECT_EQ(engine::Window::Size().x, 1080) << "the manager must be off until a tester enables it";

    SROptions::Set("ThermalManager", true);
    // The widths are shares of 1080: 0.85 gives 918, 0.7 gives 756 and 0.6 gives 648. Particles
    // are cut from what is left each time: 1000 × 0.7 = 700, × 0.4 = 280, × 0.2 = 56. Cooling down
    // brings back the frame rate and the width, but not the particles, so the last row still
    // expects 56.
    const struct {
        int celsius;
        const char* state;
        int frameRate, width, particles;
    } steps[] = {{45, "Normal", 60, 1080, 1000},
                 {73, "Warning", 45, 918, 700},
                 {82, "Critical", 30, 756, 280},
                 {99, "Emergency", 30, 648, 56},
                 {55, "Normal", 60, 1080, 56}};
    for (const auto& step : steps) {
        machine.Temperature(step.celsius);
        // Gives the manager time to take its next reading before the state is compared.
        game.Wait(12);
        game.Tap(glm::vec2(3, 600)); // wakes the game up
        game.PlayFrames();
        EXPECT_EQ(SROptions::Get<std::string>("ThermalState"), step.state);
        EXPECT_EQ(engine::Program::FrameRate(), step.frameRate) << step.state;
        EXPECT_EQ(engine::Window::Size().x, step.width) << step.state;
        EXPECT_EQ(sparks->most, step.particles) << step.state;
    }

    // The option takes precedence over the machine, whose last temperature of 55 would be Normal.
    SROptions::Set("ThermalTemperature", 90);
    game.PressKey(engine::Key('t'));
    game.Wait(1);
    EXPECT_TRUE(game.ShowsText("State: Critical"));
    EXPECT_TRUE(game.ShowsText("Temperature: 80% (90 °C)"));
    SROptions::Set("ShowPerformanceOverlay", true);
    game.Wait(1);
    if (const char* folder = std::getenv("KORVANE_PICTURES")) game.SavePicture(std::string(folder) + "/thermal.png");
    SROptions::Set("ThermalMonitorPlace", "bottom-left");
    game.Wait(1);
    const glm::vec2 place = NbPlayTests::PositionOf(game.Find("Monitor"));
    // The screen is 1080 by 1920 with y growing downwards, so this means the left half and the
    // lower half.
    EXPECT_TRUE(place.x < 540 && place.y > 960) << place.x << " " << place.y;
    if (const char* folder = std::getenv("KORVANE_PICTURES")) game.SavePicture(std::string(folder) + "/placed.png");
    // The width is compared without playing a frame, so this option has to act at once, even
    // though the state is still Critical.
    SROptions::Set("ThermalKeepsFullPicture", true);
    EXPECT_EQ(engine::Window::Size().x, 1080);
    // Switching the manager off must undo its limits on both width and frame rate.
    SROptions::Set("ThermalManager", false);
    game.Tap(glm::vec2(3, 600));
    game.PlayFrames();
    EXPECT_EQ(std::pair(engine::Window::Size().x, engine::Program::FrameRate()), std::pair(1080, 60));
}

TEST(Thermal, ThreeFingerTapTogglesMonitor) {
    TestersGame game;
    SROptions::Set("ThermalManager", true);
    // Puts down and lifts this many fingers, and returns whether the monitor is on afterwards. The
    // last `later` fingers each come a frame after the one before: with (3, 1), fingers 1 and 2
    // share a frame and finger 3 follows in the next.
    const auto tap = [&](int fingers, int later) {
        using enum engine::WindowEvent::Kind;
        for (const auto kind : {PointerDown, PointerUp})
            for (int finger = 1; finger <= fingers; ++finger) {
                if (finger > fingers - later) game.PlayFrames();
                engine::WindowEvents::Post({.kind = kind, .pointer = finger, .position = {3, 600 + 50 * finger}});
            }
        game.PlayFrames(2);
        return SROptions::Get<bool>("ShowThermalMonitor");
    };
    // Just three fingers in the same frame toggle the monitor. Four fingers, or a late third one,
    // leave it on, so the last tap is the second real toggle and turns it off.
    EXPECT_TRUE(tap(3, 0));
    EXPECT_TRUE(tap(4, 0));
    EXPECT_TRUE(tap(3, 1));
    EXPECT_FALSE(tap(3, 0));
}

TEST(Thermal, ReadingsBecomeStates) {
    GameDriver game;
    FakeMachine machine;
    AdaptivePerformance service;
    // Set before the manager is placed, so that it finds the service when it starts and listens to
    // its events.
    AdaptivePerformance::instance = &service;
    ThermalManager& manager = PlaceManager(game);

    // Status and level are weighed together. Status 2 is a Warning at 0.5 but Critical at 0.7, and
    // also Critical at 0, so a level of 0 doesn't count as cool. A high status outweighs a low
    // level, as in the row with 4 and 0.2.
    const std::tuple<int, float, ThermalManager::ThermalState> readings[] = {
        {2, 0, Critical},    {1, 0.3f, Normal},   {1, 0.45f, Warning}, {2, 0.5f, Warning},
        {2, 0.7f, Critical}, {4, 0.2f, Critical}, {5, 0.9f, Emergency}};
    for (const auto& [status, level, state] : readings) {
        manager.UpdateFromManualDetection(status, level);
        EXPECT_EQ(manager.CurrentState(), state) << status << " " << level;
    }
    using enum AdaptivePerformance::WarningLevel;
    // The level also refines a warning: ThrottlingImminent is a Warning at 0.5 and Critical at
    // 0.7.
    const std::tuple<AdaptivePerformance::WarningLevel, float, ThermalManager::ThermalState> warnings[] = {
        {ThrottlingImminent, 0.5f, Warning},
        {ThrottlingImminent, 0.7f, Critical},
        {Throttling, 0.95f, Emergency},
        {Throttling, 0.5f, Critical},
        {NoWarning, 0.5f, Normal}};
    for (const auto& [warning, level, state] : warnings) {
        service.onThermalEvent(warning, level);
        EXPECT_EQ(manager.CurrentState(), state) << level;
    }
    // The last event ended in Normal, so no lower frame rate may remain from the Emergency before
    // it.
    EXPECT_EQ(engine::Program::FrameRate(), 60);
}

TEST(Thermal, ChargingThrottlesIfEnabled) {
    GameDriver game({.frameSeconds = 0.5});
    FakeMachine machine;
    machine.Battery(50, "Charging");
    const ThermalManager& manager = PlaceManager(game);
    EXPECT_EQ(manager.CurrentState(), Warning);
    machine.Battery(50, "Discharging");
    game.Wait(11);
    EXPECT_EQ(manager.CurrentState(), Normal);
    // Charging gets worse with time: 45 seconds after this the state is still Warning, and after
    // 55 it is Critical.
    machine.Battery(50, "Charging");
    game.Wait(45);
    EXPECT_EQ(manager.CurrentState(), Warning);
    game.Wait(10);
    EXPECT_EQ(manager.CurrentState(), Critical);
}

TEST(Thermal, OldSystemsGuessFromPlayTime) {
    GameDriver game({.frameSeconds = 1});
    FakeMachine machine;
    DeviceInfo::apiLevel = 28;
    const ThermalManager& manager = PlaceManager(game);
    // The waits add up, so the states are checked after 290, 310 and 610 seconds of play.
    for (const auto& [seconds, state] : {std::pair(290, Normal), {20, Warning}, {300, Critical}}) {
        game.Wait(seconds);
        EXPECT_EQ(manager.CurrentState(), state);
    }
}

// Plays the same duel at four temperatures, each with frames as long as its state's frame rate
// makes them, and collects how it ended.
TEST(Thermal, SeededMatchEndsTheSameInEveryState) {
    MatchDriver match;
    TestersPanel::Install();
    FakeMachine machine;
    SROptions::Set("ThermalManager", true);
    std::set<std::string> ends, states;
    for (const int celsius : {40, 73, 85, 100}) {
        SROptions::Set("ThermalTemperature", celsius);
        states.insert(SROptions::Get<std::string>("ThermalState"));
        // The coolest run has frames of at most 1/60 s, as the standard for the others. At 30
        // frames per second each lasts 1/30 s. The lower bound of 1 prevents a division by zero.
        match.game.frameSeconds = 1.0 / std::max(engine::Program::FrameRate(), celsius == 40 ? 60 : 1);
        MatchDescription duel = MatchDriver::Duel(7);
        duel.player.driver = duel.opponent.driver = "GoapManager";
        match.Start(duel, MatchDriver::Visible::Yes);
        TDCore::GameControl& control = *TDCore::GameControl::Instance();
        TDCore::onGameOverE.Subscribe(&control, [&](MatchResult result) {
            // The set keeps equal texts once, so a difference in result, game time or damage on
            // either side shows up as a second entry.
            ends.insert(fmt::format("{} after {} s with {} and {} damage", engine::NameOf(result),
                                    control.totalGameTime, control.statistics.Of(true).totalDamage,
                                    control.statistics.Of(false).totalDamage));
        });
        EXPECT_NE(match.PlayToEnd(), MatchResult::None);
    }
    // Four different states prove that each temperature took effect. Without this, equal ends
    // would prove nothing.
    EXPECT_EQ(states.size(), 4u);
    EXPECT_EQ(ends.size(), 1u) << testing::PrintToString(ends);
}

TEST(Overlays, ShowFiguresOrThatTheyAreMissing) {
    TestersGame game({.frameSeconds = 0.5});
    for (const char* line : {"ShowPerformanceOverlay", "ShowFrameCounter", "ShowBatteryBlock"})
        SROptions::Set(line, true);
    game.Wait(1);
    // No FakeMachine exists yet, so these figures come from the real system.
    EXPECT_FALSE(game.ShowsText("Threads: N/A"));
    EXPECT_FALSE(game.ShowsText("Resident: N/A"));

    FakeMachine machine;
    machine.Battery(15, "Discharging", "A-mouse");
    // Linux marks the battery of a peripheral with the scope "Device". Its 15% must not be taken
    // for the battery of the machine itself.
    machine.Write("sys/class/power_supply/A-mouse/scope", "Device");
    game.Wait(1);
    EXPECT_TRUE(game.ShowsText("Threads: N/A"));
    EXPECT_TRUE(game.ShowsText("Battery: N/A (Unknown)\nTemperature: N/A"));

    // The overlay divides by 1024, so 81920 kB are 80 MB. The temperature in the next line is in
    // tenths of a degree, so 315 is 31.5 °C.
    machine.Write("proc/self/status", "Name:\tkorvane\nVmRSS:\t  81920 kB\nThreads:\t7");
    machine.Write("sys/class/power_supply/CMB1/temp", "315");
    // Long frames get through 22 minutes quickly, and they are also what the "3000.0 ms" below
    // shows.
    game.frameSeconds = 3;
    // The charge is 80% for 1 minute, 70% for 20 and 67% for 1. Fifteen minutes before the end it
    // was 70%, so that usage is 3%. Thirty minutes reach back beyond the first reading, so that
    // usage counts from 80% and is 13%.
    for (const auto& [percent, minutes] : {std::pair(80, 1), {70, 20}, {67, 1}}) {
        machine.Battery(percent, "Discharging");
        game.Wait(minutes * 60);
    }
    for (const char* text :
         {"Resident: 80 MB", "Threads: 7", "Battery: 67% (Discharging)", "Usage (15m): 3%\nBattery Usage (30m): 13%",
          "Temperature: 31.5 °C", "Battery Level: 67%\nBattery Usage(15m): 3%", "3000.0 ms"})
        EXPECT_TRUE(game.ShowsText(text)) << text;
}

} // namespace
} // namespace ThermalManagement
