#include "game/battle/match/GameControl.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/battle/waves/creeps/EventCreeps.h"
#include "game/core/Session.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/testers/SROptions.h"
#include "game/events/points/EventCreepManager.h"
#include "game/events/points/PointEventInfoHandler.h"
#include "game/events/special/screens/SpecialEventActiveDisplay.h"
#include "game/ui/framework/NbModal.h"
#include "tests/events/EventsGame.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/MatchDriver.h"
#include "tests/support/NbPlayTests.h"

namespace {

class PointEvent : public EventsGame {
protected:
    static int Points() { return PointEventInfoHandler::Active()->Points(); }

    EventCreepManager& StartOwnMatch() {
        RunOf(EventID::Mirror).Enter();
        SpecialEventActiveDisplay::StartNextMatch(RunOf(EventID::Mirror));
        AwaitMatch();
        return *TDCore::GameControl::Instance()->GetComponent<EventCreepManager>();
    }
};

} // namespace

TEST_F(PointEvent, CostumedCreepsBringPoints) {
    EventCreepManager& creeps = StartOwnMatch();
    ASSERT_TRUE(creeps.IsDataAssigned());
    EventCreepData everyone = *EventCreepData::Of(1);
    everyone.percentChance = 100;
    creeps.InjectCreepData(everyone);
    MatchDriver::Build(3, 7);
    game.WaitUntil([] { return Points() > 0; }, 60, "a creep's end");
    game.Wait(0.3);
    CheckScreen("costumes", "Match");

    const int points = Points();
    EXPECT_GT(points, 0);
    EXPECT_EQ(TDCore::EventCreeps::running->pointsThisGame, points);
    TDCore::GameControl::EndGame(MatchResult::Lose);
    game.Wait(7);
    EXPECT_EQ(game.TextOf("Rewards/EventPoints/Amount"), fmt::format("+{}", Points()));
    CheckScreen("results-points", "Rewards");
    game.LoadScene("StandardMenu");
    game.Wait(1.2);
    EXPECT_NO_THROW(game.Find("EventsTab/Icon/PointsCollected(Clone)"));
    CheckScreen("sparkle", "EventsPage");

    Record().LoadUserData();
    EXPECT_GE(Points(), points) << "the points must be saved";
}

TEST_F(PointEvent, EveryCreepKindShowsItsPoints) {
    EventCreepManager& creeps = StartOwnMatch();
    EventCreepData everyone = *EventCreepData::Of(1);
    everyone.percentChance = 100;
    creeps.InjectCreepData(everyone);
    int kinds = 0;
    for (const TDCore::UnitCreep* kind : TDCore::Creep_DB::GetList()) {
        if (kind->isBoss) continue;
        const TDCore::UnitCreep& creep =
            *TDCore::SpawnManager::Instance()->factory.Spawn(*kind, {.hp = 1000}, 0, *TDCore::Path::OfSide(true));
        const engine::SceneObject* sign = creep.renderObj->Find("EventSign");
        EXPECT_TRUE(creep.skin.hasSkins || (sign != nullptr && sign->IsActiveSelf())) << creep.object->name;
        if (++kinds % 6 != 0) {
            game.Wait(0.8);
            continue;
        }
        CheckScreen(fmt::format("costumes-{}", kinds), "Match");
    }
    EXPECT_GT(kinds, 3);
}

