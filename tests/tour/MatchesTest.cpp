/*
 * Brings matches into the situations that "matches.txt" asks for and checks their screens in four
 * languages. The fixture starts a game with a prepared profile, and its helpers start matches,
 * fill boards and wait for phases, waves or bosses. The test makes each helper a step of the
 * guide, which converts the words of the list into numbers or enum values. An exception from a
 * helper fails its sight, and the tour goes on.
 */
#include "engine/core/Random.h"
#include "engine/window/Window.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/flow/MatchIntro.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/screens/hud/TowerDeletionHandler.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/settings/Experiments.h"
#include "game/core/settings/RemoteSettings.h"
#include "game/events/special/DraftPickGenerator.h"
#include "game/events/special/EventRun.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/record/UserData.h"
#include "game/testers/profiles/TestProfiles.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/NbPlayTests.h"
#include "tests/tour/Guide.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

// Lets the lists write enum values by name.
template <class E> E Named(const std::string& name) { return static_cast<E>(engine::Enumeration::Of<E>().Parse(name)); }

class MatchTour : public testing::TestWithParam<int> {
protected:
    // `game` is built before this body runs. Each language gets a new fixture, so no tour sees the
    // matches or purchases of another.
    MatchTour() {
        engine::Window::SetSize(Guide::defaultSize);
        game.StartGame();
        TestProfiles::OverwriteLocalFiles("1000", 0);
        game.Wait(5);
    }

    void WaitForBoards() {
        // The match must not be over either, or the boards of the previous one could pass for new
        // ones.
        game.WaitUntil([] { return GameControl::IsReady() && !GameControl::IsGameOver(); }, 60, "the boards");
    }
    void Play(MatchType type) {
        MatchStart::StartMatchmaking(type);
        WaitForBoards();
    }
    static std::vector<RosterCard> Draft() {
        std::vector<RosterCard> drafted;
        // Drafts the first card of each pair that is offered.
        for (const auto& pair : DraftPickGenerator::GenerateDraftQueue(engine::Random::Decoration()))
            drafted.push_back(DraftPickGenerator::AsDrafted(*pair[0]));
        return drafted;
    }
    /// Starts a match in an event of this kind. Advances the clock until there is one.
    void PlayEvent(EventID type) {
        // Looks once at the present week and then after each jump, 53 times in all, so the last
        // look is 364 days ahead. The runs are aligned after each jump, so that the list fits the
        // new date.
        for (int week = 0; week < 53; ++week, engine::Clock::AdvanceForTest(7 * 24 * 3600)) {
            SpecialEventsDataHandler::AlignRuns();
            for (const SpecialEventInfo& event : SpecialEventsDataHandler::Listed()) {
                const EventRun run(event);
                // The type is compared first, so that no other event is entered. An event that
                // can't be entered is passed over.
                if (run.Type() != type || run.Enter() != EventRun::Purchase::Done) continue;
                // The roster has to be stored before the match is set up. A draft needs drafted
                // cards, and other events bring a preset roster.
                if (type == EventID::Draft) UserData::Instance()->SetSpecialEventPlayerRoster(type, Draft());
                else run.PlayEventWithPresetRoster();
                if (!run.SetUpMatch()) throw std::runtime_error("No match may be played in " + event.uniqueID);
                MatchStart::StartMatchmaking(MatchType::SpecialEvent, type);
                return WaitForBoards();
            }
        }
        throw std::runtime_error("No such event comes within a year");
    }
    void WaitForPhase(MatchIntro::Phase phase) {
        // A later phase counts too, as a short one may pass between two frames.
        game.WaitUntil([phase] { return MatchIntro::GetPhase() >= phase; }, 40, "the phase");
    }
    /// Puts this many towers of different levels onto each board.
    static void Fill(int towers) {
        // The first argument runs from 0 to 4 and starts again: seven towers get 0, 1, 2, 3, 4, 0,
        // 1 on each board.
        for (const bool isPlayer : {true, false})
            for (int i = 0; i < towers; ++i) TowerManager::BuildRandomTowerOnRandomNode(i % 5, isPlayer);
    }
    /// Fills the player's board without any pair, and upgrades all cards to the top.
    static void FillWithoutWayOut() {
        // No two towers agree in both numbers: node 7 gets 2 and 1, while node 12 gets 2 and 2. So
        // there is nothing to merge.
        for (int node = 0; node < 15; ++node) MatchDriver::Build(node % 5, node, node / 5);
        // The upgrades go round the five cards, so each gets `maxLevel` of them.
        for (int upgrade = 0; upgrade < 5 * TowerUpgrades::maxLevel; ++upgrade)
            TowerUpgrades::Repeat(true, upgrade % 5);
        // The flag is static, so an earlier match may have left it set.
        TowerDeletionHandler::hasBeenUsed = false;
    }
    /// Plays until a boss comes. Neither side can lose before that.
    void WaitForBoss() {
        GameControl& match = *GameControl::Instance();
        // Many lives carry both sides to the boss. The 3 set afterwards let the fight end soon.
        match.life = match.aiLife = 1000;
        game.WaitUntil([] { return SpawnManager::Instance()->bosses.isPvpBossWaveInProgress; }, 100, "the boss");
        match.life = match.aiLife = 3;
    }
    void WaitForWave(int number) {
        GameControl::Instance()->life = 1000;
        // The index starts at 0, so wave 5 has come when it is 4.
        game.WaitUntil([number] { return SpawnManager::GetCurrentWaveIndex() + 1 >= number; }, 600, "the wave");
        GameControl::Instance()->life = 1;
    }
    // Leaves the finger down at `to`, so that the screen is checked in the middle of the drag. The
    // step "let-go" ends it.
    void Lift(int node, glm::vec2 to) {
        game.Press(game.WorldToScreen(TowerManager::GetNodePosition(true, node)));
        // Gives the game time to notice the press before the finger moves.
        game.PlayFrames(2);
        game.Move(to);
    }

    GameDriver game{{.frameSeconds = 0.1}};
};

TEST_P(MatchTour, FitsAndIsTranslated) {
    Guide guide(game);
    guide.SpeakLanguage(GetParam());
    guide.steps.merge(std::map<std::string, Guide::Step>{
        {"search", [](auto& type, auto&) { MatchStart::StartFindingOpponent(Named<MatchType>(type)); }},
        {"meet", [](auto& type, auto&) { MatchStart::StartMatchmaking(Named<MatchType>(type)); }},
        {"play", [this](auto& type, auto&) { Play(Named<MatchType>(type)); }},
        {"event", [this](auto& type, auto&) { PlayEvent(Named<EventID>(type)); }},
        {"phase", [this](auto& phase, auto&) { WaitForPhase(Named<MatchIntro::Phase>(phase)); }},
        {"fill", [](auto& towers, auto&) { Fill(std::stoi(towers)); }},
        {"stuck", [](auto&, auto&) { FillWithoutWayOut(); }},
        {"hammers",
         [](auto& all, auto&) {
             RscManager::SetRsc({std::stoi(all), 0}, true, true);
         }},
        {"hold", [this, &guide](auto& path, auto&) { game.Press(NbPlayTests::PositionOf(guide.Find(path))); }},
        {"lift",
         [this](auto& node, auto& to) {
             // Lift expects a place on the screen, so the node's position in the world is
             // converted first.
             Lift(std::stoi(node), game.WorldToScreen(TowerManager::GetNodePosition(true, std::stoi(to))));
         }},
        {"lift-to",
         [this, &guide](auto& node, auto& path) { Lift(std::stoi(node), NbPlayTests::PositionOf(guide.Find(path))); }},
        {"let-go",
         [this](auto&, auto&) {
             game.Release({1, 1});
         }},
        {"boss", [this](auto&, auto&) { WaitForBoss(); }},
        {"wave", [this](auto& number, auto&) { WaitForWave(std::stoi(number)); }},
        {"lose", [](auto& lives, auto&) { GameControl::LostLife(std::stoi(lives), true); }},
        {"take", [](auto& lives, auto&) { GameControl::LostLife(std::stoi(lives), false); }},
        {"surrender", [](auto&, auto&) { GameControl::Surrender(); }},
        {"nobody", [](auto&, auto&) { GameControl::EndGameDueToDisconnect(); }},
        {"experiment",
         [](auto& name, auto& value) {
             // The lookup ignores the key and returns the step's value. It holds a copy, so it
             // doesn't depend on the words of the step.
             Experiments::Apply({{.experiment = "A", .stringname = name}},
                                [value](const std::string&) { return value; });
         }},
        {"profile", [](auto& folder, auto&) { TestProfiles::OverwriteLocalFiles(folder, 0); }},
    });
    guide.Show("matches.txt");
}

// The range excludes its end, so the languages are those with the indices 0 to 3.
INSTANTIATE_TEST_SUITE_P(Languages, MatchTour, testing::Range(0, 4));

} // namespace