TEST_F(PointEvent, CostumesAndPointsFollowRules) {
    EventCreepManager& creeps = StartOwnMatch();
    EventCreepData rules{.creepSkin = 4,
                         .percentChance = 100,
                         .baseEventPoints = 3,
                         .speedCreepPointFactor = 1.5f,
                         .largeCreepPointFactor = 0.5f,
                         .creepExclusions = "boss__",
                         .gameModeExclusions = "pvp_coop"};
    creeps.InjectCreepData(rules);
    EXPECT_EQ(creeps.GetEventSkin("Creep_Speeder", true), 4);
    EXPECT_EQ(creeps.GetEventSkin("Creep_Speeder", false), -1);
    EXPECT_EQ(creeps.GetEventSkin("Boss_King", true), -1);
    for (const char* name : {"Creep_Base", "Speeder_Boss", "Boss_King"}) creeps.EventCreepKilled(name);
    EXPECT_EQ(Points(), 3 + 4 + 2);
    rules.gameModeExclusions = "draft";
    creeps.InjectCreepData(rules);
    EXPECT_EQ(creeps.GetEventSkin("Creep_Base", true), -1);

    GameController::Play(MatchDriver::Duel()); // a match that doesn't count for the player
    game.Wait(2);
    EXPECT_FALSE(TDCore::EventCreeps::running.has_value());
}

TEST(PointEventOfTwoPlayers, CountsCreepsOfOwnRoad) {
    Device::PlayBoth({}, [](Device& device) {
        device.StartMatch();
        EventCreepData everyone = *EventCreepData::Of(PointEventInfoHandler::Active()->Info().eventId);
        everyone.percentChance = 100;
        TDCore::GameControl::Instance()->GetComponent<EventCreepManager>()->InjectCreepData(everyone);
        device.PlayByItself();
        int seen = 0;
        for (int look = 0; look < 30; ++look, device.game.Wait(1))
            for (TDCore::Unit* unit : TDCore::ActiveUnits::GetActiveUnitList()) {
                const TDCore::UnitCreep& creep = *unit->GetCreep();
                EXPECT_EQ(creep.skin.eventCreep, creep.IsPlayer ? everyone.creepSkin : -1) << creep.object->name;
                ++seen;
            }
        EXPECT_GT(seen, 0);
        EXPECT_GT(TDCore::EventCreeps::running->pointsThisGame, 0);
        EXPECT_EQ(PointEventInfoHandler::Active()->Points(), TDCore::EventCreeps::running->pointsThisGame);
        device.ExpectEqualMatches();
    });
}

TEST_F(PointEvent, TrackPaysOnceAndRestartsMonthly) {
    SROptions::Set("EventPoints", 100);
    const PointEventInfoHandler event = *PointEventInfoHandler::Active();
    EXPECT_EQ(event.WaitingRewards(), 3);
    EXPECT_FALSE(event.RequestReward(event.NextReward()->uniqueID));

    TapOnPage("PointEventCard/Progress/Claim");
    game.Wait(1);
    CheckScreen("point-track", "PointEventWindow(Clone)");
    const int tickets = Record().EventTickets();
    game.Tap(NbPlayTests::PositionOf(game.Find("Track/Way/Rows/Step2/Text"))); // "Tap to collect!"
    EXPECT_FALSE(event.RequestReward(event.Rewards()[2].uniqueID));
    EXPECT_EQ(Record().EventTickets(), tickets + 1);

    SROptions::Set("SetEventPoints", 5000);
    Record().UnlockEmote(event.Rewards().back().Id(), true);
    EXPECT_TRUE(event.RequestReward(event.Rewards().back().uniqueID))
        << "an emote that the player owns must not block the claim";

    MoveClockTo(engine::DateTime::Of(2026, 5, 2)); // the same theme again
    EXPECT_EQ(PointEventInfoHandler::Active()->Info().Title(), event.Info().Title());
    EXPECT_EQ(Points(), 0);
    EXPECT_EQ(PointEventInfoHandler::Active()->WaitingRewards(), 1);
}

TEST_F(PointEvent, RewardOpensWindowOncePerStart) {
    StartupCheck::showsWindows = true;
    Session::SurfacedPointEvent = false;
    int openings = 0;
    for (int visit = 0; visit < 6; ++visit) { // other windows may come first
        game.LoadScene("StandardMenu");
        for (int window = 0; window < 4; ++window) {
            game.Wait(1);
            if (!NbModal::ModalOpen()) break;
            openings += NbModal::Top()->object->name.starts_with("PointEventWindow");
            game.PressKey(engine::Key::Escape);
        }
    }
    EXPECT_EQ(openings, 1);
}
